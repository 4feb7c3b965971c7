#include "client/Record.h"

#include "client/RecordTable.h"
#include "engine/core/Type.h"

namespace Quib::Client {

TBase::~TBase() = default;

NestedBase::NestedBase(const NestedBase& other)
    : _record(other._record ? other._record->Table().Copy(*other._record) : nullptr), _isSet(other._isSet) {}

NestedBase& NestedBase::operator=(const NestedBase& other) { return *this = NestedBase(other); }

bool NestedBase::IsSet() const {
  if (_isSet || !_record) return _isSet;
  const RecordTable& table = _record->Table();
  return std::any_of(table.begin(), table.end(),
                     [this](const FieldEntry& field) { return FieldAccess::IsSet(field, *_record); });
}

bool FieldAccess::HasValue(const FieldEntry& field, const TBase& record) {
  const char* place = At(record, field.Offset);
  switch (field.Type) {
    case WireType::Text:
      return field.Kind->IsBytes ? !reinterpret_cast<const Engine::Bytes*>(place)->empty()
                                 : !reinterpret_cast<const std::string*>(place)->empty();
    case WireType::Record:
      return reinterpret_cast<const NestedBase*>(place)->IsSet();
    case WireType::List:
    case WireType::Set:
    case WireType::Map:
      return field.Kind->Container->Elements(place).Count > 0;
    default:
      return false;
  }
}

static void CopyValue(const ValueKind& kind, const char* from, char* to) {
  switch (kind.Type) {
    case WireType::Flag:
    case WireType::Byte:
      *to = *from;
      break;
    case WireType::I16:
      std::memcpy(to, from, 2);
      break;
    case WireType::I32:
      std::memcpy(to, from, 4);
      break;
    case WireType::I64:
    case WireType::Double:
      std::memcpy(to, from, 8);
      break;
    case WireType::Text:
      if (kind.IsBytes) {
        *reinterpret_cast<Engine::Bytes*>(to) = *reinterpret_cast<const Engine::Bytes*>(from);
      } else {
        *reinterpret_cast<std::string*>(to) = *reinterpret_cast<const std::string*>(from);
      }
      break;
    case WireType::Record:
      FieldAccess::Copy(*kind.Record, *reinterpret_cast<const TBase*>(from), *reinterpret_cast<TBase*>(to));
      break;
    default: {
      const ContainerKind& held = *kind.Container;
      auto [element, count] = held.Elements(from);
      if (count == 0) return;
      for (char* copy = held.Make(to, count); count; --count, element += held.Stride, copy += held.Stride) {
        if (kind.Type == WireType::Map) CopyValue(held.Key, element, copy);
        CopyValue(held.Element, element + held.ElementOffset, copy + held.ElementOffset);
      }
    }
  }
}

void FieldAccess::Copy(const RecordTable& table, const TBase& from, TBase& to) {
  for (const FieldEntry& field : table) {
    const char* value = At(from, field.Offset);
    char* copy = reinterpret_cast<char*>(&to) + field.Offset;
    if (field.Type == WireType::Record) {
      *reinterpret_cast<NestedBase*>(copy) = *reinterpret_cast<const NestedBase*>(value);
    } else {
      CopyValue(*field.Kind, value, copy);
      reinterpret_cast<char*>(&to)[field.FlagOffset] = *At(from, field.FlagOffset);
    }
  }
}

static std::string ValueText(const FieldEntry& field, const char* place) {
  const ValueKind& kind = *field.Kind;
  switch (kind.Type) {
    case WireType::Flag:
      return *reinterpret_cast<const bool*>(place) ? "True" : "False";
    case WireType::Byte:
      return std::to_string(*reinterpret_cast<const int8_t*>(place));
    case WireType::I16:
      return std::to_string(*reinterpret_cast<const int16_t*>(place));
    case WireType::I32: {
      int32_t value = *reinterpret_cast<const int32_t*>(place);
      return kind.Names ? kind.Names().Text(value, false) : std::to_string(value);
    }
    case WireType::I64:
      return std::to_string(*reinterpret_cast<const int64_t*>(place));
    case WireType::Double:
      return Engine::Any(*reinterpret_cast<const double*>(place)).ToText();
    case WireType::Text:
      return kind.IsBytes ? "Bytes" : *reinterpret_cast<const std::string*>(place);
    case WireType::Record:
      return FieldAccess::Record(*reinterpret_cast<const NestedBase*>(place))->ToString();
    default:
      return kind.Type == WireType::List ? "List" : kind.Type == WireType::Set ? "Set" : "Map";
  }
}

std::string TBase::ToString() const {
  const RecordTable& table = Table();
  std::string text = std::string(table.Name) + "(";
  const char* separator = "";
  for (const FieldEntry& field : table) {
    if (!FieldAccess::IsSet(field, *this)) continue;
    text += std::exchange(separator, ", ");
    text += field.Name;
    text += ": ";
    text += field.IsSecret ? "***" : ValueText(field, FieldAccess::At(*this, field.Offset));
  }
  return text + ")";
}

}  // namespace Quib::Client
