/*
 * Builds live objects from a plan by walking its flat arrays. Make first creates the objects, then
 * their components, then writes the settings, and only then tells the components. Made keeps what
 * was created in the plan's own order, so an index in the plan is also the index of the finished
 * thing. Write goes down through lists and calls MakeRecord for records, which comes back to Write
 * for their fields.
 */
#include "platform/scenes/ContentPlan.h"

#include "platform/objects/Component.h"
#include "platform/objects/Stage.h"

namespace {

struct Made {
  std::vector<SceneObject*> objects;
  std::vector<Component*> parts;

  // A component's index goes before an object's; with both at -1 the reference is written as null.
  Kept* Find(ContentPlan::Reference to) const {
    if (to.component >= 0) return parts[size_t(to.component)];
    return to.object >= 0 ? objects[size_t(to.object)] : nullptr;
  }
};

void Write(const TypeInfo& type, void* field, const ContentPlan::Value& value, const Made& made) {
  if (const auto* const plain = std::get_if<ContentPlan::Plain>(&value)) {
    type.copy(plain->value.get(), field);
  } else if (const auto* const to = std::get_if<ContentPlan::Reference>(&value)) {
    *static_cast<Ref<Kept>*>(field) = made.Find(*to);  // a Ref is its base, whatever it refers to
  } else if (const auto* const record = std::get_if<std::shared_ptr<const ContentPlan::RecordPlan>>(&value)) {
    // A new record is made for each write, so two objects from one plan don't share it.
    fields::SetRecord(field, ContentPlan::MakeRecord(**record).Get());
  } else {
    const auto& items = std::get<std::shared_ptr<const ContentPlan::Values>>(value)->items;
    // The list gets its full length before an item's address is taken; growing it while writing
    // could move the items.
    type.resize(field, int(items.size()));
    for (size_t i = 0; i < items.size(); ++i) Write(*type.element, type.item(field, int(i)), items[i], made);
  }
}

void Write(const std::vector<ContentPlan::Setting>& settings, Kept* into, const Made& made) {
  for (const auto& setting : settings)
    Write(*setting.type, static_cast<char*>(setting.start(into)) + setting.offset, setting.value, made);
}

}  // namespace

Held<Kept> ContentPlan::MakeRecord(const RecordPlan& plan) {
  const Held<Kept> record(plan.type->create());
  Write(plan.settings, record.Get(), {});  // none of its fields can refer to an object
  return record;
}

Ref<SceneObject> ContentPlan::Make(const Ref<SceneObject>& under) const {
  Made made;
  made.objects.reserve(objects.size());
  made.parts.reserve(parts.size());

  for (const Object& plan : objects) {
    SceneObject* const object = new SceneObject(plan.name);
    object->Hold();
    object->tag = plan.tag;
    object->angles = plan.angles, object->scale = plan.scale;
    object->anchorMin = plan.anchorMin, object->anchorMax = plan.anchorMax;
    object->pivot = plan.pivot, object->sizeDelta = plan.sizeDelta;
    object->children.reserve(size_t(plan.childCount));
    object->components.reserve(size_t(plan.componentCount));
    object->isSwitchedOn = plan.isSwitchedOn;

    // Works because parents come first in the plan: the parent is already made and its
    // isActiveInTree settled, so an object below a switched-off one comes out inactive in this
    // same pass.
    SceneObject* const parent = plan.parent < 0 ? under.Get() : made.objects[size_t(plan.parent)];
    object->parent = parent;
    if (parent)
      parent->children.push_back(object);
    else
      Stage::AddRoot(object, false);
    object->isActiveInTree = object->isSwitchedOn && (!parent || parent->isActiveInTree);
    // A place that counts from the pivot is turned into one from the anchors: 30 with the anchor
    // point at 50 becomes -20.
    object->anchored = plan.isAnchored ? plan.place : plan.place - Vector3(object->AnchorPoint());
    made.objects.push_back(object);
  }

  for (const Part& plan : parts) {
    Component* const component = static_cast<Component*>(plan.type->create());
    component->Hold();
    component->isEnabled = plan.isEnabled;
    component->object = made.objects[size_t(plan.object)];
    component->object->components.push_back(component);
    made.parts.push_back(component);
  }
  // Waits until the last component exists, since a setting may refer to one that comes later in
  // the plan.
  for (size_t i = 0; i < parts.size(); ++i) Write(parts[i].settings, made.parts[i], made);

  // Nothing made here can be freed meanwhile: the stage destroys between these calls only.
  const Ref<SceneObject> first = made.objects.empty() ? nullptr : made.objects.front();
  for (Component* component : made.parts) component->TellCreated();
  for (Component* component : made.parts) component->TellIfSwitched();
  Stage::PictureChanged();
  if (under) under->TellChildrenChanged();
  return first;
}
