/*
 * Keeps a tree of named rectangles and derives the place, size and activity of each from its
 * parent. Stored are only local values: the offset from the anchors, angles, scale and size delta.
 * World values come from a matrix that `Moved` marks as old down the tree and `ToWorld` rebuilds
 * when someone asks. A change of parent goes through `MoveTo`, which restores the place, then
 * activity, and tells both parents last. Components are told from copies of the lists, since a
 * told component may change the tree.
 */
#include "platform/objects/SceneObject.h"

#include <algorithm>

#include "platform/objects/Component.h"
#include "platform/objects/Scheduler.h"
#include "platform/objects/Stage.h"

// The `Hold` here is matched by the `Drop` in `Stage::End`. The object begins as an active root,
// set directly because it has no components to tell yet; below an inactive parent, `SetParent`
// switches it off again.
Ref<SceneObject> SceneObject::New(std::string name, Ref<SceneObject> parent) {
  SceneObject* object = new SceneObject(std::move(name));
  object->Hold();
  Stage::AddRoot(object, false);
  object->isActiveInTree = true;
  if (parent) object->SetParent(parent, false);
  return object;
}

SceneObject::~SceneObject() = default;

// ---------------------------------------------------------------- tree

void SceneObject::Tell(const char* moment, void (Component::*call)()) {
  for (Component* component : std::vector(components)) component->Guarded(moment, call);
}

void SceneObject::TellChildrenChanged() { Tell("OnChildrenChanged", &Component::OnChildrenChanged); }

void SceneObject::TellParent() const {
  if (parent) parent->Tell("OnChildChanged", &Component::OnChildChanged);
}

void SceneObject::SetParent(Ref<SceneObject> to, bool keepPlace) {
  if (to.Get() != parent) MoveTo(to.Get(), keepPlace, false);
}

// Goes past `SetParent`, which would do nothing for an object that is a root already, though it
// still has to change lists.
void SceneObject::SurviveSceneLoads() { MoveTo(nullptr, true, true); }

void SceneObject::MoveTo(SceneObject* next, bool keepPlace, bool survives) {
  if (isEnding) return;
  // `IsBelow` also holds for the object itself. A ring in the tree would make the walks up to the
  // root endless. It throws before anything has changed.
  if (next && next->IsBelow(*this)) throw Gone("'" + name + "' can't be put below itself");
  // Read before the parent changes, because all three are derived from the old ancestors.
  const Vector3 worldPosition = Position(), worldAngles = Angles(), worldScale = ToWorld().Scale();
  const bool isMirrored = keepPlace && scale.x < 0;
  // Without a turned ancestor `Angles` returns the local angles themselves, so a difference means
  // that the old parent's turn has to be made up for.
  const bool wasRotated = worldAngles != angles;

  SceneObject* const last = parent;
  if (last)
    std::erase(last->children, this);
  else
    Stage::RemoveRoot(this);
  parent = next;
  if (next)
    next->children.push_back(this);
  else
    Stage::AddRoot(this, survives);
  Moved();

  // The new local scale is the old world scale divided by the parent's: 2 below a parent of 4
  // gives 0.5, or -0.5 when mirrored. A parent shrunk to nothing would mean dividing by zero, so
  // the local values stay.
  const Vector3 above = parent ? parent->ToWorld().Scale() : Vector3::One();
  constexpr float nothing = 1e-9f;
  if (keepPlace && above.x > nothing && above.y > nothing) {
    SetLocalScale({worldScale.x / above.x * (isMirrored ? -1 : 1), worldScale.y / above.y,
                   above.z > nothing ? worldScale.z / above.z : scale.z});
    // When neither the old nor the new parent is turned, the local angles stay exactly as they
    // were set.
    if (wasRotated || (parent && parent->Angles() != Vector3())) SetAngles(worldAngles);
    SetPosition(worldPosition);
  }
  // Only an object with spread anchors takes its size from the parent.
  if (anchorMin != anchorMax) Resized();
  SetActiveInTree(isSwitchedOn && (!parent || parent->isActiveInTree));
  if (last) last->TellChildrenChanged();
  if (next) next->TellChildrenChanged();
}

List<Ref<SceneObject>> SceneObject::Children() const {
  List<Ref<SceneObject>> list;
  for (SceneObject* child : children) list.Add(child);
  return list;
}

Ref<SceneObject> SceneObject::Child(int index) const {
  if (index < 0 || index >= ChildCount()) ThrowOutOfRange(index, ChildCount());
  return children[size_t(index)];
}

// For "frame/title" it looks for "frame" here and for "title" below it. The first child of that
// name decides: when the rest isn't below it, brothers of the same name aren't tried.
Ref<SceneObject> SceneObject::FindChild(std::string_view path) const {
  const size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  for (SceneObject* child : children)
    if (child->name == first)
      return slash == path.npos ? Ref<SceneObject>(child) : child->FindChild(path.substr(slash + 1));
  return {};
}

// Depth first: a child, then all below it, then its next brother. Switched off objects are found
// too.
Ref<SceneObject> SceneObject::FindBelow(std::string_view wanted) const {
  for (SceneObject* child : children) {
    if (child->name == wanted) return child;
    if (Ref<SceneObject> found = child->FindBelow(wanted)) return found;
  }
  return {};
}

bool SceneObject::IsBelow(const SceneObject& ancestor) const {
  for (const SceneObject* at = this; at; at = at->parent)
    if (at == &ancestor) return true;
  return false;
}

int SceneObject::SiblingIndex() const {
  if (!parent) return 0;
  return int(std::find(parent->children.begin(), parent->children.end(), this) - parent->children.begin());
}

// The index counts after the object was taken out: of A B C D, moving A to 2 leaves B C D and
// gives B C A D. With three left, 9 becomes 3 and -1 becomes 0. A root has no brothers to be
// sorted among.
void SceneObject::SetSiblingIndex(int index) {
  if (!parent || index == SiblingIndex()) return;
  std::erase(parent->children, this);
  const int last = int(parent->children.size());
  parent->children.insert(parent->children.begin() + std::clamp(index, 0, last), this);
  Stage::PictureChanged();
  parent->TellChildrenChanged();
}

void SceneObject::SetAsLastSibling() {
  if (parent) SetSiblingIndex(int(parent->children.size()) - 1);
}

// ---------------------------------------------------------------- on and off

void SceneObject::SetActive(bool active) {
  if (active == isSwitchedOn) return;
  isSwitchedOn = active;
  // The own switch and the state in the tree are kept apart: switching on below an inactive parent
  // is only remembered, and takes effect when the parent becomes active.
  SetActiveInTree(active && (!parent || parent->isActiveInTree));
  TellParent();
}

void SceneObject::SetActiveInTree(bool active) {
  if (active == isActiveInTree) return;
  // Set before anyone is told, so that a call back into this method sees the new state and the
  // loops below can notice a reversal.
  isActiveInTree = active;
  Stage::PictureChanged();
  // Whoever is told may add, move or switch anything; what goes only goes later.
  const std::vector<Component*> own = components;
  // All routines of this object's components end before the first component hears of the switch.
  if (!active)
    for (Component* component : own) Scheduler::StopAllOf(*component);
  // If one of them switches the object back, the inner call has told the others already, and this
  // loop falls silent.
  for (Component* component : own)
    if (isActiveInTree == active) component->TellIfSwitched();
  // A child that was moved away meanwhile got its state from `MoveTo`. One that is switched off
  // itself stays inactive, and so does all below it.
  for (SceneObject* child : std::vector(children))
    if (isActiveInTree == active && child->parent == this)
      child->SetActiveInTree(active && child->isSwitchedOn);
}

// Takes a hold that `Stage::End` drops. The object is set before `TellCreated`, so that the
// component can reach it from there.
void SceneObject::AddComponent(Component* component) {
  component->Hold();
  component->object = this;
  components.push_back(component);
  component->TellCreated();
  if (component->IsThere()) component->TellIfSwitched();
  Stage::PictureChanged();
}

// ---------------------------------------------------------------- place

void SceneObject::Moved() {
  Stage::PictureChanged();
  // This holds because `ToWorld` renews the parents before the object itself, so nothing is up to
  // date below an old matrix. Setting many values in a row therefore walks the tree once.
  if (toWorldIsOld) return;  // then all below it are old too
  toWorldIsOld = true;
  for (SceneObject* child : children) child->Moved();
}

Vector2 SceneObject::ParentSize() const { return parent ? parent->Size() : Vector2(); }

// In a parent 200 wide with its pivot at 0.5, anchors at 0 give (0 - 0.5) * 200 = -100, the left
// edge. Between spread anchors the object's own pivot picks the point.
Vector2 SceneObject::AnchorPoint() const {
  if (!parent) return {};
  const Vector2 whole = parent->Size(), from = parent->pivot;
  return {(Lerp(anchorMin.x, anchorMax.x, pivot.x) - from.x) * whole.x,
          (Lerp(anchorMin.y, anchorMax.y, pivot.y) - from.y) * whole.y};
}

// Derived on each call: when the parent changes its size or pivot, the object follows without a
// new stored value.
Vector3 SceneObject::LocalPosition() const { return anchored + AnchorPoint(); }

void SceneObject::SetLocalPosition(const Vector3& position) {
  anchored = position - AnchorPoint();
  Moved();
}

void SceneObject::SetLocalAngles(const Vector3& to) {
  if (to == angles) return;
  angles = to;
  Moved();
}

void SceneObject::SetLocalScale(const Vector3& to) {
  if (to == scale) return;
  scale = to;
  Moved();
}

const Matrix& SceneObject::ToWorld() const {
  if (toWorldIsOld) {
    const Matrix own = Matrix::Place(LocalPosition(), angles, scale);
    toWorld = parent ? parent->ToWorld() * own : own;
    toWorldIsOld = false;
  }
  return toWorld;
}

Vector3 SceneObject::Position() const {
  const float(&m)[12] = ToWorld().m;
  return {m[9], m[10], m[11]};
}

void SceneObject::SetPosition(const Vector3& position) {
  SetLocalPosition(parent ? parent->WorldToLocal(position) : position);
}

// Looks for a turned ancestor first. Without one the angles come back as they were set, 450 as
// 450, instead of being worked out from the matrix.
Vector3 SceneObject::Angles() const {
  const SceneObject* turned = parent;
  while (turned && turned->angles == Vector3()) turned = turned->parent;
  return turned ? ToWorld().Angles() : angles;
}

void SceneObject::SetAngles(const Vector3& to) {
  if (!parent || parent->Angles() == Vector3()) return SetLocalAngles(to);
  // Takes the parent's turn out of the wanted one, with turns alone, free of scale and place: for
  // 90 degrees around z below a parent turned by 30, the local angle is 60.
  const Matrix outer = Matrix::Place({}, parent->Angles(), Vector3::One());
  SetLocalAngles((outer.Inverse() * Matrix::Place({}, to, Vector3::One())).Angles());
}

// ---------------------------------------------------------------- rectangle

Vector2 SceneObject::Size() const {
  if (anchorMin == anchorMax) return sizeDelta;
  const Vector2 whole = ParentSize();
  // In a parent 1000 wide, anchors 0.1 and 0.9 with a delta of -20 give 800 - 20 = 780.
  return {whole.x * (anchorMax.x - anchorMin.x) + sizeDelta.x,
          whole.y * (anchorMax.y - anchorMin.y) + sizeDelta.y};
}

// Places below depend on this size, so they are marked old before anyone is told. Children with
// spread anchors change size as well and pass it on; the others only move.
void SceneObject::Resized() {
  Moved();
  TellParent();
  Tell("OnResized", &Component::OnResized);
  for (SceneObject* child : std::vector(children))
    if (child->anchorMin != child->anchorMax) child->Resized();
}

// The anchored position keeps its value, so the object moves along with its anchors.
void SceneObject::SetAnchors(Vector2 min, Vector2 max) {
  anchorMin = min, anchorMax = max;
  Resized();
}

void SceneObject::SetPivot(Vector2 to) {
  // Read before the pivot changes, since between spread anchors the anchor point depends on it.
  const Vector3 place = LocalPosition();
  const Vector2 size = Size(), from = pivot;
  pivot = to;
  // For a width of 100, going from pivot 0.5 to 0 shifts by -50; the object's own scale and turn
  // are then applied, so a scale of 2 makes it -100 in the parent.
  const Vector3 shift((to.x - from.x) * size.x, (to.y - from.y) * size.y);
  SetLocalPosition(place + Matrix::Place({}, angles, scale).Apply(shift));
  if (!children.empty()) Resized();
}

void SceneObject::SetAnchoredPosition(Vector2 position) {
  if (position == AnchoredPosition()) return;
  anchored.x = position.x, anchored.y = position.y;
  Moved();
}

void SceneObject::SetSize(Vector2 size) {
  const Vector2 now = Size();
  // Size grows one to one with the delta, whatever the anchors: from 780 to 800, a delta of -20
  // becomes 0.
  SetSizeDelta({sizeDelta.x + size.x - now.x, sizeDelta.y + size.y - now.y});
}

void SceneObject::SetSizeDelta(Vector2 delta) {
  if (delta == sizeDelta) return;
  sizeDelta = delta;
  Resized();
}

Rect SceneObject::LocalRect() const {
  const Vector2 size = Size();
  return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

List<Vector3> SceneObject::Corners() const {
  const Rect r = LocalRect();
  return {LocalToWorld({r.x, r.y}), LocalToWorld({r.x, r.Top()}), LocalToWorld({r.Right(), r.Top()}),
          LocalToWorld({r.Right(), r.y})};
}
