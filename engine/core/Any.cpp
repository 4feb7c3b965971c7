#include "engine/core/Any.h"

#include <charconv>
#include <cmath>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "engine/core/Type.h"

namespace Engine {

void ThrowUnknownKey() { throw KeyNotFoundError("The key isn't in the map."); }
void ThrowKnownKey() { throw DuplicateKeyError("The key is already in the map."); }

bool EqualIgnoringCase::operator()(std::string_view a, std::string_view b) const {
  return CompareText(a, b, true) == 0;
}
size_t EqualIgnoringCase::Hash(std::string_view text) const { return std::hash<std::string>()(ToLower(text)); }

const AnyKind ObjectKind{&typeid(Object),
                         AnyKind::Category::Object,
                         false,
                         [](const void* a, const void* b) { return a == b; },
                         [](const void* object) { return std::hash<const void*>()(object); },
                         [](const void*) -> int64_t { return 0; },
                         [](const void*) { return 0.0; },
                         []() -> const EnumTable* { return nullptr; },
                         false,
                         [](const void*) -> size_t { return 0; },
                         [](const void*, const std::function<void(const Any&, const Any&)>&) {},
                         [](const void*, size_t) { return Any(); },
                         nullptr,
                         nullptr};

template Any::Any(bool);
template Any::Any(int32_t);
template Any::Any(int64_t);
template Any::Any(float);
template Any::Any(double);
template Any::Any(std::string);
template Any::Any(ValueList);
template Any::Any(ValueMap);

const void* Any::Data() const {
  if (!_kind) return nullptr;
  if (_kind == &ObjectKind) return _object;
  return _kind->IsInline ? static_cast<const void*>(_bytes) : _shared.get();
}

std::type_index Any::Kind() const {
  if (!_kind) return typeid(void);
  if (_kind != &ObjectKind) return *_kind->Info;
  if (_isReference && static_cast<const Life*>(_shared.get())->IsGone()) return typeid(Object);
  return typeid(*_object);
}

bool Any::operator==(const Any& other) const {
  if (!_kind || !other._kind) return _kind == other._kind;
  if (_kind == &ObjectKind || other._kind == &ObjectKind) {
    if (_kind != other._kind || _object != other._object) return false;
    // A new object may have the address of a destroyed one.
    if (_isReference && other._isReference) return _shared == other._shared;
    const Any& reference = _isReference ? *this : other;
    return !reference._isReference || !static_cast<const Life*>(reference._shared.get())->IsGone();
  }
  return *_kind->Info == *other._kind->Info && _kind->Equal(Data(), other.Data());
}

size_t Any::Hash() const { return _kind ? _kind->Hash(Data()) : 0; }

int64_t Any::ToInt(int64_t otherwise) const {
  int64_t integer = 0;
  return ReadInteger(*this, integer) ? integer : otherwise;
}

double Any::ToNumber(double otherwise) const {
  double number = 0;
  return ReadNumber(*this, number) ? number : otherwise;
}

bool Any::ToBool(bool otherwise) const {
  if (const std::string* text = As<std::string>()) {
    if (CompareText(*text, "true", true) == 0) return true;
    if (CompareText(*text, "false", true) == 0) return false;
  }
  double number = 0;
  return ReadNumber(*this, number) ? number != 0 : otherwise;
}

std::string Any::ToText() const {
  std::string text;
  ReadText(*this, text);
  return text;
}

size_t Any::Count() const { return _kind ? _kind->Count(Data()) : 0; }

Any Any::operator[](size_t index) const {
  if (const ValueList* list = As<ValueList>()) return index < list->size() ? (*list)[index] : Any();
  return _kind ? _kind->At(Data(), index) : Any();
}

Any Any::operator[](std::string_view member) const {
  const ValueMap* map = As<ValueMap>();
  if (!map) return {};
  auto found = map->find(member);
  return found == map->end() ? Any() : found->second;
}

bool Any::Has(std::string_view member) const {
  const ValueMap* map = As<ValueMap>();
  return map && map->contains(member);
}

void Any::Set(std::string_view member, Any value) {
  if (IsNone()) *this = Any(ValueMap());
  Get<ValueMap>()[std::string(member)] = std::move(value);
}

void Any::Append(Any value) {
  if (IsNone()) *this = Any(ValueList());
  Get<ValueList>().push_back(std::move(value));
}

void Any::ThrowWrongType(const std::type_info& wanted) const {
  throw InvalidCastError("A " + TypeName(wanted) + " was expected, but there is " +
                         (IsNone() ? "nothing" : "a " + TypeName(Kind())) + ".");
}

bool ReadInteger(const Any& data, int64_t& integer) {
  const AnyKind* kind = data.Table();
  if (!kind) return false;
  switch (kind->Is) {
    case AnyKind::Category::Flag:
    case AnyKind::Category::Integer:
    case AnyKind::Category::Number:
    case AnyKind::Category::Enumeration:
      integer = kind->ToInt(data.Data());
      return true;
    case AnyKind::Category::Text: {
      const std::string& text = *static_cast<const std::string*>(data.Data());
      auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), integer);
      if (!text.empty() && error == std::errc() && end == text.data() + text.size()) return true;
      double number = 0;
      if (!ReadNumber(data, number)) return false;
      integer = AnyOperations<double>::ToInt(&number);
      return true;
    }
    default:
      return false;
  }
}

bool ReadNumber(const Any& data, double& number) {
  const AnyKind* kind = data.Table();
  if (!kind) return false;
  switch (kind->Is) {
    case AnyKind::Category::Flag:
    case AnyKind::Category::Integer:
    case AnyKind::Category::Number:
    case AnyKind::Category::Enumeration:
      number = kind->ToNumber(data.Data());
      return true;
    case AnyKind::Category::Text: {
      const std::string& text = *static_cast<const std::string*>(data.Data());
      if (text == "True" || text == "true" || text == "False" || text == "false") {
        number = text[0] == 'T' || text[0] == 't';
        return true;
      }
      auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
      return !text.empty() && error == std::errc() && end == text.data() + text.size();
    }
    default:
      return false;
  }
}

// Uses an exponent only for very small and very large numbers.
static std::string ShortestNumber(const AnyKind& kind, const void* value) {
  const double number = kind.ToNumber(value);
  const double size = std::abs(number);
  const bool isPlain = size == 0 || (size >= 1e-5 && size < 1e15);
  const auto format = isPlain ? std::chars_format::fixed : std::chars_format::scientific;
  char digits[64];
  auto result = *kind.Info == typeid(float)
                    ? std::to_chars(digits, digits + 64, *static_cast<const float*>(value), format)
                    : std::to_chars(digits, digits + 64, number, format);
  return std::string(digits, result.ptr);
}

bool ReadText(const Any& data, std::string& text) {
  const AnyKind* kind = data.Table();
  if (!kind) return false;
  switch (kind->Is) {
    case AnyKind::Category::Text:
      text = *static_cast<const std::string*>(data.Data());
      return true;
    case AnyKind::Category::Flag:
      text = kind->ToInt(data.Data()) ? "True" : "False";
      return true;
    case AnyKind::Category::Integer:
      text = *kind->Info == typeid(uint64_t) ? std::to_string(uint64_t(kind->ToInt(data.Data())))
                                             : std::to_string(kind->ToInt(data.Data()));
      return true;
    case AnyKind::Category::Number:
      text = ShortestNumber(*kind, data.Data());
      return true;
    case AnyKind::Category::Enumeration: {
      const EnumTable* names = kind->Names();
      int64_t value = kind->ToInt(data.Data());
      text = names ? names->Text(value, kind->IsFlags) : std::to_string(value);
      return true;
    }
    default:
      return false;
  }
}

}  // namespace Engine
