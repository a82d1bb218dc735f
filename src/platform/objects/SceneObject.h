#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Geometry.h"
#include "platform/base/List.h"
#include "platform/base/Ref.h"

class Component;

// An object of the scene: a named rectangle in a tree, with components that make it do something.
// Brothers are drawn in their order, the last on top. Everything below the canvas counts in canvas units
// (1080 x 1920); `Position` is in world units, of which one is `canvasUnitsPerWorldUnit` canvas units.
//
// Objects are made by `Create` (Template.h), by a pool or by a scene, and end by `Destroy`.
class SceneObject final : public Kept {
  friend void Destroy(Ref<SceneObject> object);

 public:
  static constexpr float canvasUnitsPerWorldUnit = 190;
  static Ref<SceneObject> New(std::string name, Ref<SceneObject> parent = {});

  std::string name, tag;

  // ---- tree
  Ref<SceneObject> Parent() const { return parent; }
  // With `keepPlace` the object stays where it is on the screen; without, and below one that is shrunk to
  // nothing, it keeps its local values.
  void SetParent(Ref<SceneObject> parent, bool keepPlace = true);
  List<Ref<SceneObject>> Children() const;
  const std::vector<SceneObject*>& ChildList() const { return children; }  // for a walk that changes nothing
  int ChildCount() const { return int(children.size()); }
  Ref<SceneObject> Child(int index) const;
  Ref<SceneObject> FindChild(std::string_view path) const;  // "frame/title"; absent when there is none
  Ref<SceneObject> FindBelow(std::string_view name) const;  // at any depth, in drawing order
  bool IsBelow(const SceneObject& ancestor) const;          // also true for the ancestor itself
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // out of range: first or last
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling();

  // ---- on and off
  bool IsActive() const { return isActiveInTree; }  // with all its ancestors
  bool IsSwitchedOn() const { return isSwitchedOn; }
  void SetActive(bool active);

  // ---- components; an absent one is an empty reference
  template <class T>
  Ref<T> Get() const {
    for (Component* component : components)
      if (T* found = dynamic_cast<T*>(component)) return found;
    return {};
  }
  template <class T>
  Ref<T> GetInParents() const {  // from this object upwards
    for (const SceneObject* at = this; at; at = at->parent)
      if (Ref<T> found = at->Get<T>()) return found;
    return {};
  }
  template <class T>  // this object's own first, then in drawing order; also switched off ones
  List<Ref<T>> GetAllBelow() const {
    List<Ref<T>> found;
    ForEachBelow([&](Component* component) {
      if (T* match = dynamic_cast<T*>(component)) found.Add(match);
    });
    return found;
  }
  template <class T>
  Ref<T> GetBelow() const {
    const auto all = GetAllBelow<T>();
    return all.IsEmpty() ? Ref<T>() : all.First();
  }
  template <class T>
  Ref<T> Add() {
    T* component = new T();
    AddComponent(component);
    return component;
  }
  template <class T>
  Ref<T> GetOrAdd() {
    Ref<T> found = Get<T>();
    return found ? found : Add<T>();
  }
  void AddComponent(Component* component);  // takes it over; "created" and "enabled" run inside
  const std::vector<Component*>& Components() const { return components; }

  // ---- place in the parent, in its units: where the pivot lies relative to the parent's pivot
  Vector3 LocalPosition() const;
  void SetLocalPosition(const Vector3& position);
  void SetLocalX(float x) { SetLocalPosition({x, LocalPosition().y, LocalPosition().z}); }
  void SetLocalY(float y) { SetLocalPosition({LocalPosition().x, y, LocalPosition().z}); }
  void SetLocalZ(float z) { SetLocalPosition({LocalPosition().x, LocalPosition().y, z}); }
  Vector3 LocalAngles() const { return angles; }  // as they were set
  void SetLocalAngles(const Vector3& angles);
  Vector3 LocalScale() const { return scale; }
  void SetLocalScale(const Vector3& scale);
  void SetLocalScale(float scale) { SetLocalScale(Vector3(scale, scale, scale)); }

  // ---- place in the world
  Vector3 Position() const;
  void SetPosition(const Vector3& position);
  Vector3 Angles() const;
  void SetAngles(const Vector3& angles);
  const Matrix& ToWorld() const;
  Vector3 LocalToWorld(const Vector3& point) const { return ToWorld().Apply(point); }
  Vector3 WorldToLocal(const Vector3& point) const { return ToWorld().Inverse().Apply(point); }

  // ---- rectangle: anchors are fractions of the parent's rectangle, from its lower left corner
  Vector2 AnchorMin() const { return anchorMin; }
  Vector2 AnchorMax() const { return anchorMax; }
  void SetAnchors(Vector2 min, Vector2 max);
  Vector2 Pivot() const { return pivot; }
  void SetPivot(Vector2 pivot);  // the rectangle stays where it is, the local position changes
  Vector2 AnchoredPosition() const { return {anchored.x, anchored.y}; }  // of the pivot, from the anchors
  void SetAnchoredPosition(Vector2 position);
  Vector2 Size() const;
  void SetSize(Vector2 size);
  Vector2 SizeDelta() const { return sizeDelta; }  // how much larger than the space between the anchors
  void SetSizeDelta(Vector2 delta);
  Rect LocalRect() const;         // around the pivot
  List<Vector3> Corners() const;  // in the world: lower left, upper left, upper right, lower right

  void SurviveSceneLoads();  // moves it to the root of the long-lived objects

 private:
  friend class Stage;
  friend class Component;
  friend class ContentPlan;
  explicit SceneObject(std::string name) : name(std::move(name)) {}
  ~SceneObject() override;
  template <class Visit>
  void ForEachBelow(const Visit& visit) const {
    for (Component* component : std::vector<Component*>(components)) visit(component);
    for (SceneObject* child : std::vector<SceneObject*>(children)) child->ForEachBelow(visit);
  }
  void MoveTo(SceneObject* next, bool keepPlace, bool survives);
  Vector2 ParentSize() const;
  Vector2 AnchorPoint() const;  // where the anchored position counts from, around the parent's pivot
  void Moved();
  void Resized();
  void SetActiveInTree(bool active);
  void Tell(const char* moment, void (Component::*call)());  // all its components
  void TellChildrenChanged();
  void TellParent() const;  // that it took another size, or was switched on or off

  SceneObject* parent = nullptr;
  std::vector<SceneObject*> children;
  std::vector<Component*> components;
  Vector3 anchored, angles, scale = Vector3::One();
  Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f}, sizeDelta{100, 100};
  mutable Matrix toWorld;
  mutable bool toWorldIsOld = true;
  bool isSwitchedOn = true, isActiveInTree = false;
  bool isDoomed = false, isEnding = false;  // it goes in this frame; it is going and stays where it is
};

// Ends an object with all below it, or one component. It goes when this frame's routines have run: until
// then it can still be used. Harmless when it is absent.
void Destroy(Ref<SceneObject> object);
void Destroy(Ref<Component> component);
// All that lies below it, out of sight at once: what is made now takes its place.
void DestroyChildren(const Ref<SceneObject>& object);

// Look among the active objects of the scene and the long-lived ones, in drawing order.
Ref<SceneObject> FindByTag(std::string_view tag);
List<Ref<SceneObject>> FindAllByTag(std::string_view tag);
Ref<SceneObject> FindByName(std::string_view name);
template <class T>
Ref<T> FindComponent();
List<Ref<SceneObject>> RootObjects();

template <class T>
Ref<T> FindComponent() {
  for (const auto& root : RootObjects())
    for (const Ref<T>& found : root->template GetAllBelow<T>())
      if (found->object->IsActive()) return found;
  return {};
}
