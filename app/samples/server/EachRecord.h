#pragma once

#include "client/RecordTable.h"

namespace Quib::Samples {

template <class F>
void ForEachRecord(const Client::ValueKind& kind, char* value, const F& visit);

// Calls `visit` for the record, then for all records inside it. Records that `visit` has removed are skipped.
template <class F>
void ForEachRecord(Client::TBase& record, const F& visit) {
  using Client::FieldAccess, Client::WireType;
  visit(record);
  for (const Client::FieldEntry& field : record.Table()) {
    if (field.Type < WireType::Record || !FieldAccess::IsSet(field, record)) continue;
    char* value = reinterpret_cast<char*>(&record) + field.Offset;
    if (field.Type != WireType::Record) {
      ForEachRecord(*field.Kind, value, visit);
    } else if (Client::TBase* nested = FieldAccess::Record(*reinterpret_cast<Client::NestedBase*>(value))) {
      ForEachRecord(*nested, visit);
    }
  }
}
template <class F>
void ForEachRecord(const Client::ValueKind& kind, char* value, const F& visit) {
  using Client::WireType;
  if (kind.Type < WireType::Record) return;
  if (kind.Type == WireType::Record) return ForEachRecord(*reinterpret_cast<Client::TBase*>(value), visit);
  const Client::ContainerKind& held = *kind.Container;
  const auto [first, count] = held.Elements(value);
  for (size_t i = 0; i < count; ++i) {
    char* element = const_cast<char*>(first) + i * held.Stride;
    if (kind.Type == WireType::Map) ForEachRecord(held.Key, element, visit);
    ForEachRecord(held.Element, element + held.ElementOffset, visit);
  }
}

}  // namespace Quib::Samples
