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

// Any record of the server's language (protocol/). A copy is a deep one.
struct TBase {
  virtual ~TBase();
  virtual const RecordTable& Table() const = 0;
  std::string ToString() const;  // for logs: "TToken(Id: t1, Behaviour: SHIELD)"; secrets are masked

 protected:
  TBase() = default;
  TBase(const TBase&) = default;
  TBase& operator=(const TBase&) = default;
};

// A field reads as its value. Assigning a value also marks it as set, and only what is set travels; assigning another
// record's field copies the mark as it is.
template <class T>
class Field {  // a number, flag or enumeration
 public:
  using FieldValue = T;  // what an Engine::Any makes of it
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
class Field<T> : public T {  // a text or container: what holds something counts as set
 public:
  using FieldValue = T;  // what an Engine::Any makes of it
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

// What all nested records share: the record behind a pointer, so that it costs little while absent and may hold its own
// kind.
class NestedBase {
 public:
  bool IsSet() const;  // assigned, or something in it is set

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

// A nested record: `answer.Profile->Name`. Read while absent it is an empty one; written to, it comes into being.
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

// Ends each record. What copies and destroys it is compiled once, beside its table.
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
