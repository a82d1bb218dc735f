#pragma once
#include <string>
#include <string_view>

#include "platform/base/Ref.h"
#include "platform/objects/SceneObject.h"

// Names an authored object of content/templates: a card, a menu, a row. `Create` makes one with all below
// it; "created" and "enabled" of all its components run inside the call.
class Template {
 public:
  Template() = default;
  explicit Template(std::string name) : name(std::move(name)) {}
  explicit operator bool() const { return !name.empty(); }
  const std::string& Name() const { return name; }
  static bool Exists(std::string_view name);

 private:
  std::string name;
};

// Throws `Gone` for an unset template and for an unknown name.
Ref<SceneObject> Create(const Template& from, Ref<SceneObject> parent = {});
inline Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = {}) {
  return Create(Template(std::move(name)), std::move(parent));
}
// The component that a template is known for: `Held<PauseMenuController> menu = Create<...>(prefab);`
template <class T>
Ref<T> Create(const Template& from, Ref<SceneObject> parent = {}) {
  return Create(from, std::move(parent))->template Get<T>();
}
template <class T>
Ref<T> Create(std::string name, Ref<SceneObject> parent = {}) {
  return Create<T>(Template(std::move(name)), std::move(parent));
}
