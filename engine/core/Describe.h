#pragma once

// The templates behind Type.h: what DESCRIBE generates for each listed member.

#include <tuple>
#include <variant>

#include "engine/core/Error.h"
#include "engine/core/Type.h"

namespace Engine {

void FillRecord(const Type& type, void* record, const Any& tree);
[[noreturn]] void ThrowUnfit(const Any& data, const std::type_info& wanted);
bool ReadNumber(const Any& data, double& number);  // false if it isn't a number
bool ReadInteger(const Any& data, int64_t& integer);
bool ReadText(const Any& data, std::string& text);

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {};
template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<std::shared_ptr<T>> : std::true_type {};
template <class T>
struct IsPair : std::false_type {};
template <class A, class B>
struct IsPair<std::pair<A, B>> : std::true_type {};
template <class T>
struct IsArray : std::false_type {};
template <class T, size_t N>
struct IsArray<std::array<T, N>> : std::true_type {};

// A field that converts itself from and to authored data, such as the calls of an authored event.
template <class T>
concept IsAuthored = requires(T& field, const T& original, const Any& data, const CopyMap& map) {
  field.SetAuthored(data);
  { field.Authored() } -> std::convertible_to<Any>;
  field.CopyAuthored(original, map);
};

template <class T>
void FromAny(const Any& data, T& target) {
  if constexpr (std::same_as<T, Any>) {
    target = data;
  } else if constexpr (requires {
                         { ReadData(data, target) } -> std::same_as<bool>;
                       }) {  // vectors, colours, curves
    if (const T* value = data.As<T>()) {
      target = *value;
    } else if (!ReadData(data, target)) {
      ThrowUnfit(data, typeid(T));
    }
  } else if constexpr (IsRef<T>::value) {
    using U = typename PointedTo<T>::Type;
    if (data.IsNone()) {
      target = nullptr;
    } else if (U* object = data.As<U>()) {
      target = object;
    } else if (data.Is<std::string>() || data.Is<ValueMap>()) {
      if (!ReferenceReader::Current) ThrowUnfit(data, typeid(U));
      Object* found = ReferenceReader::Current->Find(
          data, typeid(U), [](Object& object) { return dynamic_cast<U*>(&object) != nullptr; });
      target = found ? dynamic_cast<U*>(found) : nullptr;
    } else {
      ThrowUnfit(data, typeid(U));
    }
  } else if constexpr (std::same_as<T, const Type*>) {
    std::string name;
    if (!data.IsNone() && !ReadText(data, name)) ThrowUnfit(data, typeid(Type));
    target = name.empty() ? nullptr : Type::Find(name);
  } else if constexpr (IsOptional<T>::value) {
    if (data.IsNone()) {
      target.reset();
    } else {
      target = FromAny<typename T::value_type>(data);
    }
  } else if constexpr (IsShared<T>::value) {
    using U = std::remove_const_t<typename PointedTo<T>::Type>;
    if (data.IsNone()) {
      target = nullptr;
    } else if (auto shared = data.TryShare<U>()) {
      target = shared;
    } else if constexpr (std::default_initializable<U>) {
      auto made = std::make_shared<U>();
      FromAny(data, *made);
      target = made;
    } else {
      ThrowUnfit(data, typeid(U));
    }
  } else if constexpr (std::same_as<T, bool>) {
    int64_t number = 0;
    if (!data.IsNone() && !ReadInteger(data, number)) ThrowUnfit(data, typeid(T));
    target = number != 0;
  } else if constexpr (std::is_enum_v<T>) {
    int64_t number = 0;
    if constexpr (HasNames<T>) {
      if (const std::string* name = data.As<std::string>()) {
        auto value = TableOf(T()).Value(*name, false);
        if (!value) ThrowUnfit(data, typeid(T));
        target = T(*value);
        return;
      }
    }
    if (!data.IsNone() && !ReadInteger(data, number)) ThrowUnfit(data, typeid(T));
    target = T(number);
  } else if constexpr (std::integral<T>) {
    int64_t number = 0;
    if (!data.IsNone() && !ReadInteger(data, number)) ThrowUnfit(data, typeid(T));
    target = T(number);
  } else if constexpr (std::floating_point<T>) {
    double number = 0;
    if (!data.IsNone() && !ReadNumber(data, number)) ThrowUnfit(data, typeid(T));
    target = T(number);
  } else if constexpr (std::same_as<T, std::string>) {
    if (data.IsNone()) {
      target.clear();
    } else if (!ReadText(data, target)) {
      ThrowUnfit(data, typeid(T));
    }
  } else if constexpr (IsAuthored<T>) {
    target.SetAuthored(data);
  } else if (const T* value = data.As<T>()) {
    if constexpr (std::is_copy_assignable_v<T>) target = *value;
  } else if constexpr (IsPair<T>::value) {
    if (data.Count() != 2) ThrowUnfit(data, typeid(T));
    FromAny(data[0], target.first);
    FromAny(data[1], target.second);
  } else if constexpr (IsArray<T>::value) {
    if (data.Count() > target.size()) ThrowUnfit(data, typeid(T));
    for (size_t i = 0; i < data.Count(); ++i) FromAny(data[i], target[i]);
  } else if constexpr (IsMap<T>) {
    target.clear();
    if (data.IsNone()) return;
    if (!data.Table() || data.Table()->Is != AnyKind::Category::Map) ThrowUnfit(data, typeid(T));
    data.Table()->Each(data.Data(), [&](const Any& key, const Any& element) {
      FromAny(element, target[FromAny<typename T::key_type>(key)]);
    });
  } else if constexpr (IsList<T>) {
    target.clear();
    if (data.IsNone()) return;
    if (!data.Table() || data.Table()->Is != AnyKind::Category::List) ThrowUnfit(data, typeid(T));
    for (size_t i = 0; i < data.Count(); ++i) { target.insert(target.end(), FromAny<typename T::value_type>(data[i])); }
  } else if constexpr (IsRecord<T>) {
    if constexpr (std::derived_from<T, Object>) {
      FillRecord(T::OwnType, static_cast<Object*>(&target), data);
    } else {
      FillRecord(T::OwnType, &target, data);
    }
  } else {
    ThrowUnfit(data, typeid(T));
  }
}

// Copies a field while a whole tree is copied: references inside the tree then lead to the copied objects.
template <class T>
void CopyValue(const T& from, T& to, const CopyMap& map) {
  if constexpr (IsRef<T>::value) {
    using U = typename PointedTo<T>::Type;
    Object* inside = from ? map.Counterpart(from.GetLife()->Self) : nullptr;
    to = inside ? T(dynamic_cast<U*>(inside)) : from;
  } else if constexpr (IsAuthored<T>) {
    to.CopyAuthored(from, map);
  } else if constexpr (std::same_as<T, Any>) {
    Object* object = from.template As<Object>();
    Object* inside = object ? map.Counterpart(object) : nullptr;
    to = inside ? Any(*inside) : from;
  } else if constexpr (IsShared<T>::value) {
    using U = std::remove_const_t<typename PointedTo<T>::Type>;
    if constexpr (IsRecord<U> && !std::derived_from<U, Object> && std::is_copy_constructible_v<U>) {
      if (!from) {
        to = nullptr;
        return;
      }
      auto copy = std::make_shared<U>(*from);
      CopyValue(*from, *copy, map);
      to = copy;
    } else {
      to = from;
    }
  } else if constexpr (IsOptional<T>::value) {
    to = from;
    if (to) CopyValue(*from, *to, map);
  } else if constexpr (IsPair<T>::value) {
    CopyValue(from.first, to.first, map);
    CopyValue(from.second, to.second, map);
  } else if constexpr (IsRecord<T>) {
    to = from;
    for (const Field* field : T::OwnType.Fields()) { field->Copy(const_cast<T*>(&from), &to, map); }
  } else if constexpr (IsMap<T>) {
    to = from;
    if constexpr (std::is_class_v<typename T::mapped_type>) {
      auto original = from.begin();  // a copied map has the same order
      for (auto& entry : to) {
        if constexpr (requires { from.find(entry.first); }) original = from.find(entry.first);
        CopyValue(original->second, entry.second, map);
      }
    }
  } else if constexpr (IsList<T>) {
    to = from;
    if constexpr (std::is_class_v<typename T::value_type> &&
                  !std::is_const_v<std::remove_reference_t<decltype(*to.begin())>>) {
      auto original = from.begin();
      for (auto& element : to) CopyValue<typename T::value_type>(*original++, element, map);
    }
  } else {
    to = from;
  }
}

// Returns the owner of a field. `owner` points to the Object if the class is derived from it, otherwise to the record
// itself.
template <class C>
C& Owner(void* owner) {
  if constexpr (std::derived_from<C, Object>) {
    return static_cast<C&>(*static_cast<Object*>(owner));
  } else {
    return *static_cast<C*>(owner);
  }
}

[[noreturn]] void ThrowArgumentCount(size_t wanted, size_t given);

// One argument for an operation that is called by its name. Kept until the call returns.
template <class P>
struct Argument {
  using T = std::remove_cvref_t<P>;
  static constexpr bool IsValue = std::default_initializable<T> && !std::derived_from<T, Object>;
  static constexpr bool IsWritten = std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>;

  explicit Argument(const Any& data) {
    if constexpr (!IsValue || IsWritten) Original = data.As<T>();  // the callee may write into the caller's value
    if (Original) return;
    if constexpr (IsValue) {
      FromAny(data, Converted);
    } else {
      ThrowUnfit(data, typeid(T));
    }
  }
  P Pass() {
    if constexpr (IsValue) {
      return static_cast<P>(Original ? *Original : Converted);
    } else {
      return static_cast<P>(*Original);
    }
  }
  T* Original = nullptr;
  std::conditional_t<IsValue, T, std::monostate> Converted{};
};

template <class M>
struct OperationCall;
template <class R, class D, class... A>
struct OperationCall<R (D::*)(A...)> {
  using Caller = Any (*)(Object& target, std::span<const Any> arguments);
  static void AddTo(Type& type, std::string_view name, Caller call) {
    type.AddOperation(name, {typeid(typename PointedTo<std::remove_cvref_t<A>>::Type)...},
                      typeid(typename PointedTo<std::remove_cvref_t<R>>::Type), call);
  }
  template <class C, auto M>
  static Any Call(Object& object, std::span<const Any> arguments) {
    if (arguments.size() != sizeof...(A)) ThrowArgumentCount(sizeof...(A), arguments.size());
    return CallWith<M>(static_cast<C&>(object), arguments, std::index_sequence_for<A...>());
  }

 private:
  template <auto M, class C, size_t... I>
  static Any CallWith(C& target, [[maybe_unused]] std::span<const Any> arguments, std::index_sequence<I...>) {
    std::tuple<Argument<A>...> held{Argument<A>(arguments[I])...};
    if constexpr (std::is_void_v<R> || !std::constructible_from<Any, std::remove_cvref_t<R>>) {
      (target.*M)(std::get<I>(held).Pass()...);
      return {};
    } else {
      return Any(std::remove_cvref_t<R>((target.*M)(std::get<I>(held).Pass()...)));
    }
  }
};
template <class R, class C, class... A>
struct OperationCall<R (C::*)(A...) const> : OperationCall<R (C::*)(A...)> {};
template <class R, class C, class... A>
struct OperationCall<R (C::*)(A...) noexcept> : OperationCall<R (C::*)(A...)> {};

// The access to a field, which all fields with the same type of value share.
template <class T>
struct ValueAccess {
  static Any Get(void* place);
  static void Set(void* place, const Any& value);
  static void Copy(void* from, void* to, const CopyMap& map);
  static const FieldAccess Table;
};
template <class T>
Any ValueAccess<T>::Get(void* place) {
  if constexpr (IsAuthored<T>) {
    return static_cast<T*>(place)->Authored();
  } else {
    return Any(*static_cast<T*>(place));
  }
}
template <class T>
void ValueAccess<T>::Set(void* place, const Any& value) {
  FromAny(value, *static_cast<T*>(place));
}
template <class T>
void ValueAccess<T>::Copy(void* from, void* to, const CopyMap& map) {
  CopyValue(*static_cast<T*>(from), *static_cast<T*>(to), map);
}
template <class T>
const FieldAccess ValueAccess<T>::Table{&Get, &Set, &Copy};

// Made once, in Type.cpp.
extern template struct ValueAccess<bool>;
extern template struct ValueAccess<int32_t>;
extern template struct ValueAccess<int64_t>;
extern template struct ValueAccess<float>;
extern template struct ValueAccess<double>;
extern template struct ValueAccess<std::string>;

// The access to a property, through its two functions.
template <class C, class Read, class Write>
struct PropertyAccess {
  using T = std::remove_cvref_t<std::invoke_result_t<Read, C&>>;
  static Any Get(void* object) { return Any(T(Read()(*static_cast<C*>(object)))); }
  static void Set(void* object, const Any& value) { Write()(*static_cast<C*>(object), FromAny<T>(value)); }
  static void Copy(void* from, void* to, const CopyMap& map) {
    T copy{};
    CopyValue<T>(Read()(*static_cast<C*>(from)), copy, map);
    Write()(*static_cast<C*>(to), copy);
  }
  static constexpr FieldAccess Table{&Get, &Set, &Copy};
};

template <class C>
Type::Makers Type::MakersOf() {
  Makers makers;
  if constexpr (std::derived_from<C, Object> && std::default_initializable<C>) {
    makers.Make = []() -> Object* { return new C(); };
  }
  if constexpr (requires(C& record) { record.HandleLoaded(); }) {
    makers.Loaded = [](void* owner) { Owner<C>(owner).HandleLoaded(); };
  }
  if constexpr (requires(C& record) { record.HandleSaving(); }) {
    makers.Saving = [](void* owner) { Owner<C>(owner).HandleSaving(); };
  }
  return makers;
}
template <class C>
Type::Type(std::type_identity<C>, const Type* base, void (*fill)(Type&)) : Type(typeid(C), base, fill, MakersOf<C>()) {}

template <class M>
struct MemberField;
template <class T, class C>
struct MemberField<T C::*> {
  using Value = T;
};

template <class C, auto M>
void Type::Add(std::string_view name) {
  if constexpr (std::is_member_function_pointer_v<decltype(M)>) {
    using Operation = OperationCall<decltype(M)>;
    Operation::AddTo(*this, name, &Operation::template Call<C, M>);
  } else {
    using T = typename MemberField<decltype(M)>::Value;
    if constexpr (std::derived_from<T, Bindable>) {
      AddField({name, typeid(T), nullptr, nullptr, [](void* owner) -> Bindable* { return &(Owner<C>(owner).*M); }});
    } else {
      AddField({name, typeid(typename PointedTo<T>::Type), [](void* owner) -> void* { return &(Owner<C>(owner).*M); },
                &ValueAccess<T>::Table, nullptr});
    }
  }
}

template <class C, class Get, class Set>
void Type::AddProperty(std::string_view name, Get, Set) {
  using Access = PropertyAccess<C, Get, Set>;
  AddField({name, typeid(typename PointedTo<typename Access::T>::Type),
            [](void* owner) -> void* { return &Owner<C>(owner); }, &Access::Table, nullptr});
}

}  // namespace Engine
