#pragma once

#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/core/Any.h"

namespace Engine {

// The names of an enumeration, parsed from the text of its definition.
struct EnumTable {
  EnumTable(const char* type, const char* list);  // parses "Live = 0, Closed, Gone = 7"; values must be plain numbers
  std::string_view Name(int64_t value) const;     // "" for an unknown value
  std::optional<int64_t> Value(std::string_view name, bool ignoreCase) const;  // also accepts a number as text
  const std::vector<std::pair<int64_t, std::string_view>>& All() const { return _byValue; }  // ascending by value
  std::string Text(int64_t value, bool isFlags) const;  // the number's text when it has no name

 private:
  std::string_view _type;
  std::vector<std::pair<int64_t, std::string_view>> _byValue;
  std::vector<std::pair<std::string_view, int64_t>> _byName;
};

#define ENUM(E, ...)                                          \
  enum class E : int32_t { __VA_ARGS__ };                     \
  inline const ::Engine::EnumTable& TableOf(E) {              \
    static const ::Engine::EnumTable table(#E, #__VA_ARGS__); \
    return table;                                             \
  }
#define NESTED_ENUM(E, ...)                                   \
  enum class E : int32_t { __VA_ARGS__ };                     \
  friend const ::Engine::EnumTable& TableOf(E) {              \
    static const ::Engine::EnumTable table(#E, #__VA_ARGS__); \
    return table;                                             \
  }
// Use after ENUM for a set of flags. EnumName joins the names of a combined value with ", ".
#define FLAGS(E)                                                         \
  constexpr E operator|(E a, E b) { return E(int32_t(a) | int32_t(b)); } \
  constexpr E operator&(E a, E b) { return E(int32_t(a) & int32_t(b)); } \
  constexpr E operator~(E a) { return E(~int32_t(a)); }                  \
  constexpr bool IsFlags(E) { return true; }

template <class E>
std::string EnumName(E value) {
  return TableOf(value).Text(int64_t(value), requires { IsFlags(value); });
}
template <class E>
std::optional<E> EnumValue(std::string_view name, bool ignoreCase = false) {
  auto value = TableOf(E()).Value(name, ignoreCase);
  return value ? std::optional<E>(E(*value)) : std::nullopt;
}
template <class E>
std::vector<E> EnumValues() {
  std::vector<E> values;
  for (const auto& [value, name] : TableOf(E()).All()) values.push_back(E(value));
  return values;
}

// Base class of the game's bound fields, which are found by name and never stored or copied.
struct Bindable {
  virtual ~Bindable() = default;
};

// Maps each object of a copied tree to its copy, so that references inside the tree lead to the copies.
struct CopyMap {
  virtual ~CopyMap() = default;
  virtual Object* Counterpart(Object* original) const = 0;  // null: not part of the tree
};

// How a described field is read, written and copied.
struct FieldAccess {
  Any (*Get)(void* place);
  void (*Set)(void* place, const Any& value);
  void (*Copy)(void* from, void* to, const CopyMap& map);
};
struct Field {  // `owner` is an Object* for a described class, otherwise the record's own address
  std::string_view Name;
  std::type_index Kind;               // a Ref<T> counts as T
  void* (*Place)(void* owner);        // the value's address; for a property, the address of its object
  const FieldAccess* Access;          // null for a binding
  Bindable* (*Binding)(void* owner);  // null for a stored field

  Any Get(void* owner) const { return Access ? Access->Get(Place(owner)) : Any(); }
  void Set(void* owner, const Any& value) const {  // converts like authored data; throws an Error if it can't
    if (Access) Access->Set(Place(owner), value);
  }
  void Copy(void* from, void* to, const CopyMap& map) const {
    if (Access) Access->Copy(Place(from), Place(to), map);
  }
};
struct NamedOperation {  // an operation callable by name
  std::string_view Name;
  std::vector<std::type_index> Parameters;  // a Ref<T> counts as T
  std::type_index Result;                   // typeid(void) if it returns nothing
  // Converts numbers and texts; throws an Error for a wrong number or type of arguments.
  Any (*Call)(Object& target, std::span<const Any> arguments);
};

// The reflection table of a class: its name, fields and operations.
struct Type {
  struct Properties {  // more fields, listed after those of DESCRIBE
    Properties(const Type& type, void (*fill)(Type&));
  };
  template <class C>
  Type(std::type_identity<C>, const Type* base, void (*fill)(Type&));
  Type(const Type&) = delete;
  ~Type();

  std::string Name() const { return std::string(_name); }  // "StoreCardViewModel"
  std::string FullName() const { return _fullName; }       // "Quib::StoreCardViewModel"
  const Type* Base() const { return _base; }
  std::type_index Kind() const { return _kind; }
  bool IsA(const Type& other) const;
  const std::vector<const Field*>& Fields() const;        // the base's first, each in listed order
  const Field* FindField(std::string_view name) const;    // includes base classes; case-sensitive
  std::vector<const NamedOperation*> Operations() const;  // in the same order as Fields
  const NamedOperation* FindOperation(std::string_view name) const;
  std::unique_ptr<Object> Make() const;      // by the default constructor; throws NotSupportedError if there is none
  void CallHandleLoaded(void* owner) const;  // calls HandleLoaded if the class has one
  void CallHandleSaving(void* owner) const;
  // Finds a class by simple or full name. A simple name shared by two classes is an error that names both.
  static const Type* Find(std::string_view name);
  static const Type* Find(std::type_index kind);
  static const Type& OfObject();

  template <class C, auto M>
  void Add(std::string_view name);  // used by DESCRIBE
  template <class C, class Get, class Set>
  void AddProperty(std::string_view name, Get, Set);  // used by PROPERTIES
  void AddField(const Field& field);
  void AddOperation(std::string_view name, std::initializer_list<std::type_index> parameters, std::type_index result,
                    Any (*call)(Object& target, std::span<const Any> arguments));

 private:
  struct Makers {
    Object* (*Make)() = nullptr;
    void (*Loaded)(void* owner) = nullptr;
    void (*Saving)(void* owner) = nullptr;
  };
  template <class C>
  static Makers MakersOf();
  Type(std::type_index kind, const Type* base, void (*fill)(Type&), Makers makers);
  void Complete() const;

  std::type_index _kind;
  std::string _fullName;
  std::string_view _name;
  const Type* _base;
  void (*_fill)(Type&);
  void (*_fillProperties)(Type&) = nullptr;
  Makers _makers;
  mutable std::once_flag _completed;
  std::deque<Field> _ownFields;
  std::deque<NamedOperation> _ownOperations;
  std::vector<const Field*> _fields;
};

std::string TypeName(std::type_index type);  // of any class, without namespace and outer class; a template as "Pool`1"
std::string FullTypeName(std::type_index type);
std::string Demangled(const char* symbol);  // the readable name of a compiler symbol
template <class T>
std::string TypeName() {
  return TypeName(typeid(T));
}

// Resolves references in authored data ("#Shop", "Assets/ui/buy.png", {…}) while a file is read.
struct ReferenceReader {
  virtual ~ReferenceReader() = default;
  // Returns the object that the data refers to, or one of its components, whichever `fits` accepts.
  virtual Object* Find(const Any& data, std::type_index wanted, bool (*fits)(Object&)) = 0;
  static thread_local ReferenceReader* Current;
};

// Converts authored data: texts and numbers into each other, names of enumerators, lists, maps, records by their
// members, references through the current reader. Throws an Error if it can't.
template <class T>
void FromAny(const Any& data, T& target);
template <class T>
T FromAny(const Any& data) {
  T value{};
  FromAny(data, value);
  return value;
}

// EACH(visit, Class, …) calls the macro `visit` for each of the names that follow, for up to 340 of them.
#define EACH_EXPAND(...) EACH_4(EACH_4(EACH_4(EACH_4(__VA_ARGS__))))
#define EACH_4(...) EACH_3(EACH_3(EACH_3(EACH_3(__VA_ARGS__))))
#define EACH_3(...) EACH_2(EACH_2(EACH_2(EACH_2(__VA_ARGS__))))
#define EACH_2(...) EACH_1(EACH_1(EACH_1(EACH_1(__VA_ARGS__))))
#define EACH_1(...) __VA_ARGS__
#define EACH(visit, Class, ...) __VA_OPT__(EACH_EXPAND(EACH_ONE(visit, Class, __VA_ARGS__)))
#define EACH_ONE(visit, Class, name, ...) \
  visit(Class, name) __VA_OPT__(EACH_AGAIN EACH_PARENS(visit, Class, __VA_ARGS__))
#define EACH_AGAIN() EACH_ONE
#define EACH_PARENS ()

// Returns the table of the nearest described base class. It may not be initialised yet, so only its address may be
// used.
template <class Base>
const Type* DescriptionOf() {
  if constexpr (requires { Base::OwnType; }) {
    return &Base::OwnType;
  } else {
    return nullptr;  // no base class: void, or Object itself
  }
}

#define DESCRIBE_MEMBER(Class, name) type.Add<Class, &Class::name>(#name);
// The last line of a class derived from Object.
#define DESCRIBED(Class)               \
 public:                               \
  static const ::Engine::Type OwnType; \
  const ::Engine::Type& GetType() const override { return OwnType; }
// The last line of a plain struct. It adds no constructor and no virtual function, so the struct stays an aggregate.
#define RECORD(Class) static const ::Engine::Type OwnType;
// Belongs in the .cpp file, in the class's namespace. Lists every property binding, every command and each field that
// is authored, edited or stored, private ones too, but no runtime state. Without another base class, `Base` is
// Engine::Object, or void for a plain struct.
#define DESCRIBE(Class, Base, ...)                                  \
  const ::Engine::Type Class::OwnType(                              \
      std::type_identity<Class>(), ::Engine::DescriptionOf<Base>(), \
      []([[maybe_unused]] ::Engine::Type& type) { EACH(DESCRIBE_MEMBER, Class, __VA_ARGS__) })

// Use after DESCRIBE for properties: PROPERTIES(Toggle, IsOn) uses IsOn() and SetIsOn(…).
#define PROPERTY_MEMBER(Class, name) \
  type.AddProperty<Class>(           \
      #name, [](Class& c) { return c.name(); }, [](Class& c, const auto& value) { c.Set##name(value); });
#define PROPERTIES(Class, ...)                                  \
  static const ::Engine::Type::Properties _propertiesOf##Class( \
      Class::OwnType, [](::Engine::Type& type) { EACH(PROPERTY_MEMBER, Class, __VA_ARGS__) })

}  // namespace Engine

#include "engine/core/Describe.h"
