#pragma once
#include <functional>
#include <utility>
#include <vector>

#include "platform/base/Log.h"
#include "platform/base/Ref.h"

// The part of `Event` that does not depend on what is told.
class EventBase {
 public:
  template <class T>
  void Leave(const T* owner) {  // all that this owner joined with
    LeaveAllOf(static_cast<const Kept*>(owner));
  }
  template <class T>
  void Leave(const Ref<T>& owner) {
    Leave(owner.Get());
  }
  bool HasListeners() const;

 protected:
  struct Entry : Kept {
    Ref<Kept> owner;
    bool hasLeft = false;
    bool Hears() const { return owner && !hasLeft; }
  };
  void Add(Held<Entry> entry, Kept* owner);
  std::vector<Held<Entry>> Heard();  // a copy, without those whose owner has gone

 private:
  void LeaveAllOf(const Kept* owner);
  std::vector<Held<Entry>> entries;
};

// A notice that others join. It may be joined and left while it is raised: those who left are skipped,
// those who joined hear the next one. A listener whose object has gone is dropped silently. An error in a
// listener is logged and ends that call alone.
template <class... A>
class Event : public EventBase {
 public:
  using Listener = std::function<void(A...)>;

  template <class T>
  void Join(const Ref<T>& owner, Listener listener) {
    Add(New<Call>(std::move(listener)), owner.Get());
  }
  template <class T>
  void Join(T* owner, Listener listener) {
    Add(New<Call>(std::move(listener)), owner);
  }
  void JoinForever(Listener listener) {
    const Held<Call> call = New<Call>(std::move(listener));
    Add(call, call.Get());  // its own owner
  }
  void Raise(A... arguments) {
    for (const Held<Entry>& entry : Heard())
      if (entry->Hears())
        CallGuarded("event", {}, [&] { static_cast<Call&>(*entry).listener(arguments...); });
  }

 private:
  struct Call : Entry {
    Listener listener;
    explicit Call(Listener listener) : listener(std::move(listener)) {}
  };
};
