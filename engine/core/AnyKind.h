#pragma once

// The templates behind Any.h, which collect what is known about each type stored in an Any.

#include "engine/core/Any.h"

namespace Engine {

template <class T>
concept HasNames = std::is_enum_v<T> && requires(T value) { TableOf(value); };
// A class with a field table.
template <class T>
concept IsRecord = requires {
  { T::OwnType } -> std::same_as<const Type&>;
};

template <class T>
constexpr bool HasFlags = requires(T value) { IsFlags(value); };

template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};

template <class T>
concept IsMap = requires(const T& map) {
  typename T::mapped_type;
  map.begin()->second;
};
// True for vectors, sets and arrays; false for texts.
template <class T>
concept IsList = !IsMap<T> && !std::convertible_to<T, std::string_view> && requires(const T& list) {
  typename T::value_type;
  list.begin();
  list.size();
};

size_t HashRecord(const Type& type, const void* record);
bool IsEqualRecord(const Type& type, const void* a, const void* b);

template <class T>
concept CanCompare = requires(const T& value) { bool(value == value); };
// Checks the element type, since std::vector<X> has an operator== even if X has none.
template <class T>
constexpr bool CanCompareAll() {
  if constexpr (IsMap<T>) {
    return CanCompareAll<typename T::mapped_type>();
  } else if constexpr (IsList<T>) {
    return CanCompareAll<typename T::value_type>();
  } else if constexpr (IsOptional<T>::value) {
    return CanCompareAll<typename T::value_type>();
  } else {
    return CanCompare<T>;
  }
}

template <class T>
struct AnyOperations {
  static const T& Of(const void* value) { return *static_cast<const T*>(value); }

  static constexpr AnyKind::Category Category() {
    if constexpr (std::derived_from<T, Object>) return AnyKind::Category::Object;
    if constexpr (std::same_as<T, bool>) return AnyKind::Category::Flag;
    if constexpr (std::is_enum_v<T>) return AnyKind::Category::Enumeration;
    if constexpr (std::integral<T>) return AnyKind::Category::Integer;
    if constexpr (std::floating_point<T>) return AnyKind::Category::Number;
    if constexpr (std::same_as<T, std::string>) return AnyKind::Category::Text;
    if constexpr (IsMap<T>) return AnyKind::Category::Map;
    if constexpr (IsList<T>) return AnyKind::Category::List;
    return AnyKind::Category::Other;
  }
  static constexpr bool IsInline = (std::is_arithmetic_v<T> || std::is_enum_v<T>) && sizeof(T) <= 8;

  static bool Equal(const void* a, const void* b) {
    if constexpr (CanCompareAll<T>()) {
      return Of(a) == Of(b);
    } else if constexpr (IsRecord<T>) {
      return IsEqualRecord(T::OwnType, a, b);
    } else {
      return a == b;
    }
  }
  static size_t Hash(const void* value) {
    if constexpr (IsMap<T> || IsList<T>) {
      size_t hash = 0;
      if constexpr (IsMap<T>) {
        for (const auto& [key, element] : Of(value)) hash += Any(key).Hash() * 31 + Any(element).Hash();
      } else {
        for (const auto& element : Of(value)) hash = hash * 31 + Any(element).Hash();
      }
      return hash;
    } else if constexpr (requires { std::hash<T>()(Of(value)); }) {
      return std::hash<T>()(Of(value));
    } else if constexpr (IsRecord<T>) {
      return HashRecord(T::OwnType, value);
    } else if constexpr (CanCompareAll<T>()) {
      return 1;  // a constant, since equal values must have equal hashes and nothing else is known about them
    } else {
      return std::hash<const void*>()(value);
    }
  }
  static int64_t ToInt(const void* value) {
    if constexpr (std::floating_point<T>) {
      T number = Of(value);
      if (!(number > T(-9.2e18))) return INT64_MIN;
      return number < T(9.2e18) ? int64_t(number) : INT64_MAX;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      return int64_t(Of(value));
    } else {
      return 0;
    }
  }
  static double ToNumber(const void* value) {
    if constexpr (std::is_arithmetic_v<T>) {
      return double(Of(value));
    } else {
      return double(ToInt(value));
    }
  }
  static const EnumTable* Names() {
    if constexpr (HasNames<T>) {
      return &TableOf(T());
    } else {
      return nullptr;
    }
  }
  static size_t Count(const void* value) {
    if constexpr (IsMap<T> || IsList<T>) {
      return Of(value).size();
    } else {
      return 0;
    }
  }
  static void Each(const void* value, const std::function<void(const Any&, const Any&)>& visit) {
    if constexpr (IsMap<T>) {
      for (const auto& [key, element] : Of(value)) visit(Any(key), Any(element));
    } else if constexpr (IsList<T>) {
      for (const auto& element : Of(value)) visit(Any(), Any(typename T::value_type(element)));
    }
  }
  static Any At(const void* value, size_t index) {
    if constexpr (IsList<T>) {
      if (index >= Of(value).size()) return {};
      return Any(typename T::value_type(*std::next(Of(value).begin(), std::ptrdiff_t(index))));
    } else {
      return {};
    }
  }
  static constexpr const Engine::Type* Record() {
    if constexpr (IsRecord<T>) {
      return &T::OwnType;
    } else {
      return nullptr;
    }
  }
  static constexpr auto Write() -> Any (*)(const void*) {
    if constexpr (requires(const T& value) {
                    { WriteData(value) } -> std::same_as<Any>;
                  }) {
      return [](const void* value) { return WriteData(Of(value)); };
    } else {
      return nullptr;
    }
  }
};

template <class T>
const AnyKind& KindOf() {
  using Of = AnyOperations<T>;
  static const AnyKind kind{&typeid(T), Of::Category(), Of::IsInline, Of::Equal, Of::Hash, Of::ToInt,    Of::ToNumber,
                            Of::Names,  HasFlags<T>,    Of::Count,    Of::Each,  Of::At,   Of::Record(), Of::Write()};
  return kind;
}
extern const AnyKind ObjectKind;  // for every value stored as an object

template <class T>
  requires(!std::same_as<T, Any> && !std::derived_from<T, Object> && !std::is_pointer_v<T>)
Any::Any(T value) {
  using Target = typename PointedTo<T>::Type;
  if constexpr (requires { typename T::FieldValue; }) {
    *this = Any(typename T::FieldValue(value));
  } else if constexpr (IsOptional<T>::value) {
    if (value) *this = Any(std::move(*value));
  } else if constexpr (std::same_as<T, Ref<Target>>) {
    if (!value.WasSet()) return;
    _kind = &ObjectKind;
    _isReference = true;
    _object = value.GetLife()->Self;
    _shared = value.GetLife();
  } else if constexpr (std::same_as<T, std::shared_ptr<Target>>) {
    if (!value) return;
    if constexpr (std::is_polymorphic_v<Target>) _object = ObjectBehind(value.get());
    _kind = _object ? &ObjectKind : &KindOf<std::remove_const_t<Target>>();
    _shared = std::const_pointer_cast<std::remove_const_t<Target>>(std::move(value));
  } else if constexpr (AnyOperations<T>::IsInline) {
    _kind = &KindOf<T>();
    std::memcpy(_bytes, &value, sizeof value);
  } else {
    _kind = &KindOf<T>();
    _shared = std::make_shared<T>(std::move(value));
  }
}

// Made once, in Any.cpp.
extern template Any::Any(bool);
extern template Any::Any(int32_t);
extern template Any::Any(int64_t);
extern template Any::Any(float);
extern template Any::Any(double);
extern template Any::Any(std::string);
extern template Any::Any(ValueList);
extern template Any::Any(ValueMap);

template <class T>
T* Any::As() const {
  if (!_kind) return nullptr;
  if (_kind == &ObjectKind) {
    if (_isReference && !static_cast<const Life*>(_shared.get())->IsAlive()) return nullptr;
    if constexpr (std::same_as<T, Object>) {
      return _object;
    } else if constexpr (std::is_polymorphic_v<T>) {
      return dynamic_cast<T*>(_object);
    } else {
      return nullptr;
    }
  }
  if (*_kind->Info != typeid(T)) return nullptr;
  return static_cast<T*>(const_cast<void*>(Data()));
}

}  // namespace Engine
