#pragma once

#include <algorithm>
#include <concepts>
#include <iterator>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/core/Object.h"

namespace Engine {

template <class Signature>
class Callback;

// The target of a callback. There is one static record per operation and signature, so its address identifies them.
template <class Signature>
struct CallTarget;
template <class R, class... A>
struct CallTarget<R(A...)> {
  R (*Call)(void* target, A... arguments);
  std::string_view Name;           // of a bound operation
  const std::type_info* Function;  // type of any other callable
};

std::string CalledTypeName(const Life* life, const std::type_info* function);  // for logs
std::string CalledFunctionName(const std::type_info& function);

template <class R, class... A>
class Callback<R(A...)> {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  template <class F>
    requires(!std::same_as<std::remove_cvref_t<F>, Callback> && std::is_invocable_r_v<R, F&, A...>)
  Callback(F function) : Callback(std::move(function), nullptr) {}  // never pass a lambda that captures `this`

  R operator()(A... arguments) const {  // does nothing and returns R() if empty or if the object is destroyed
    if (!_target || IsDead()) return R();
    const auto keep = _function;  // a copy, since the call may overwrite this callback
    return _target->Call(_object, std::forward<A>(arguments)...);
  }
  explicit operator bool() const { return _target != nullptr; }
  // Equal if both have the same object and operation; other functions equal only their own copies.
  bool operator==(const Callback& other) const {
    return _target == other._target && _object == other._object && _life == other._life;
  }
  bool IsDead() const { return _life && !_life->IsAlive(); }
  std::string TargetName() const {  // simple class name of the object, for logs
    return _target ? CalledTypeName(_life.get(), _target->Function) : "";
  }
  std::string Name() const {  // the name of the operation
    if (!_target) return "";
    return _target->Function ? CalledFunctionName(*_target->Function) : std::string(_target->Name);
  }

 private:
  template <auto M, class C>
  friend struct BoundOperation;
  template <class F>
  friend struct BoundFunction;

  template <class F>
  static constexpr CallTarget<R(A...)> FunctionTarget{
      [](void* function, A... arguments) -> R {
        if constexpr (std::is_void_v<R>) {
          (*static_cast<F*>(function))(std::forward<A>(arguments)...);
        } else {
          return (*static_cast<F*>(function))(std::forward<A>(arguments)...);
        }
      },
      {},
      &typeid(F)};

  template <class F>
  Callback(F function, std::shared_ptr<Life> life)
      : _target(&FunctionTarget<F>), _life(std::move(life)), _function(std::make_shared<F>(std::move(function))) {
    _object = _function.get();
  }
  Callback(const CallTarget<R(A...)>* target, void* object, std::shared_ptr<Life> life)
      : _target(target), _object(object), _life(std::move(life)) {}

  const CallTarget<R(A...)>* _target = nullptr;
  void* _object = nullptr;
  std::shared_ptr<Life> _life;
  std::shared_ptr<void> _function;
};

// Extracts "HandleReply" from the compiler's text for the pointer to Screen::HandleReply.
template <auto M>
consteval std::string_view OperationName() {
  std::string_view text = __PRETTY_FUNCTION__;
  text.remove_suffix(1);
  size_t start = text.rfind("::");
  return start == std::string_view::npos ? text : text.substr(start + 2);
}

template <class M>
struct ClassOfMember;
template <class M, class C>
struct ClassOfMember<M C::*> {
  using Type = C;
};

// Depends only on the operation: a pointer to the base class and one to the derived class give the same record.
template <auto M, class Signature>
struct BoundTarget;
template <auto M, class R, class... A>
struct BoundTarget<M, R(A...)> {
  using Owner = typename ClassOfMember<decltype(M)>::Type;
  static R Call(void* object, A... arguments) {
    if constexpr (std::is_void_v<R>) {
      (static_cast<Owner*>(object)->*M)(std::forward<A>(arguments)...);
    } else {
      return (static_cast<Owner*>(object)->*M)(std::forward<A>(arguments)...);
    }
  }
  static constexpr CallTarget<R(A...)> Value{&Call, OperationName<M>(), nullptr};
};

template <auto M, class C>
struct BoundOperation {
  C* Target;
  template <class R, class... A>
    requires std::is_invocable_r_v<R, decltype(M), C&, A...>
  operator Callback<R(A...)>() const {
    using Bound = BoundTarget<M, R(A...)>;
    typename Bound::Owner* owner = const_cast<std::remove_const_t<C>*>(Target);
    return Callback<R(A...)>(&Bound::Value, owner, ObjectBehind(Target)->GetLife());
  }
};
template <class F>
struct BoundFunction {
  const Object* Owner;
  F Function;
  template <class R, class... A>
    requires std::is_invocable_r_v<R, F&, A...>
  operator Callback<R(A...)>() const {
    return Callback<R(A...)>(Function, Owner->GetLife());
  }
};

// Makes a callback that does nothing once its object is destroyed. Two with the same object and operation are equal, so
// a listener can be removed with a newly made one. Store it with its callback type: `auto` is not a Callback yet.
template <auto M, class C>
BoundOperation<M, C> Bind(C* object) {  // Bind<&Screen::HandleReply>(this)
  return {object};
}
template <class F>
BoundFunction<F> Bind(const Object* owner, F function) {  // Bind(this, [this, id] {…})
  return {owner, std::move(function)};
}

// A list of listeners; any thread may add and remove.
template <class... A>
struct Event {
  using Listener = Callback<void(A...)>;
  Event() = default;
  Event(const Event&) {}  // listeners aren't copied
  Event& operator=(const Event&) { return *this; }
  ~Event() { Clear(); }

  void Add(Listener listener) {  // twice = called twice
    List dead;
    std::lock_guard lock(_lock);
    List& list = Writable();
    if (list.size() == list.capacity()) dead = TakeDead(list);  // else dead ones pile up if the event is never raised
    list.push_back(std::move(listener));
  }
  void Remove(const Listener& listener) {  // removes the newest equal listener, if any
    Listener removed;
    std::lock_guard lock(_lock);
    if (!_listeners) return;
    for (size_t i = _listeners->size(); i-- > 0;) {
      if ((*_listeners)[i] != listener) continue;
      auto& list = Writable();
      removed = std::move(list[i]);
      list.erase(list.begin() + std::ptrdiff_t(i));
      return;
    }
  }
  void Clear() {
    std::shared_ptr<List> removed;
    std::lock_guard lock(_lock);
    removed.swap(_listeners);
  }
  size_t Count() const {
    std::lock_guard lock(_lock);
    return _listeners ? _listeners->size() : 0;
  }
  // Calls the current listeners in order. Dead ones are skipped and removed; an exception reaches the caller of Raise.
  void Raise(A... arguments) const {
    std::shared_ptr<List> now;
    std::shared_ptr<List> before;
    {
      std::lock_guard lock(_lock);
      if (!_listeners) return;
      bool hasDead = false;
      for (const Listener& listener : *_listeners) hasDead |= listener.IsDead();
      if (hasDead) {
        before = std::exchange(_listeners, std::make_shared<List>());
        for (const Listener& listener : *before) {
          if (!listener.IsDead()) _listeners->push_back(listener);
        }
      }
      now = _listeners;
    }
    for (const Listener& listener : *now) listener(arguments...);  // a listener may destroy the event itself
  }

 private:
  // Removed listeners are freed outside the lock, since what they own may call this event when it is destroyed.
  using List = std::vector<Listener>;
  static List TakeDead(List& list) {
    List alive, dead;
    for (Listener& listener : list) (listener.IsDead() ? dead : alive).push_back(std::move(listener));
    list.swap(alive);
    return dead;
  }
  List& Writable() const {  // copies the list if the event is being raised
    if (!_listeners) _listeners = std::make_shared<List>();
    if (_listeners.use_count() > 1) _listeners = std::make_shared<List>(*_listeners);
    return *_listeners;
  }
  mutable std::mutex _lock;
  mutable std::shared_ptr<List> _listeners;
};

// Clean-up at the end of a scope: Finally end(Bind(this, [this] { _isLoading = false; }));
struct Finally {
  explicit Finally(Callback<void()> call) : _call(std::move(call)) {}
  Finally(const Finally&) = delete;
  Finally& operator=(const Finally&) = delete;
  ~Finally();  // logs an error thrown by the callback

 private:
  Callback<void()> _call;
};

}  // namespace Engine
