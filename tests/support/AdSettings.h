#pragma once

#include "engine/core/Json.h"
#include "tests/support/Publisher.h"

namespace Kestrix::Ads {

// The publisher's settings for ads:
//   AdSettings settings;
//   settings.Provider("MAX", R"({"enabled": true, "apiKey": "k"})");
//   settings.Set("AdsConfig-android", "init_delay_seconds", "-1", {"type_rewarded"});
//   settings.Ship(Server);                             // ships them with the build, or
//   Server.SetConfigProperties(settings.Json());       // delivers them with the first fetch
class AdSettings {
 public:
  AdSettings& Set(const std::string& configType, const std::string& key, const std::string& value,
                  const std::vector<std::string>& tags = {}) {  // replaces an earlier one
    std::erase_if(_properties, [&](const Engine::Any& earlier) {
      return earlier["configType"] == configType && earlier["key"] == key && earlier["tags"] == Engine::Any(tags);
    });
    _properties.push_back(Engine::ValueMap{{"key", key},
                                           {"value", value},
                                           {"configType", configType},
                                           {"id", std::to_string(++_count)},
                                           {"description", "by \"a test\""},
                                           {"version", 1},
                                           {"tags", tags}});
    return *this;
  }
  AdSettings& Provider(const std::string& name, const std::string& json) {  // whether it is enabled, and its keys
    return Set("AdsDemand-android", "general_config", json, {"provider_" + name});
  }
  // "rewarded": each provider's settings for that type.
  AdSettings& Type(const std::string& name, const std::string& json) {
    return Set("AdsDemand-android", "adtype_config", json, {"type_" + name});
  }

  // Enables all networks. The main mediator and the bidders have banners, interstitials and rewarded ads, Tapjoy has
  // the offer wall. The names of their ad units begin with "unit-", as in "unit-rewarded".
  AdSettings& AllNetworks() {
    for (const char* name : {"MAX", "NIMBUS", "TAPJOY"}) {
      Provider(name, R"({"enabled": true, "apiKey": "k", "publisherKey": "p"})");
    }
    for (const std::string type : {"banner", "interstitial", "rewarded"}) {
      Type(type, R"([{"providerType": "NIMBUS", "enabled": true, "competitionsLimit": 2},
                     {"providerType": "MAX", "enabled": true, "adUnits": [{"bundleId": "", "adUnitId": "unit-)" +
                     type + R"("}]}])");
    }
    return Type("offerwall", R"([{"providerType": "TAPJOY", "enabled": true, "placementId": "unit-offerwall"}])");
  }

  std::string Json() const { return Engine::Json::Write(_properties); }
  void Ship(const Publisher& server) const {
    Engine::ValueMap document;
    for (const Engine::Any& property : _properties) {
      Engine::Any& type = document[property["configType"].ToText()];
      if (type.IsNone()) type = Engine::ValueMap{{"timestamp", "2024-05-06T07:08:09.1234567Z"}};
      Engine::Any properties = type["properties"];
      properties.Append(property);
      type.Set("properties", properties);
    }
    server.Folder.Write("Assets/BuiltIn/KestrixConfig/" + std::string(Publisher::ApiKey) + "/default-config.json",
                        Engine::Json::Write(document));
  }

 private:
  Engine::ValueList _properties;
  int32_t _count = 0;
};

}  // namespace Kestrix::Ads
