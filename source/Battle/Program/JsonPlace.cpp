#include "source/Battle/Program/JsonPlace.h"

#include <algorithm>

#include "engine/core/Json.h"
#include "source/Battle/Common/ReadInteger.h"

namespace Quib::Battle {

void JsonPlace::Fail(const std::string& message) const {
  throw Engine::FormatError(_path.empty() ? message : _path + ": " + message);
}

[[noreturn]] static void FailAsOther(const JsonPlace& json, const std::string& wanted) {
  std::string found = Engine::Json::Write(json.Value());
  static constexpr size_t maxLetters = 40;
  if (found.size() > maxLetters) found = found.substr(0, maxLetters) + "…";
  json.Fail("expected " + wanted + ", found " + found);
}

const Engine::ValueList& JsonPlace::List() const {
  static const Engine::ValueList none;
  if (_value.IsNone()) return none;
  if (const auto* list = _value.As<Engine::ValueList>()) return *list;
  FailAsOther(*this, "a list");
}

const Engine::ValueMap& JsonPlace::Map() const {
  static const Engine::ValueMap none;
  if (_value.IsNone()) return none;
  if (const auto* map = _value.As<Engine::ValueMap>()) return *map;
  FailAsOther(*this, "an object");
}

void JsonPlace::ReadMembers(std::initializer_list<JsonMember> members) const {
  ReadMembers(std::vector<JsonMember>(members));
}
void JsonPlace::ReadMembers(const std::vector<JsonMember>& members) const {
  for (const auto& [name, value] : Map()) {
    auto member = std::ranges::find(members, name, &JsonMember::Name);
    if (member == members.end()) {
      std::string names;
      for (const JsonMember& possible : members) names.append(names.empty() ? "" : ", ").append(possible.Name);
      At(name).Fail("unknown member; possible members: " + names);
    }
    if (member->ReadIt && !value.IsNone()) member->ReadIt(At(name));
  }
}

void Read(const JsonPlace& json, int64_t& number) {
  const auto* value = json.Value().As<int64_t>();
  if (!value) FailAsOther(json, "a whole number");
  number = *value;
}

void Read(const JsonPlace& json, int32_t& number) {
  int64_t value = 0;
  Read(json, value);
  if (value < INT32_MIN || value > INT32_MAX) json.Fail(std::to_string(value) + " is out of range");
  number = int32_t(value);
}

void Read(const JsonPlace& json, bool& flag) {
  const auto* value = json.Value().As<bool>();
  if (!value) FailAsOther(json, "true or false");
  flag = *value;
}

void Read(const JsonPlace& json, std::string& text) {
  const auto* value = json.Value().As<std::string>();
  if (!value) FailAsOther(json, "a text");
  text = *value;
}

void Read(const JsonPlace& json, std::map<int32_t, int32_t>& numbers) {
  numbers.clear();
  for (const auto& [name, value] : json.Map()) {
    int32_t key = 0;
    if (!ReadInteger(name, key)) json.At(name).Fail("expected a number as the member's name");
    Read(json.At(name), numbers[key]);
  }
}

}  // namespace Quib::Battle
