#pragma once
#include <cstddef>
#include <stdexcept>
#include <type_traits>
#include <utility>

// Thrown when something is used that is absent or has been destroyed. A routine, an update or a
// handler that throws it is logged and ends alone; the game goes on.
struct Gone : std::runtime_error {
  using runtime_error::runtime_error;
};

// The base of everything that is shared: scene objects, components, records. Its memory lives while
// somebody holds it; `IsThere` turns false as soon as the stage has destroyed it.
class Kept {
 public:
  Kept() = default;
  Kept(const Kept&) {}  // a copy is a thing of its own: nobody holds it yet
  Kept& operator=(const Kept&) { return *this; }
  virtual ~Kept();

  bool IsThere() const { return there; }
  void Hold() { ++holders; }
  void Drop() {
    if (--holders == 0) delete this;
  }

 protected:
  bool there = true;

 private:
  struct Peg {  // outlives the object, so that a Ref can ask
    int refs = 0;
    Kept* kept = nullptr;
  };
  int holders = 0;
  Peg* peg = nullptr;
  friend class RefBase;
};

[[noreturn]] void ThrowGone(bool wasThere);

// The part of `Ref` that does not depend on its type.
class RefBase {
 public:
  explicit operator bool() const { return peg && peg->kept && peg->kept->there; }

 protected:
  RefBase() = default;
  explicit RefBase(Kept* kept);
  RefBase(const RefBase& other) : peg(other.peg) {
    if (peg) ++peg->refs;
  }
  RefBase(RefBase&& other) noexcept : peg(std::exchange(other.peg, nullptr)) {}
  RefBase& operator=(const RefBase& other) {
    RefBase copy(other);
    std::swap(peg, copy.peg);
    return *this;
  }
  RefBase& operator=(RefBase&& other) noexcept {
    std::swap(peg, other.peg);
    return *this;
  }
  ~RefBase() {
    if (peg && --peg->refs == 0) Free();
  }
  Kept* Live() const { return *this ? peg->kept : nullptr; }
  Kept* Need() const {
    if (!*this) ThrowGone(peg != nullptr);
    return peg->kept;
  }

 private:
  void Free();
  Kept::Peg* peg = nullptr;
};

// A reference to a scene object or a component that knows when it is gone: then it is false, equal to
// nullptr, and throws `Gone` when used. Use it for every member, parameter and capture.
template <class T>
class Ref : public RefBase {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : RefBase(const_cast<Kept*>(static_cast<const Kept*>(object))) {}
  template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
  Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}

  T* Get() const { return static_cast<T*>(Live()); }
  T* operator->() const { return static_cast<T*>(Need()); }
  T& operator*() const { return *static_cast<T*>(Need()); }
  friend bool operator==(const Ref& a, const Ref& b) { return a.Live() == b.Live(); }
};

// A strong reference: keeps the memory of a record, or of a menu whose answer is read after the menu
// has gone (it is false then, but its fields stay readable). Only an empty one throws.
template <class T>
class Held {
 public:
  Held() = default;
  Held(std::nullptr_t) {}
  Held(T* object) : kept(const_cast<Kept*>(static_cast<const Kept*>(object))) {
    if (kept) kept->Hold();
  }
  Held(const Held& other) : kept(other.kept) {
    if (kept) kept->Hold();
  }
  Held(Held&& other) noexcept : kept(std::exchange(other.kept, nullptr)) {}
  template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
  Held(const Held<U>& other) : Held(static_cast<T*>(other.Get())) {}
  Held(const Ref<T>& ref) : Held(ref.Get()) {}
  Held& operator=(Held other) noexcept {
    std::swap(kept, other.kept);
    return *this;
  }
  ~Held() {
    if (kept) kept->Drop();
  }

  explicit operator bool() const { return kept && kept->IsThere(); }
  T* Get() const { return static_cast<T*>(kept); }
  T* operator->() const { return static_cast<T*>(Need()); }
  T& operator*() const { return *static_cast<T*>(Need()); }
  friend bool operator==(const Held& a, const Held& b) { return a.kept == b.kept; }
  friend bool operator==(const Held& a, std::nullptr_t) { return !a; }

 private:
  Kept* Need() const {
    if (!kept) ThrowGone(false);
    return kept;
  }
  Kept* kept = nullptr;
};

// Makes a record or any other kept thing: `New<CardData>(CardData::CardClass::coin, 3)`.
template <class T, class... A>
Held<T> New(A&&... arguments) {
  return Held<T>(new T(std::forward<A>(arguments)...));
}
