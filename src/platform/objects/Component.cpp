/*
 * Numbers components as they are made and tells them their moments. What a moment throws is logged
 * under class and moment name and goes no further.
 */
#include "platform/objects/Component.h"

#include <cxxabi.h>

#include <cstdlib>
#include <typeinfo>

#include "platform/base/Fields.h"
#include "platform/base/Log.h"
#include "platform/objects/Stage.h"

namespace {
int64_t lastNumber = 0;
}

Component::Component(Role role) : role(role), number(++lastNumber) {}

const FieldTable& Component::Fields() const {
  static const FieldTable none{"Component", nullptr, nullptr, nullptr};
  return none;
}

void Component::Guarded(const char* moment, void (Component::*call)()) {
  // Keeps the component alive if the call lets go of the last other handle to it.
  const Held<Component> self(this);
  try {
    (this->*call)();
  } catch (...) {
    char* const type = abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, nullptr);
    const std::string where = std::string(type ? type : "?") + "::" + moment;
    std::free(type);
    LogCurrentError(where.c_str());
  }
}

void Component::SetEnabled(bool enabled) {
  isEnabled = enabled;
  TellIfSwitched();
}

void Component::TellCreated() {
  Guarded("OnCreated", &Component::OnCreated);
  isCreated = true;
}

void Component::TellIfSwitched() {
  const bool shouldBeOn = IsActiveAndEnabled();
  // Switching before `OnCreated` has returned tells nothing yet.
  if (shouldBeOn == isOn || !isCreated) return;
  // Set before the call, so that a switch made inside `OnEnabled` or `OnDisabled` compares with
  // the new state.
  isOn = shouldBeOn;
  Stage::PictureChanged();
  if (isOn) {
    Stage::SwitchedOn(this);
    Guarded("OnEnabled", &Component::OnEnabled);
  } else {
    Guarded("OnDisabled", &Component::OnDisabled);
  }
}
