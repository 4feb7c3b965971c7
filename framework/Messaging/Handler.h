#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Morvent {

// A listener of any signature. Everything that signals do with it except the call itself is compiled only once, not for
// each message.
class Handler {
 public:
  virtual ~Handler() = default;
  virtual bool Call(const void* const* arguments) const = 0;  // false if its object is destroyed
  virtual bool IsDead() const = 0;
  // True if both call the same operation of the same object; both must have the same signature. A handler of a
  // destroyed object equals no other, since a new object may have the same address.
  virtual bool Equals(const Handler& other) const = 0;
  virtual std::string TargetName() const = 0;
  virtual std::string Name() const = 0;
  virtual std::vector<std::string> ArgumentTexts(const void* const* arguments) const = 0;
};

std::string ArgumentText(const Engine::Any& argument);  // for a record, the name of its type

template <class... A>
class TypedHandler final : public Handler {
 public:
  explicit TypedHandler(const Engine::Callback<void(A...)>& callback) : _callback(callback) {}

  bool Call(const void* const* arguments) const override {
    if (_callback.IsDead()) return false;
    Call(arguments, std::index_sequence_for<A...>());
    return true;
  }
  bool IsDead() const override { return _callback.IsDead(); }
  bool Equals(const Handler& other) const override {
    const auto& callback = static_cast<const TypedHandler&>(other)._callback;
    return _callback == callback && !_callback.IsDead() && !callback.IsDead();
  }
  std::string TargetName() const override { return _callback.TargetName(); }
  std::string Name() const override { return _callback.Name(); }
  std::vector<std::string> ArgumentTexts(const void* const* arguments) const override {
    return ArgumentTexts(arguments, std::index_sequence_for<A...>());
  }

 private:
  template <class T>
  static const std::remove_reference_t<T>& As(const void* argument) {
    return *static_cast<const std::remove_reference_t<T>*>(argument);
  }
  template <size_t... I>
  void Call([[maybe_unused]] const void* const* arguments, std::index_sequence<I...>) const {
    _callback(As<A>(arguments[I])...);
  }
  template <size_t... I>
  static std::vector<std::string> ArgumentTexts([[maybe_unused]] const void* const* arguments,
                                                std::index_sequence<I...>) {
    return {TextOf(As<A>(arguments[I]))...};
  }
  template <class T>
  static std::string TextOf(const T& argument) {
    if constexpr (std::is_class_v<T> && !std::is_same_v<T, std::string> && !std::is_same_v<T, Engine::Any>) {
      return Engine::TypeName<T>();
    } else {
      return ArgumentText(argument);
    }
  }

  Engine::Callback<void(A...)> _callback;
};

template <class... A>
std::shared_ptr<const Handler> MakeHandler(const Engine::Callback<void(A...)>& callback) {
  const Handler* handler = new TypedHandler<A...>(callback);
  return std::shared_ptr<const Handler>(handler);
}

// Listeners in the order of addition, without duplicates.
class HandlerList : public std::vector<std::shared_ptr<const Handler>> {
 public:
  bool Contains(const Handler& handler) const { return Find(handler) != end(); }
  void AddUnique(std::shared_ptr<const Handler> handler);
  void Remove(const Handler& handler);
  void DropDead();

 private:
  const_iterator Find(const Handler& handler) const;
};

// Logs the exception being handled together with the handler that has thrown it.
void LogFailure(const Handler& handler, const void* const* arguments);

}  // namespace Morvent
