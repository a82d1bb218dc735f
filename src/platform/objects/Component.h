#pragma once
#include "platform/base/Ref.h"
#include "platform/objects/Routine.h"
#include "platform/objects/SceneObject.h"

struct FieldTable;

// The base of everything that is attached to a scene object: the game's controllers, menus and views as
// well as images and texts. Override the moments you need. Fields that scenes and templates set are
// declared with FIELD (Fields.h).
class Component : public Kept {
 public:
  Ref<SceneObject> object;
  virtual const FieldTable& Fields() const;  // those that content sets; none unless FIELDS says so

  bool IsEnabled() const { return isEnabled; }
  void SetEnabled(bool enabled);  // switches the component off, but not the routines it owns
  bool IsActiveAndEnabled() const { return isEnabled && object && object->IsActive(); }

  // What it means for what is seen (drawing/Seen.h): thousands are asked for each picture.
  enum class Role : uint8_t { Other, Graphic, CanvasGroup, RectMask, Canvas };
  const Role role;

  template <class T>
  Ref<T> Get() const {  // another component of the same object
    return object->Get<T>();
  }

 protected:
  virtual void OnCreated() {}                     // inside the call that made it; its fields are set
  virtual void OnEnabled() {}                     // whenever it becomes active
  virtual void OnStarted() {}                     // once, before its first update and its first drawing
  virtual void OnUpdate() { hasUpdate = false; }  // every frame
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}
  virtual void OnTaken() {}            // its object was taken from a pool
  virtual void OnChildrenChanged() {}  // a child was added, removed or moved among its brothers
  virtual void OnChildChanged() {}     // a child took another size, or was switched on or off
  virtual void OnResized() {}          // its object's rectangle changed its size
  virtual void OnPaused() {}           // the app goes to the background: save now, it may never come back
  virtual void OnResumed() {}
  virtual void OnQuitting() {}

  explicit Component(Role role = Role::Other);

 private:
  friend class Stage;
  friend class SceneObject;
  friend class Scheduler;
  friend class Pool;
  friend class ContentPlan;
  void TellCreated();
  void TellIfSwitched();  // tells "enabled" or "disabled" when that has changed, and "created" has been told
  void Guarded(const char* moment, void (Component::*call)());  // an error ends this call alone

  friend Routine Start(Ref<Component> owner, Co routine);
  List<Routine> routines;  // started on this component; those that are over are tidied away now and then
  int routinesSinceTidying = 0;
  const int64_t number;  // components are updated in the order in which they were made
  bool isEnabled = true, isCreated = false, isOn = false, isStarted = false, hasUpdate = true,
       isUpdating = false;
};

// A long-lived service: publishes itself in `T::Instance`. A second copy destroys its own object and does
// nothing else; only the published one clears `Instance` when it goes. Override `OnInstanceCreated`
// instead of `OnCreated`.
template <class T>
class Manager : public Component {
 public:
  static inline Ref<T> Instance;

 protected:
  virtual void OnInstanceCreated() {}
  virtual void OnInstanceDestroyed() {}
  void OnCreated() final {
    if (Instance) {
      object->SetActive(false);
      Destroy(object);
      return;
    }
    Instance = static_cast<T*>(this);
    object->SurviveSceneLoads();
    OnInstanceCreated();
  }
  void OnDestroyed() final {
    if (Instance.Get() != this) return;
    OnInstanceDestroyed();
    Instance = nullptr;
  }
};
