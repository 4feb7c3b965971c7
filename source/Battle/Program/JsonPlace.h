#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Error.h"

namespace Quib::Battle {

class JsonPlace;
struct JsonMember;

void Read(const JsonPlace& json, int32_t& number);
void Read(const JsonPlace& json, int64_t& number);
void Read(const JsonPlace& json, bool& flag);
void Read(const JsonPlace& json, std::string& text);
void Read(const JsonPlace& json, std::map<int32_t, int32_t>& numbers);

// A value in a JSON document that was written by hand. Error messages begin with the path to the value:
// "leftTeam[1].level: …". To read a type of your own, declare a Read(const JsonPlace&, T&) beside it.
class JsonPlace {
 public:
  JsonPlace(Engine::Any value, std::string path) : _value(std::move(value)), _path(std::move(path)) {}
  const Engine::Any& Value() const { return _value; }
  [[noreturn]] void Fail(const std::string& message) const;  // throws FormatError
  JsonPlace At(size_t index) const { return {_value[index], _path + "[" + std::to_string(index) + "]"}; }
  JsonPlace At(std::string_view member) const {
    return {_value[member], _path + (_path.empty() ? "" : ".") + std::string(member)};
  }
  const Engine::ValueList& List() const;
  const Engine::ValueMap& Map() const;
  // Members that are missing in the document keep their value. A member that isn't listed is an error.
  void ReadMembers(std::initializer_list<JsonMember> members) const;
  void ReadMembers(const std::vector<JsonMember>& members) const;

 private:
  Engine::Any _value;
  std::string _path;
};

template <class T>
void Read(const JsonPlace& json, std::vector<T>& list) {
  list.clear();
  for (size_t i = 0; i < json.List().size(); ++i) Read(json.At(i), list.emplace_back());
}

struct JsonMember {
  std::string_view Name;
  std::function<void(const JsonPlace&)> ReadIt;  // empty: the member is allowed, but not read

  JsonMember(std::string_view name) : Name(name) {}
  template <class T>
  JsonMember(std::string_view name, T& target)
      : Name(name), ReadIt([&target](const JsonPlace& json) { Read(json, target); }) {}
};

}  // namespace Quib::Battle
