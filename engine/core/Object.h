#pragma once

#include <atomic>
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>

namespace Engine {

struct Object;
struct Type;

// The part of an object that outlives it: one shared record per object, whose address serves as the object's identity.
struct Life {
  enum class State : uint8_t { Alive, Destroyed, Gone };
  std::atomic<State> Now = State::Alive;
  Object* Self = nullptr;
  bool IsAlive() const { return Now.load(std::memory_order_relaxed) == State::Alive; }
  bool IsGone() const { return Now.load(std::memory_order_relaxed) == State::Gone; }
};

// Base class of every object that others may refer to after its destruction.
struct Object {
  Object();
  Object(const Object&) : Object() {}  // a copy has its own identity
  Object& operator=(const Object&) { return *this; }
  virtual ~Object();
  virtual const Type& GetType() const;  // the table of its class or of the nearest base class that has one
  // Marks the object as gone for every Ref and Bind. Scenes, loaders, the locator and Owned<T> call it before the
  // destructor runs.
  void EndLife();
  const std::shared_ptr<Life>& GetLife() const { return _life; }

 private:
  std::shared_ptr<Life> _life;
};

struct EndObject {
  void operator()(Object* object) const;
};
// Owns an object; others refer to it by Ref.
template <class T>
using Owned = std::unique_ptr<T, EndObject>;
template <class T, class... A>
Owned<T> MakeOwned(A&&... arguments) {
  return Owned<T>(new T(std::forward<A>(arguments)...));
}

template <class T>
Object* ObjectBehind(T* pointer) {
  if constexpr (std::is_base_of_v<Object, T>) {
    return const_cast<std::remove_const_t<T>*>(pointer);
  } else {
    return const_cast<Object*>(dynamic_cast<const Object*>(pointer));
  }
}
[[noreturn]] void ThrowMissing(const std::type_info& type);
[[noreturn]] void ThrowNoObject(const std::type_info& type);

// A weak reference to an object: a class derived from Object, or an interface of such a class. It is empty as soon as
// the object is destroyed, but keeps its identity, so it stays valid as a map key.
template <class T>
struct Ref {
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) {  // throws InvalidCastError if the interface isn't implemented by an Object
    if (!object) return;
    const Object* base = ObjectBehind(object);
    if (!base) ThrowNoObject(typeid(T));
    _pointer = object;
    _life = base->GetLife();
  }
  Ref(T& object) : Ref(&object) {}
  template <class U>
    requires(!std::same_as<U, T> && std::convertible_to<U*, T*>)
  Ref(const Ref<U>& other) : _life(other._life) {  // keeps only the identity if the object is gone
    if (_life && !_life->IsGone()) _pointer = other._pointer;
  }

  explicit operator bool() const { return _life && _life->IsAlive(); }  // false if never set or destroyed
  T* operator->() const { return &**this; }
  T& operator*() const {  // throws MissingError if never set or gone; destroyed scene objects last until the frame ends
    if (!_life || _life->IsGone()) ThrowMissing(typeid(T));
    return *_pointer;
  }
  T* Get() const { return *this ? _pointer : nullptr; }
  template <class U>
  Ref<U> As() const {  // the same object as another class or interface; empty if it isn't one
    return *this ? Ref<U>(dynamic_cast<U*>(_pointer)) : Ref<U>();
  }
  bool WasSet() const { return _life != nullptr; }                          // also true after the object's destruction
  bool operator==(const Ref& other) const { return _life == other._life; }  // also true for a destroyed object
  bool operator==(std::nullptr_t) const { return !*this; }
  const std::shared_ptr<Life>& GetLife() const { return _life; }

 private:
  template <class U>
  friend struct Ref;
  T* _pointer = nullptr;
  std::shared_ptr<Life> _life;
};

}  // namespace Engine

template <class T>
struct std::hash<Engine::Ref<T>> {
  size_t operator()(const Engine::Ref<T>& reference) const noexcept {
    return std::hash<const void*>()(reference.GetLife().get());
  }
};
