#pragma once

#include <memory>

#include "engine/core/Json.h"

namespace Kestrix::RemoteConfig {

// A setting as the publisher's resolver has it. Several may share a key, each for players with other tags.
struct ConfigProperty {
  std::string key, id, description;
  int32_t version = 0;
  std::string value;  // more than a text or a number is in JSON
  std::string configType;
  std::vector<std::string> tags;

  bool HasAllTags(const std::vector<std::string>& filterValues) const;  // one without tags never has

  // The value, or what T() is if it can't be read so.
  template <class T>
  T GetValue() const {
    try {
      return Engine::Json::Read<T>(value);
    } catch (const Engine::Error&) { return T(); }
  }
  Engine::Any GetValueAsJson() const { return Engine::Json::TryParse(value).value_or(nullptr); }
  // A member of a JSON object; none for an empty text. InvalidOperationError for what is no object.
  static Engine::Any ParseJson(const std::string& jsonString, const std::string& property);
  bool GetValueAsBool() const;  // "true" in upper or lower case
  double GetValueAsDouble() const;
  float GetValueAsFloat() const { return float(GetValueAsDouble()); }
  int32_t GetValueAsInt() const;
  std::vector<int32_t> GetValueAsIntList() const;
  std::vector<double> GetValueAsDoubleList() const;
  std::vector<std::string> GetValueAsStringList() const;
  RECORD(ConfigProperty)
};
using ConfigProperties = std::vector<ConfigProperty>;

// A named set of settings as it is now: what is fetched later does not change it.
class ConfigType {
 public:
  using Filter = std::vector<std::string>;  // the player's tags, from the least to the most specific

  explicit ConfigType(std::string name, std::shared_ptr<const ConfigProperties> properties = {});
  const std::string& GetConfigType() const { return _name; }

  // The one that fits best: all its tags are in the filter, and the later they stand there, the better. One without
  // tags fits everybody, but least. Null: none fits.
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
