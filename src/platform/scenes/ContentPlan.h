#pragma once
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "platform/base/Fields.h"
#include "platform/base/Geometry.h"
#include "platform/drawing/Material.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/SceneObject.h"
#include "platform/scenes/Template.h"

// A template or a scene, worked out once from its file: what is to be made, and which value goes where.
// `Make` then costs little more than the objects themselves. Content reads it from the file; Template and
// Scenes make things from it.
class ContentPlan {
 public:
  struct Reference {  // to one of the plan's objects, or to a component on it
    int object = -1, component = -1;
  };
  struct Plain {  // of the field's own type
    std::shared_ptr<const void> value;
  };
  struct Values;
  struct RecordPlan;
  using Value =
      std::variant<Plain, Reference, std::shared_ptr<const Values>, std::shared_ptr<const RecordPlan>>;
  struct Setting {
    const TypeInfo* type;
    void* (*start)(Kept*);  // of the type that describes the field
    size_t offset;
    Value value;
  };
  struct Values {
    std::vector<Value> items;
  };
  struct RecordPlan {
    const FieldTable* type;
    std::vector<Setting> settings;
  };

  struct Object {
    std::string name, tag;
    Vector3 place, angles, scale = Vector3::One();
    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f}, sizeDelta{100, 100};
    bool isAnchored = true;  // whether `place` counts from the anchors or from the parent's pivot
    bool isSwitchedOn = true;
    int parent = -1, childCount = 0, componentCount = 0;
  };
  struct Part {  // a component
    const FieldTable* type;
    int object;
    bool isEnabled = true;
    std::vector<Setting> settings;
  };
  std::vector<Object> objects;  // parents first, brothers in drawing order
  std::vector<Part> parts;      // in the order of their objects

  // Everything is there, with its fields set, before the first component is told "created"; "enabled"
  // follows when all have been told.
  Ref<SceneObject> Make(const Ref<SceneObject>& under) const;
  static Held<Kept> MakeRecord(const RecordPlan& plan);
};
