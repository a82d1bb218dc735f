#pragma once
#include <functional>
#include <type_traits>
#include <utility>

#include "platform/base/Ref.h"

// A call back that a service keeps until it has its answer. Name the component it belongs to, and it does
// nothing once that is gone:
//
//   Services::cloud->Synchronise({this, [this](bool isDone) { OnSynchronizeComplete(isDone); }});
//
// One that touches no object may be given alone.
template <class... A>
class Reply {
 public:
  Reply() = default;
  Reply(std::nullptr_t) {}
  template <class T, class F>
    requires std::is_base_of_v<Kept, T> && std::is_invocable_v<F, A...>
  Reply(T* owner, F call) : owner(owner), hasOwner(true), call(std::move(call)) {}
  template <class T, class F>
    requires std::is_invocable_v<F, A...>
  Reply(const Ref<T>& owner, F call) : owner(owner.Get()), hasOwner(true), call(std::move(call)) {}
  template <class F>
    requires(!std::is_same_v<F, Reply> && std::is_invocable_v<F, A...>)
  Reply(F call) : call(std::move(call)) {}

  void operator()(A... arguments) const {
    if (call && (!hasOwner || owner)) call(std::move(arguments)...);
  }

 private:
  Ref<Kept> owner;
  bool hasOwner = false;
  std::function<void(A...)> call;
};
