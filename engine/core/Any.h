#pragma once

#include <cstring>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/Object.h"

namespace Engine {

struct Any;
struct EnumTable;

// An unordered_map that keeps the order of insertion. `Equal` may define its own `size_t Hash(key)`.
template <class K, class V, class Equal = std::equal_to<K>>
class OrderedMap {
 public:
  using key_type = K;
  using mapped_type = V;
  using value_type = std::pair<K, V>;  // the value may be changed, never the key
  using iterator = typename std::vector<value_type>::iterator;
  using const_iterator = typename std::vector<value_type>::const_iterator;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<value_type> entries) {
    for (const value_type& entry : entries) (*this)[entry.first] = entry.second;
  }

  iterator begin() { return _entries.begin(); }
  iterator end() { return _entries.end(); }
  const_iterator begin() const { return _entries.begin(); }
  const_iterator end() const { return _entries.end(); }
  size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }
  void clear() { _entries.clear(), _places.clear(); }
  void reserve(size_t count) { _entries.reserve(count); }

  template <class Q>
  iterator find(const Q& key) {
    return begin() + std::ptrdiff_t(Place(key));
  }
  template <class Q>
  const_iterator find(const Q& key) const {
    return begin() + std::ptrdiff_t(Place(key));
  }
  template <class Q>
  bool contains(const Q& key) const {
    return Place(key) < size();
  }
  template <class Q>
  size_t count(const Q& key) const {
    return contains(key) ? 1 : 0;
  }
  V& operator[](const K& key) {
    size_t place = Place(key);
    if (place == size()) Append(key, V());
    return _entries[place].second;
  }
  V& at(const K& key) { return const_cast<V&>(std::as_const(*this).at(key)); }
  const V& at(const K& key) const {
    size_t place = Place(key);
    if (place == size()) ThrowUnknownKey();
    return _entries[place].second;
  }
  void Add(K key, V value) {  // throws if the key exists
    if (contains(key)) ThrowKnownKey();
    Append(std::move(key), std::move(value));
  }
  std::pair<iterator, bool> emplace(K key, V value) {  // a known key keeps its value
    size_t place = Place(key);
    bool isNew = place == size();
    if (isNew) Append(std::move(key), std::move(value));
    return {begin() + std::ptrdiff_t(place), isNew};
  }
  template <class Q>
    requires(!std::convertible_to<Q, const_iterator>)
  size_t erase(const Q& key) {
    size_t place = Place(key);
    if (place == size()) return 0;
    erase(begin() + std::ptrdiff_t(place));
    return 1;
  }
  iterator erase(const_iterator at) {
    auto next = _entries.erase(at);
    Index();
    return next;
  }
  bool operator==(const OrderedMap& other) const
    requires requires(const V& value) { bool(value == value); }
  {  // compares regardless of order
    if (size() != other.size()) return false;
    for (const auto& [key, value] : _entries) {
      auto found = other.find(key);
      if (found == other.end() || !(found->second == value)) return false;
    }
    return true;
  }

 private:
  static constexpr size_t _fewEntries = 12;  // up to this size a linear search is faster than hashing

  template <class Q>
  static size_t HashOf(const Q& key) {
    if constexpr (requires { Equal().Hash(key); }) {
      return Equal().Hash(key);
    } else if constexpr (std::convertible_to<const Q&, std::string_view>) {
      return std::hash<std::string_view>()(key);
    } else {
      return std::hash<K>()(key);
    }
  }
  template <class Q>
  size_t Place(const Q& key) const {
    if (size() <= _fewEntries) {
      for (size_t i = 0; i < size(); ++i) {
        if (IsSame(_entries[i].first, key)) return i;
      }
      return size();
    }
    auto [first, last] = _places.equal_range(HashOf(key));
    for (; first != last; ++first) {
      if (IsSame(_entries[first->second].first, key)) return first->second;
    }
    return size();
  }
  template <class Q>
  static bool IsSame(const K& known, const Q& key) {
    if constexpr (std::same_as<Equal, std::equal_to<K>>) {
      return known == key;
    } else {
      return Equal()(known, key);
    }
  }
  void Append(K key, V value) {
    _entries.emplace_back(std::move(key), std::move(value));
    if (_places.empty()) {
      Index();
    } else {
      _places.emplace(HashOf(_entries.back().first), size() - 1);
    }
  }
  void Index() {  // called by writers, so that several threads may read at once
    _places.clear();
    if (size() <= _fewEntries) return;
    for (size_t i = 0; i < size(); ++i) _places.emplace(HashOf(_entries[i].first), i);
  }
  [[noreturn]] static void ThrowUnknownKey();
  [[noreturn]] static void ThrowKnownKey();

  std::vector<value_type> _entries;
  std::unordered_multimap<size_t, size_t> _places;  // by hash; empty for few entries
};
[[noreturn]] void ThrowUnknownKey();
[[noreturn]] void ThrowKnownKey();
template <class K, class V, class Equal>
void OrderedMap<K, V, Equal>::ThrowUnknownKey() {
  Engine::ThrowUnknownKey();
}
template <class K, class V, class Equal>
void OrderedMap<K, V, Equal>::ThrowKnownKey() {
  Engine::ThrowKnownKey();
}

struct EqualIgnoringCase {  // compares keys regardless of letter case
  bool operator()(std::string_view a, std::string_view b) const;
  size_t Hash(std::string_view text) const;
};

using ValueMap = OrderedMap<std::string, Any>;
using ValueList = std::vector<Any>;
using Bytes = std::vector<uint8_t>;

// The operations on the value that an Any holds; one static table per type.
struct AnyKind {
  enum class Category : uint8_t { Other, Flag, Integer, Number, Text, Enumeration, List, Map, Object };
  const std::type_info* Info;
  Category Is;
  bool IsInline;  // small values are stored in the Any itself, others are shared between its copies
  bool (*Equal)(const void* a, const void* b);
  size_t (*Hash)(const void* value);
  int64_t (*ToInt)(const void* value);
  double (*ToNumber)(const void* value);
  const EnumTable* (*Names)();
  bool IsFlags;
  size_t (*Count)(const void* container);
  void (*Each)(const void* container, const std::function<void(const Any& key, const Any& value)>& visit);
  Any (*At)(const void* container, size_t index);
  const Engine::Type* Record;       // the table of a record or described object
  Any (*Write)(const void* value);  // to authored data: a vector to a list; null: uses the table, or the value as it is
};
template <class T>
const AnyKind& KindOf();

template <class T>
struct PointedTo {
  using Type = T;
};
template <class T>
struct PointedTo<Ref<T>> {
  using Type = T;
};
template <class T>
struct PointedTo<std::shared_ptr<T>> {
  using Type = T;
};

// A value of any type. Copies share it, so a change to a list is visible in all of them. Only numbers, flags and
// enumerators are copied.
struct Any {
  Any() = default;
  Any(std::nullptr_t) {}
  Any(const char* text) : Any(std::string(text ? text : "")) {}
  Any(std::string_view text) : Any(std::string(text)) {}
  template <std::derived_from<Object> T>
  Any(T& object) : Any(Ref<Object>(&object)) {}  // refers to the object itself, never copies it
  // Stores a Ref<T> or shared_ptr<T> as its T, and a type with a nested FieldValue as that type. An empty pointer or
  // optional gives an empty Any.
  template <class T>
    requires(!std::same_as<T, Any> && !std::derived_from<T, Object> && !std::is_pointer_v<T>)
  Any(T value);
  template <class T>
    requires(!std::same_as<std::remove_const_t<T>, char>)
  Any(T* object) {
    if (object) *this = Any(Ref<T>(object));
  }

  bool IsNone() const { return !_kind; }
  template <class T>
  bool Is() const {  // exactly T: an enumeration isn't its number, int32 isn't int64
    return _kind && Kind() == typeid(T);
  }
  template <class T>
  T* As() const;  // T, or for objects a base class or interface; null if it doesn't match
  template <class T>
  T& Get() const {  // like As, but throws InvalidCastError
    if (T* value = As<T>()) return *value;
    ThrowWrongType(typeid(T));
  }
  // The result keeps the value alive. Null also for numbers, flags and enumerators, and for objects to which this only
  // refers.
  template <class T>
  std::shared_ptr<T> TryShare() const {
    T* value = As<T>();
    return value && _shared && !_isReference ? std::shared_ptr<T>(_shared, value) : nullptr;
  }
  template <class T>
  std::shared_ptr<T> Share() const {  // like TryShare, but throws InvalidCastError
    if (auto shared = TryShare<T>()) return shared;
    ThrowWrongType(typeid(T));
  }
  std::type_index Kind() const;  // for an object, its dynamic class; typeid(void) if empty
  const AnyKind* Table() const { return _kind; }
  const void* Data() const;  // the pointer that the table's operations expect

  bool operator==(const Any& other) const;     // same type and equal value; objects are compared by identity
  size_t Hash() const;                         // equal values, equal hashes; records by their table
  int64_t ToInt(int64_t otherwise = 0) const;  // converts numbers, flags, enumerations, texts; else `otherwise`
  double ToNumber(double otherwise = 0) const;
  bool ToBool(bool otherwise = false) const;  // for numbers: true unless 0
  std::string ToText() const;                 // "True", "1.5", the enumerator's name, "" for none

  size_t Count() const;  // the size of a vector or map; 0 for everything else, also a text
  Any operator[](size_t index) const;
  Any operator[](int index) const { return (*this)[size_t(index)]; }
  Any operator[](std::string_view member) const;  // member of a ValueMap; empty if absent
  Any operator[](const char* member) const { return (*this)[std::string_view(member)]; }
  bool Has(std::string_view member) const;       // true for a JSON null
  void Set(std::string_view member, Any value);  // turns an empty Any into a ValueMap
  void Append(Any value);                        // turns an empty Any into a ValueList

 private:
  [[noreturn]] void ThrowWrongType(const std::type_info& wanted) const;

  const AnyKind* _kind = nullptr;
  std::shared_ptr<void> _shared;  // the value; of a referred object only its Life
  union {
    unsigned char _bytes[8] = {};
    Object* _object;  // for objects, in addition to _shared
  };
  bool _isReference = false;
};

}  // namespace Engine

template <>
struct std::hash<Engine::Any> {
  size_t operator()(const Engine::Any& value) const { return value.Hash(); }
};

#include "engine/core/AnyKind.h"
