#include "sdk/core/Utilities.h"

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
  target = DateTimeExt::FromUnixTime(int64_t(std::nearbyint(Engine::FromAny<double>(value))));
}

Engine::ValueMap JsonUtils::GetDictionaryProperties(const Engine::Any& node, std::string_view key) {
  Engine::ValueMap properties;
  const auto* members = node[key].As<Engine::ValueMap>();
  if (!members) return properties;
  for (const auto& [name, value] : *members) {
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

std::optional<Engine::DateTime> DateTimeExt::DeserializeDateTime(std::string_view text) {
  auto date = Engine::DateTime::Parse(text);
  if (!date) Engine::Log::Error("This is no date: " + std::string(text));
  return date;
}
int64_t DateTimeExt::NowUnixTime() { return ToUnixTime(Engine::Time::Utc()); }
int64_t DateTimeExt::NowUnixTimeMillis() { return ToUnixTimeMillis(Engine::Time::Utc()); }
int64_t DateTimeExt::ToUnixTime(Engine::DateTime date) { return int64_t(std::nearbyint(date.UnixSeconds())); }
int64_t DateTimeExt::ToUnixTimeMillis(Engine::DateTime date) {
  return int64_t(std::nearbyint(date.UnixSeconds() * 1000));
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
