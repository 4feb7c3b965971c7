#pragma once

#include <concepts>
#include <memory>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Quib {

using PropertyListener = Engine::Callback<void(const Engine::Any&)>;

// The listeners of a property. Listeners added or removed during Raise count from the next call on. Unlike an
// Engine::Event, it is for the main thread only, because it is called very often.
class PropertyListeners {
 public:
  PropertyListeners() = default;
  PropertyListeners(const PropertyListeners&) = delete;
  PropertyListeners& operator=(const PropertyListeners&) = delete;

  void Add(PropertyListener listener);
  void Remove(const PropertyListener& listener);  // the newest equal one, if there is one
  size_t Count() const { return _listeners ? _listeners->size() : 0; }
  void Raise(const Engine::Any& value) const;  // in order; an error ends the loop and is passed on to the caller

 private:
  using List = std::vector<PropertyListener>;
  std::shared_ptr<const List> _listeners;
};

// An observable value, whatever its type.
class IPropertyBinding : public Engine::Bindable {
 public:
  virtual std::type_index Type() const = 0;  // of the value
  virtual Engine::Any UntypedValue() const = 0;
  virtual void Clear() = 0;  // as if it had never been set

  PropertyListeners OnPropertyChanged;
};

// One value of a screen's state, as a public field of its view model. To change a text, a screen just assigns it:
// `Title = "Shop"`. Each assignment notifies the listeners, even if the value is the same.
//
// If a text, list or record was never set, the listeners get null, but reading the field gives an empty one. Fields of
// other types have a default value, such as 0, until they are set.
template <class T>
class PropertyBinding : public IPropertyBinding {
 public:
  PropertyBinding() = default;
  PropertyBinding(const PropertyBinding&) = delete;

  const T& Value() const {
    if constexpr (!IsShared) {
      return _value;
    } else {
      static const T none{};
      return _value ? *_value : none;
    }
  }
  template <class U = T>
    requires std::convertible_to<U, T>
  void SetValue(U&& value) {
    if constexpr (!IsShared) {
      _value = std::forward<U>(value);
    } else if (_value && _value.use_count() == 1) {
      *_value = std::forward<U>(value);  // reuses the text's memory
    } else {                             // the first value, or other code has kept the old one
      auto fresh = std::make_shared<T>();
      *fresh = std::forward<U>(value);
      _value = std::move(fresh);
    }
    ForceBindingNotification();
  }
  template <class U = T>
    requires(!std::derived_from<std::remove_cvref_t<U>, PropertyBinding> && std::convertible_to<U, T>)
  PropertyBinding& operator=(U&& value) {
    SetValue(std::forward<U>(value));
    return *this;
  }
  PropertyBinding& operator=(const PropertyBinding& other) {  // copies only the value
    if constexpr (IsShared) {
      _value = other._value ? std::make_shared<T>(*other._value) : nullptr;
    } else {
      _value = other._value;
    }
    ForceBindingNotification();
    return *this;
  }

  // Changes a list or record in place. Call ForceBindingNotification afterwards.
  T& Edit() {
    if constexpr (!IsShared) {
      return _value;
    } else {
      if (!_value) _value = std::make_shared<T>();
      return *_value;
    }
  }
  void ForceBindingNotification() const {
    if (OnPropertyChanged.Count() > 0) OnPropertyChanged.Raise(UntypedValue());
  }

  operator const T&() const { return Value(); }
  auto operator->() const {  // of a pointer's target, or of the value itself
    if constexpr (requires(const T& value) { value.operator->(); }) {
      return Value().operator->();
    } else {
      return &Value();
    }
  }
  template <class U>
    requires(!std::derived_from<U, IPropertyBinding> &&
             requires(const T& a, const U& b) {
               { a == b } -> std::convertible_to<bool>;
             })
  bool operator==(const U& other) const {
    return Value() == other;
  }

  std::type_index Type() const override { return typeid(T); }
  Engine::Any UntypedValue() const override { return Engine::Any(_value); }
  void Clear() override {
    _value = {};
    ForceBindingNotification();
  }

 private:
  // Numbers, flags, references and the like are passed as they are. Larger values are held by a shared pointer, because
  // otherwise they would be copied for every listener.
  static constexpr bool IsPointer = !std::same_as<typename Engine::PointedTo<T>::Type, T>;
  static constexpr bool IsPlain = requires(const Engine::Any& data, T& value) { ReadData(data, value); };  // a colour
  static constexpr bool IsShared = !IsPointer && !IsPlain && !std::is_arithmetic_v<T> && !std::is_enum_v<T> &&
                                   !std::is_pointer_v<T> && !std::same_as<T, Engine::Any> &&
                                   !Engine::IsOptional<T>::value;
  using Stored = std::conditional_t<IsShared, std::shared_ptr<T>, T>;

  Stored _value{};
};

}  // namespace Quib
