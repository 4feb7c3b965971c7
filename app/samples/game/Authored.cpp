#include "app/samples/game/Authored.h"

#include "app/samples/texts/SampleFiles.h"
#include "client/RecordTable.h"
#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "engine/files/Files.h"

namespace Quib::Samples {

using Client::FieldAccess;
using Client::FieldEntry;
using Client::ValueKind;
using Client::WireType;

template <class T>
static void Put(char* place, T value) {
  *reinterpret_cast<T*>(place) = std::move(value);
}

static int32_t ReadEnumerator(const ValueKind& kind, const Engine::Any& value) {
  if (!kind.Names || !value.Is<std::string>()) return int32_t(value.ToInt());
  if (auto number = kind.Names().Value(value.Get<std::string>(), false)) return int32_t(*number);
  throw Engine::FormatError("There is no " + value.ToText() + ".");
}

static void ReadValue(const ValueKind& kind, const Engine::Any& value, char* place) {
  switch (kind.Type) {
    case WireType::Flag:
      return Put(place, value.ToBool());
    case WireType::Byte:
      return Put(place, int8_t(value.ToInt()));
    case WireType::I16:
      return Put(place, int16_t(value.ToInt()));
    case WireType::I32:
      return Put(place, ReadEnumerator(kind, value));
    case WireType::I64:
      return Put(place, value.ToInt());
    case WireType::Double:
      return Put(place, value.ToNumber());
    case WireType::Text: {
      const std::string text = value.ToText();
      return kind.IsBytes ? Put(place, Engine::Bytes(text.begin(), text.end())) : Put(place, text);
    }
    case WireType::Record:
      return ReadRecord(value, *reinterpret_cast<Client::TBase*>(place));
    default:
      break;
  }
  const Client::ContainerKind& held = *kind.Container;
  char* element = held.Make(place, value.Count());
  if (kind.Type == WireType::Map) {
    for (const auto& [key, item] : value.Get<Engine::ValueMap>()) {
      ReadValue(held.Key, key, element);
      ReadValue(held.Element, item, element + held.ElementOffset);
      element += held.Stride;
    }
  } else {
    for (const Engine::Any& item : value.Get<Engine::ValueList>()) {
      ReadValue(held.Element, item, element);
      element += held.Stride;
    }
  }
  if (held.SortEntries) held.SortEntries(place);
}

void ReadRecord(const Engine::Any& tree, Client::TBase& record) {
  const Client::RecordTable& table = record.Table();
  for (const auto& [name, value] : tree.Get<Engine::ValueMap>()) {
    auto field = std::find_if(table.begin(), table.end(), [&](const FieldEntry& field) { return name == field.Name; });
    if (field == table.end()) throw Engine::FormatError(std::string(table.Name) + " has no " + name + ".");
    char* place = reinterpret_cast<char*>(&record) + field->Offset;
    if (field->Type == WireType::Record) {
      Client::TBase*& nested = FieldAccess::Record(*reinterpret_cast<Client::NestedBase*>(place));
      if (!nested) nested = field->Kind->Record->Make();
      ReadRecord(value, *nested);
    } else {
      ReadValue(*field->Kind, value, place);
    }
    reinterpret_cast<char*>(&record)[field->FlagOffset] = true;
  }
}

static void ChangeTexts(const ValueKind& kind, char* place, const std::function<void(std::string&)>& change) {
  if (kind.Type == WireType::Text && !kind.IsBytes) return change(*reinterpret_cast<std::string*>(place));
  if (kind.Type == WireType::Record) return ChangeTexts(*reinterpret_cast<Client::TBase*>(place), change);
  if (kind.Type != WireType::List && kind.Type != WireType::Map) return;  // sets and map keys contain only ids
  const Client::ContainerKind& held = *kind.Container;
  const auto [first, count] = held.Elements(place);
  for (size_t i = 0; i < count; ++i) {
    ChangeTexts(held.Element, const_cast<char*>(first) + i * held.Stride + held.ElementOffset, change);
  }
}

void ChangeTexts(Client::TBase& record, const std::function<void(std::string&)>& change) {
  for (const FieldEntry& field : record.Table()) {
    char* place = reinterpret_cast<char*>(&record) + field.Offset;
    if (field.Type != WireType::Record) {
      ChangeTexts(*field.Kind, place, change);
    } else if (Client::TBase* nested = FieldAccess::Record(*reinterpret_cast<Client::NestedBase*>(place))) {
      ChangeTexts(*nested, change);
    }
  }
}

// Merges `more` into `all`. Lists are joined, and so are records that both files contain. Two values for one field are
// an error.
static void Join(Engine::Any& all, const Engine::Any& more) {
  if (all.IsNone()) {
    all = more;
  } else if (all.Is<Engine::ValueMap>() && more.Is<Engine::ValueMap>()) {
    auto& members = all.Get<Engine::ValueMap>();
    for (const auto& [name, value] : more.Get<Engine::ValueMap>()) Join(members[name], value);
  } else if (all.Is<Engine::ValueList>() && more.Is<Engine::ValueList>()) {
    for (const Engine::Any& element : more.Get<Engine::ValueList>()) all.Append(element);
  } else {
    throw Engine::FormatError("It is " + all.ToText() + " elsewhere, and " + more.ToText() + " here.");
  }
}

void ReadAuthored(const std::string& name, Client::TBase& record) {
  std::string files;
  try {
    Engine::Any all;
    for (const std::string& file : SampleFiles(name + ".json")) {
      files += file + ": ";
      Join(all, Engine::Json::Parse(Engine::Files::ReadText(file)));
    }
    ReadRecord(all, record);
  } catch (const Engine::Error& error) { throw Engine::FormatError(files + error.what()); }
}

}  // namespace Quib::Samples
