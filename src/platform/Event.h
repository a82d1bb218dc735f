#pragma once
#include <functional>
#include <memory>
#include <utility>

#include "platform/List.h"
#include "platform/Log.h"
#include "platform/Ref.h"

// A notice that others join. It may be joined and left while it is raised: those who left are skipped,
// those who joined hear the next one. A listener whose object has gone is dropped silently. An error in a
// listener is logged and ends that call alone.
template <class... A>
class Event {
 public:
  using Listener = std::function<void(A...)>;

  template <class T>
  void Join(Ref<T> owner, Listener listener) {
    entries.Add(std::make_shared<Entry>(Entry{Ref<Kept>(owner.Get()), true, std::move(listener), false}));
  }
  template <class T>
  void Join(T* owner, Listener listener) {
    Join(Ref<T>(owner), std::move(listener));
  }
  void JoinForever(Listener listener) {
    entries.Add(std::make_shared<Entry>(Entry{{}, false, std::move(listener), false}));
  }
  template <class T>
  void Leave(const T* owner) {  // all that this owner joined with
    entries.RemoveAll([&](const std::shared_ptr<Entry>& entry) {
      if (!entry->hasOwner || entry->owner.Get() != static_cast<const Kept*>(owner)) return false;
      return entry->hasLeft = true;
    });
  }
  template <class T>
  void Leave(const Ref<T>& owner) {
    Leave(owner.Get());
  }
  void LeaveAll() {
    for (const auto& entry : entries) entry->hasLeft = true;
    entries.Clear();
  }
  bool HasListeners() const {
    return entries.Any([](const std::shared_ptr<Entry>& entry) { return !entry->IsDead(); });
  }
  void Raise(A... arguments) {
    entries.RemoveAll([](const std::shared_ptr<Entry>& entry) { return entry->IsDead(); });
    const auto heard = entries;
    for (const auto& entry : heard) {
      if (entry->hasLeft || entry->IsDead()) continue;
      CallGuarded("event", {}, [&] { entry->listener(arguments...); });
    }
  }

 private:
  struct Entry {
    Ref<Kept> owner;
    bool hasOwner;
    Listener listener;
    bool hasLeft;
    bool IsDead() const { return hasOwner && !owner; }
  };
  List<std::shared_ptr<Entry>> entries;
};
