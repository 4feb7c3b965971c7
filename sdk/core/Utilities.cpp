#include "sdk/core/Utilities.h"

#include <charconv>

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/files/Crypto.h"

namespace Kestrix {

void JsonUtils::Read(const Engine::Any& value, std::string& target) {
  const std::string* text = value.As<std::string>();
  target = text ? *text : Engine::Json::Write(value);
}
void JsonUtils::Read(const Engine::Any& value, Engine::DateTime& target) {
  target = Engine::DateTime::FromUnixSeconds(std::nearbyint(Engine::FromAny<double>(value)));
}

Engine::ValueMap JsonUtils::GetDictionaryProperties(const Engine::Any& node, std::string_view key) {
  Engine::ValueMap properties;
  const auto* members = node[key].As<Engine::ValueMap>();
  if (!members) return properties;
  for (const auto& [name, value] : *members) {
    if (value.IsNone()) continue;
    if (value.Is<Engine::ValueList>()) {
      properties[name] = value;
    } else {
      std::string text;
      Read(value, text);
      properties[name] = text;
    }
  }
  return properties;
}

std::string_view TextUtils::Trim(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n\v\f";
  size_t start = std::min(text.find_first_not_of(blanks), text.size());
  return text.substr(start, text.find_last_not_of(blanks) + 1 - start);
}

double TextUtils::ParseNumber(std::string_view text) {
  std::string rest(Trim(text));
  // Removes a sign or symbol before or after the number.
  auto remove = [&rest](std::string_view mark) {
    bool isInFront = rest.starts_with(mark);
    if (!isInFront && !rest.ends_with(mark)) return false;
    rest.erase(isInFront ? 0 : rest.size() - mark.size(), mark.size());
    rest = Trim(rest);
    return true;
  };
  bool isBracketed = rest.starts_with('(') && rest.ends_with(')') && remove("(") && remove(")");
  remove("¤");
  bool isNegative = remove("-") || isBracketed;
  if (!isNegative) remove("+");
  remove("¤");
  std::erase(rest, ',');
  bool isNumber = !rest.empty() && (std::isdigit(uint8_t(rest[0])) || rest[0] == '.');  // rejects "inf"
  double number = 0;
  auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
  if (!isNumber || error != std::errc() || end != rest.data() + rest.size()) return 0;
  return isNegative ? -number : number;
}

std::optional<Engine::DateTime> DateTimeExt::DeserializeDateTime(std::string_view text) {
  auto date = Engine::DateTime::Parse(text);
  if (!date) Engine::Log::Error("This isn't a date: " + std::string(text.substr(0, 40)));
  return date;
}
int64_t DateTimeExt::NowUnixTime() { return ToUnixTime(Engine::Time::Utc()); }
int64_t DateTimeExt::NowUnixTimeMillis() { return ToUnixTimeMillis(Engine::Time::Utc()); }
int64_t DateTimeExt::ToUnixTime(Engine::DateTime date) { return int64_t(std::nearbyint(date.UnixSeconds())); }
int64_t DateTimeExt::ToUnixTimeMillis(Engine::DateTime date) {
  return int64_t(std::nearbyint(date.UnixSeconds() * 1000));
}
bool DateTimeExt::IsRecent(Engine::DateTime then, double seconds, Engine::DateTime now) {
  return then <= now && (now - then).Seconds() <= seconds;
}
std::string DateTimeExt::LongToMinutes(int64_t milliseconds) {
  return Engine::TimeSpan{std::max<int64_t>(milliseconds, 0) * 10'000}.Text("mm:ss");
}

Engine::OrderedMap<std::string, std::string> CommandLineArgsProvider::Arguments() {
  Engine::OrderedMap<std::string, std::string> arguments;
  std::string before;
  for (const std::string& argument : Engine::Device().CommandLine) {
    if (argument.starts_with("-")) {
      arguments.emplace(argument, "");
    } else if (!before.empty()) {
      arguments[before] = argument;
    }
    before = argument;
  }
  return arguments;
}
std::string CommandLineArgsProvider::GetArgument(const std::string& key) {
  auto arguments = Arguments();
  auto found = arguments.find(key);
  return found == arguments.end() ? "" : found->second;
}
std::vector<std::string> CommandLineArgsProvider::GetArguments() {
  std::vector<std::string> keys;
  for (const auto& [key, value] : Arguments()) keys.push_back(key);
  return keys;
}

std::string IdGenerator::GetUniqueId() {
  std::string id = Engine::Uuid();
  std::erase(id, '-');
  return id;
}

}  // namespace Kestrix
