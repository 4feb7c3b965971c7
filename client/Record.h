#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "client/SortedMap.h"

namespace Engine {
struct EnumTable;
}

namespace Quib::Client {

struct RecordTable;

// Base class of all records exchanged with the server (protocol/). Copies are deep.
struct TBase {
  virtual ~TBase();
  virtual const RecordTable& Table() const = 0;
  std::string ToString() const;  // for logs: "TToken(Id: t1, Behaviour: SHIELD)"; secrets are masked

 protected:
  TBase() = default;
  TBase(const TBase&) = default;
  TBase& operator=(const TBase&) = default;
};

// A field of a record, which converts to its value. Assigning a value marks it as set, and only set fields are sent.
// Assigning another record's field also copies its mark.
template <class T>
class Field {  // for numbers, flags and enumerations
 public:
  using FieldValue = T;  // the type used in an Engine::Any
  operator T() const { return _value; }
  Field& operator=(T value) {
    _value = value;
    _isSet = true;
    return *this;
  }
  bool IsSet() const { return _isSet; }

 private:
  friend struct FieldAccess;
  T _value{};
  bool _isSet = false;
};

template <class T>
  requires std::is_class_v<T>
class Field<T> : public T {  // for texts and containers, which also count as set if they aren't empty
 public:
  using FieldValue = T;  // the type used in an Engine::Any
  Field() = default;
  Field(const char* text)  // for `isKnown ? item.Name : ""`
    requires std::same_as<T, std::string>
      : T(text), _isSet(true) {}
  Field& operator=(T value) {
    T::operator=(std::move(value));
    _isSet = true;
    return *this;
  }
  Field& operator=(std::initializer_list<typename T::value_type> values) { return *this = T(values); }
  template <class Text>
    requires(std::same_as<T, std::string> && std::convertible_to<const Text&, std::string_view> &&
             !std::derived_from<Text, std::string>)
  Field& operator=(const Text& text) {
    T::operator=(std::string_view(text));
    _isSet = true;
    return *this;
  }
  bool IsSet() const { return _isSet || !this->empty(); }

 private:
  friend struct FieldAccess;
  bool _isSet = false;
};

// Base class of nested records. The record is behind a pointer, so that it needs little memory while absent and may
// contain its own type.
class NestedBase {
 public:
  bool IsSet() const;  // true if assigned, or if any of its fields is set

 protected:
  NestedBase() = default;
  NestedBase(const NestedBase& other);
  NestedBase(NestedBase&& other) noexcept
      : _record(std::exchange(other._record, nullptr)), _isSet(std::exchange(other._isSet, false)) {}
  NestedBase& operator=(const NestedBase& other);
  NestedBase& operator=(NestedBase&& other) noexcept {
    std::swap(_record, other._record);
    std::swap(_isSet, other._isSet);
    return *this;
  }
  ~NestedBase() { delete _record; }

  friend struct FieldAccess;
  TBase* _record = nullptr;
  bool _isSet = false;
};

// A nested record: `response.Profile->Name`. Reading an absent one gives an empty record; writing to it creates it.
template <class T>
class Nested : public NestedBase {
 public:
  const T& operator*() const { return _record ? static_cast<const T&>(*_record) : T::None(); }
  const T* operator->() const { return &**this; }
  operator const T&() const { return **this; }
  T& operator*() {
    if (!_record) _record = new T();
    return static_cast<T&>(*_record);
  }
  T* operator->() { return &**this; }
  Nested& operator=(T value) {
    **this = std::move(value);
    _isSet = true;
    return *this;
  }
};

// The last line of each record. Copy operations and destructor are compiled once, in the file with its table.
#define RECORD_END(T)                                        \
  T();                                                       \
  T(const T&);                                               \
  T(T&&) noexcept;                                           \
  T& operator=(const T&);                                    \
  T& operator=(T&&) noexcept;                                \
  ~T() override;                                             \
  static const ::Quib::Client::RecordTable Own;              \
  const ::Quib::Client::RecordTable& Table() const override; \
  static const T& None(); /* an empty one, shared */

}  // namespace Quib::Client
