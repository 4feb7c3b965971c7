#pragma once

#include <memory>

#include "engine/core/Json.h"

namespace Kestrix::RemoteConfig {

// A setting from the publisher's resolver. Several may have the same key, each for players with different tags.
struct ConfigProperty {
  std::string key, id, description;
  int32_t version = 0;
  std::string value;  // plain text or JSON
  std::string configType;
  std::vector<std::string> tags;

  bool HasAllTags(const std::vector<std::string>& filterValues) const;  // false for a setting without tags

  // Converts the value; T() if that isn't possible.
  template <class T>
  T GetValue() const {
    try {
      return Engine::Json::Read<T>(value);
    } catch (const Engine::Error&) { return T(); }
  }
  Engine::Any GetValueAsJson() const { return Engine::Json::TryParse(value).value_or(nullptr); }
  // Returns a member of a JSON object, or an empty value for an empty text. Throws InvalidOperationError for any other
  // JSON value.
  static Engine::Any ParseJson(const std::string& jsonString, const std::string& property);
  bool GetValueAsBool() const;  // true for "true" in any letter case
  double GetValueAsDouble() const;
  float GetValueAsFloat() const { return float(GetValueAsDouble()); }
  int32_t GetValueAsInt() const;
  std::vector<int32_t> GetValueAsIntList() const;
  std::vector<double> GetValueAsDoubleList() const;
  std::vector<std::string> GetValueAsStringList() const;
  RECORD(ConfigProperty)
};
using ConfigProperties = std::vector<ConfigProperty>;

// A named set of settings. It is a snapshot that later downloads don't change.
class ConfigType {
 public:
  using Filter = std::vector<std::string>;  // the player's tags, from the least to the most specific

  explicit ConfigType(std::string name, std::shared_ptr<const ConfigProperties> properties = {});
  const std::string& GetConfigType() const { return _name; }

  // Returns the best matching setting: all its tags must be in the filter, and later ones count more. A setting without
  // tags matches every player, but with the lowest rank. Null if none matches.
  const ConfigProperty* GetConfigProperty(const std::string& key, const Filter& filterValues = {}) const;
  bool ExistsConfigProperty(const std::string& key, const Filter& filterValues = {}) const {
    return GetConfigProperty(key, filterValues) != nullptr;
  }
  const ConfigProperties& GetAllConfigProperties() const { return *_configProperties; }
  ConfigProperties GetAllConfigProperties(const std::optional<std::string>& key, const Filter& filterValues) const;

 private:
  std::string _name;
  std::shared_ptr<const ConfigProperties> _configProperties;
};

}  // namespace Kestrix::RemoteConfig
