#include "platform/scenes/Pool.h"

#include <deque>
#include <map>

#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Content.h"
#include "platform/scenes/ContentPlan.h"

struct Pool::Kind {
  Pool* pool;
  std::string name;
  int ahead;
  int made = 0;                 // in this scene
  List<Ref<SceneObject>> back;  // those destroyed with their parent are absent
};

class Pool::Member : public Component {
 public:
  Kind* kind = nullptr;
  bool isBack = false;
};

namespace {
struct {
  std::map<std::string, Pool, std::less<>> byName;
  bool areRead = false;
} pools;

void StopTweensBelow(SceneObject& object) {
  StopTweens(&object);
  for (Component* component : object.Components()) StopTweens(component);
  for (SceneObject* child : object.ChildList()) StopTweensBelow(*child);
}
}  // namespace

Pool& Pool::Named(std::string_view name) {
  if (!std::exchange(pools.areRead, true)) {
    static std::deque<Kind> kinds;  // never freed: what is out in the scene still knows its kind
    for (const Content::PoolPlan& plan : Content::Pools()) {
      Pool& pool = pools.byName[plan.name];
      pool.name = plan.name;
      for (const Content::PoolKind& kind : plan.kinds)
        pool.kinds.Add(&kinds.emplace_back(Kind{&pool, kind.name, kind.ahead, 0, {}}));
    }
  }
  const auto found = pools.byName.find(name);
  if (found == pools.byName.end()) throw Gone("there is no pool '" + std::string(name) + "'");
  found->second.Root();
  return found->second;
}

Ref<SceneObject> Pool::Root() {
  if (!root) {
    root = SceneObject::New("Pool " + name);
    root->Add<Canvas>();
    for (Kind* kind : kinds) kind->made = 0;
  }
  return root;
}

void Pool::MakeOne(Kind& kind) {
  const ContentPlan* const plan = Content::FindTemplate(kind.name);
  const Ref<SceneObject> object = plan->Make(Root(), true);
  const Ref<Member> member = object->Add<Member>();
  member->kind = &kind;
  member->isBack = true;
  kind.back.Add(object);
  ++kind.made;
}

Ref<SceneObject> Pool::Take(std::string_view wanted, Ref<SceneObject> parent) {
  const int index = kinds.FindIndex([&](const Kind* kind) { return kind->name == wanted; });
  if (index < 0) {
    Log("the pool '" + name + "' holds no '" + std::string(wanted) + "'");
    return {};
  }
  Kind& kind = *kinds[index];
  kind.back.RemoveAll([](const Ref<SceneObject>& object) { return !object || object->isDoomed; });
  if (kind.back.IsEmpty()) MakeOne(kind);
  const Ref<SceneObject> object = kind.back.TakeFirst();
  object->Get<Member>()->isBack = false;
  if (parent) object->SetParent(parent, false);
  object->SetActive(true);
  for (const Ref<Component>& component : object->GetAllBelow<Component>())
    if (component) component->Guarded("OnTaken", &Component::OnTaken);
  return object;
}

void Pool::GiveBack(Ref<SceneObject> object) {
  if (!object) return;
  const Ref<Member> member = object->Get<Member>();
  if (!member) return Destroy(object);
  if (std::exchange(member->isBack, true)) return;
  StopTweensBelow(*object);
  object->SetActive(false);
  object->SetParent(member->kind->pool->Root(), false);
  member->kind->back.Add(object);
}

void Pools::MakeAhead() {
  for (auto& [name, pool] : pools.byName) {
    if (!pool.root) continue;  // not wanted in this scene yet
    for (Pool::Kind* kind : pool.kinds)
      if (kind->made < kind->ahead) return pool.MakeOne(*kind);
  }
}

void Pools::Forget() {
  pools.byName.clear();
  pools.areRead = false;
}
