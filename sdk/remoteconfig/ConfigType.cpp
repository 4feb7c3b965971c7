#include "sdk/remoteconfig/ConfigType.h"

#include <charconv>
#include <cmath>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::RemoteConfig {

DESCRIBE(ConfigProperty, void, key, value, configType, id, description, version, tags);

bool ConfigProperty::HasAllTags(const std::vector<std::string>& filterValues) const {
  auto isTag = [this](const std::string& value) { return std::ranges::find(tags, value) != tags.end(); };
  return !tags.empty() && std::ranges::all_of(filterValues, isTag);
}

// ---- Conversion of the value

bool ConfigProperty::GetValueAsBool() const { return Engine::ToLower(TextUtils::Trim(value)) == "true"; }
double ConfigProperty::GetValueAsDouble() const { return TextUtils::ParseNumber(value); }
int32_t ConfigProperty::GetValueAsInt() const {
  std::string_view text = TextUtils::Trim(value);
  if (text.starts_with('+')) text.remove_prefix(1);
  int32_t number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

Engine::Any ConfigProperty::ParseJson(const std::string& jsonString, const std::string& property) {
  if (jsonString.empty()) return {};
  const Engine::Any json = Engine::Json::Parse(jsonString);
  if (!json.Is<Engine::ValueMap>()) throw Engine::InvalidOperationError("Value is not a JSON object.");
  return json[property];
}

template <class Read>
static auto ReadEach(const Engine::Any& json, Read read) {
  std::vector<decltype(read(json))> values;
  const auto* list = json.As<Engine::ValueList>();
  if (list) std::ranges::transform(*list, std::back_inserter(values), read);
  return values;
}
std::vector<int32_t> ConfigProperty::GetValueAsIntList() const {
  return ReadEach(GetValueAsJson(), [](const Engine::Any& element) { return int32_t(element.ToInt()); });
}
std::vector<double> ConfigProperty::GetValueAsDoubleList() const {
  return ReadEach(GetValueAsJson(), [](const Engine::Any& element) { return element.ToNumber(); });
}
std::vector<std::string> ConfigProperty::GetValueAsStringList() const {
  return ReadEach(GetValueAsJson(), [](const Engine::Any& element) { return element.ToText(); });
}

// ---- Selection by the player's tags

ConfigType::ConfigType(std::string name, std::shared_ptr<const ConfigProperties> properties)
    : _name(std::move(name)), _configProperties(std::move(properties)) {
  if (!_configProperties) _configProperties = std::make_shared<ConfigProperties>();
}

// Each tag counts more than all tags before it in the filter together. -1: the setting is for other players.
static double CalcScore(const std::vector<std::string>& tags, const ConfigType::Filter& filterValues) {
  double score = 0;
  for (const std::string& tag : tags) {
    auto found = std::ranges::find(filterValues, tag);
    if (found == filterValues.end()) return -1;
    score += std::exp2(found - filterValues.begin());
  }
  return score;
}

const ConfigProperty* ConfigType::GetConfigProperty(const std::string& key, const Filter& filterValues) const {
  const ConfigProperty* best = nullptr;
  double bestScore = -1;
  for (const ConfigProperty& property : *_configProperties) {
    double score = property.key == key ? CalcScore(property.tags, filterValues) : -1;
    if (score <= bestScore) continue;
    best = &property;
    bestScore = score;
  }
  return best;
}

ConfigProperties ConfigType::GetAllConfigProperties(const std::optional<std::string>& key,
                                                    const Filter& filterValues) const {
  ConfigProperties found = *_configProperties;
  std::erase_if(found, [&](const ConfigProperty& property) {
    return (key && property.key != *key) || !property.HasAllTags(filterValues);
  });
  return found;
}

}  // namespace Kestrix::RemoteConfig
