#pragma once

#include <cstddef>

#include "client/Record.h"
#include "engine/core/Any.h"

namespace Quib::Client {

// The field tables that the build generates for all records, with everything needed to read, write and print them.

enum class WireType : uint8_t { None, Flag, Byte, I16, I32, I64, Double, Text, Record, List, Set, Map };

struct ContainerKind;

struct ValueKind {
  WireType Type;
  bool IsBytes = false;                           // a Text held as Engine::Bytes
  const RecordTable* Record = nullptr;            // for type Record
  const Engine::EnumTable& (*Names)() = nullptr;  // of an I32 that is an enumeration
  const ContainerKind* Container = nullptr;       // for types List, Set and Map
};

// Lists, sets and maps store their elements, or pairs of key and element, in contiguous memory.
struct ContainerKind {
  struct Range {
    const char* First;
    size_t Count;
  };
  ValueKind Element;
  ValueKind Key;           // of a map, at the start of each pair
  uint32_t ElementOffset;  // within a pair
  uint32_t Stride;
  Range (*Elements)(const void* container);
  char* (*Make)(void* container, size_t count);  // replaces the content by `count` new elements
  void (*SortEntries)(void* container);          // brings filled entries into the container's order; null for lists
};

struct FieldEntry {
  int16_t Id;
  WireType Type;
  bool IsSecret;
  uint16_t Offset, FlagOffset;  // offsets of the value and its "is set" mark within the record
  const char* Name;
  const ValueKind* Kind;
};

struct RecordTable {
  const char* Name;
  const FieldEntry* Fields;  // ascending by id; followed by an end mark with the highest possible id and WireType::None
  uint32_t FieldCount;
  uint32_t Size;  // of the record itself, without memory allocated elsewhere
  TBase* (*Make)();
  TBase* (*Copy)(const TBase& record);

  const FieldEntry* begin() const { return Fields; }
  const FieldEntry* end() const { return Fields + FieldCount; }
};

// Gives access to the values of a record by their offsets.
struct FieldAccess {
  static const char* At(const TBase& record, size_t place) { return reinterpret_cast<const char*>(&record) + place; }
  static bool IsSet(const FieldEntry& field, const TBase& record) {
    return *At(record, field.FlagOffset) || (field.Type >= WireType::Text && HasValue(field, record));
  }
  static bool HasValue(const FieldEntry& field, const TBase& record);
  static void Copy(const RecordTable& table, const TBase& from, TBase& to);  // `to` must be a new record
  static TBase*& Record(NestedBase& nested) { return nested._record; }
  static const TBase* Record(const NestedBase& nested) { return nested._record; }

  template <class F>
  static constexpr size_t FlagOffset() {
    return __builtin_offsetof(F, _isSet);
  }
};

template <class T>
constexpr ContainerKind ContainerKindOf();
template <class T>
struct ContainerKinds {
  static constexpr ContainerKind Own = ContainerKindOf<T>();
};

template <class T>
constexpr bool IsSortedContainer = requires(T& container) { container.Entries(); };
template <class T>
auto& EntriesOf(T& container) {
  if constexpr (IsSortedContainer<T>) {
    return container.Entries();
  } else {
    return container;
  }
}

template <class T>
constexpr ValueKind KindOf() {
  if constexpr (std::is_enum_v<T>) {
    return {WireType::I32, false, nullptr, []() -> const Engine::EnumTable& { return TableOf(T()); }};
  } else if constexpr (std::same_as<T, bool>) {
    return {WireType::Flag};
  } else if constexpr (std::same_as<T, int8_t>) {
    return {WireType::Byte};
  } else if constexpr (std::same_as<T, int16_t>) {
    return {WireType::I16};
  } else if constexpr (std::same_as<T, int32_t>) {
    return {WireType::I32};
  } else if constexpr (std::same_as<T, int64_t>) {
    return {WireType::I64};
  } else if constexpr (std::same_as<T, double>) {
    return {WireType::Double};
  } else if constexpr (std::same_as<T, std::string>) {
    return {WireType::Text};
  } else if constexpr (std::same_as<T, Engine::Bytes>) {
    return {WireType::Text, true};
  } else if constexpr (std::derived_from<T, TBase>) {
    return {WireType::Record, false, &T::Own};
  } else {
    WireType type = requires { typename T::mapped_type; } ? WireType::Map
                    : IsSortedContainer<T>                ? WireType::Set
                                                          : WireType::List;
    return {type, false, nullptr, nullptr, &ContainerKinds<T>::Own};
  }
}

template <class T>
constexpr ContainerKind ContainerKindOf() {
  ContainerKind kind{};
  if constexpr (requires { typename T::mapped_type; }) {
    using Pair = typename T::value_type;
    kind.Key = KindOf<typename T::key_type>();
    kind.Element = KindOf<typename T::mapped_type>();
    kind.ElementOffset = __builtin_offsetof(Pair, second);
  } else {
    static_assert(!std::same_as<T, std::vector<bool>>, "the flags of a std::vector<bool> have no addresses");
    kind.Element = KindOf<typename T::value_type>();
  }
  kind.Stride = sizeof(typename T::value_type);
  kind.Elements = [](const void* container) {
    const auto& list = EntriesOf(*static_cast<const T*>(container));
    return ContainerKind::Range{reinterpret_cast<const char*>(list.data()), list.size()};
  };
  kind.Make = [](void* container, size_t count) {
    auto& list = EntriesOf(*static_cast<T*>(container));
    list = std::remove_reference_t<decltype(list)>(count);
    return reinterpret_cast<char*>(list.data());
  };
  if constexpr (IsSortedContainer<T>) {
    kind.SortEntries = [](void* container) { static_cast<T*>(container)->SortEntries(); };
  }
  return kind;
}

// The value type of a Field or Nested.
template <class F>
struct HeldBy;
template <class T>
struct HeldBy<Field<T>> {
  using Type = T;
};
template <class T>
struct HeldBy<Nested<T>> {
  using Type = T;
};
template <class T>
struct ValueKinds {
  static constexpr ValueKind Own = KindOf<T>();
};

template <class F>
constexpr FieldEntry MakeField(int16_t id, const char* name, size_t place, bool isSecret) {
  using T = typename HeldBy<F>::Type;
  return {id,   ValueKinds<T>::Own.Type, isSecret, uint16_t(place), uint16_t(place + FieldAccess::FlagOffset<F>()),
          name, &ValueKinds<T>::Own};
}

// Used by the generated sources, which list the fields in ascending order of their ids. The functions aren't inlined,
// which would take too much space for a thousand records.
#define RECORD_FIELD(T, id, name) \
  ::Quib::Client::MakeField<decltype(T::name)>(id, #name, __builtin_offsetof(T, name), false),
#define SECRET_FIELD(T, id, name) \
  ::Quib::Client::MakeField<decltype(T::name)>(id, #name, __builtin_offsetof(T, name), true),
#define RECORD_TABLE(T, ...)                                                                                           \
  T::T(const T& other) : T() { FieldAccess::Copy(Own, other, *this); }                                                 \
  [[gnu::noinline]] T::T(T&&) noexcept = default;                                                                      \
  T& T::operator=(const T& other) { return *this = T(other); }                                                         \
  T& T::operator=(T&& other) noexcept {                                                                                \
    if (this == &other) return *this;                                                                                  \
    this->T::~T();                                                                                                     \
    return *new (this) T(std::move(other));                                                                            \
  }                                                                                                                    \
  [[gnu::noinline]] T::~T() = default;                                                                                 \
  const RecordTable& T::Table() const { return Own; }                                                                  \
  const T& T::None() {                                                                                                 \
    static const T& none = *new T();                                                                                   \
    return none;                                                                                                       \
  }                                                                                                                    \
  static constexpr FieldEntry fieldsOf##T[] = {__VA_ARGS__{INT16_MAX, WireType::None, false, 0, 0, nullptr, nullptr}}; \
  constexpr RecordTable T::Own{#T,                                                                                     \
                               fieldsOf##T,                                                                            \
                               std::size(fieldsOf##T) - 1,                                                             \
                               sizeof(T),                                                                              \
                               []() -> TBase* { return new T(); },                                                     \
                               [](const TBase& record) -> TBase* { return new T(static_cast<const T&>(record)); }};

}  // namespace Quib::Client
