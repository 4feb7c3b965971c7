#include "sdk/remoteconfig/DynamicRemoteConfigStorage.h"

#include "engine/assets/Resources.h"
#include "engine/core/Time.h"
#include "sdk/core/BackgroundWork.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::RemoteConfig {

static const std::string _cacheFile = "dynamic_remote_config_cache.json";

DynamicRemoteConfigStorage::DynamicRemoteConfigStorage()
    : _mountPoint(KestrixServiceFactory::GetService<MountPointService>().GetMountPointForLocalPersistentStorage(
          "brisomi-remoteconfig")) {
  auto defaults = Engine::Resources::LoadIfThere<Engine::TextAsset>("KestrixConfig/" + CommonConfig::GetApiKey() +
                                                                    "/default-config");
  if (defaults) Load([&] { return defaults->Text(); });
  if (_mountPoint.Exists(_cacheFile)) Load([this] { return _mountPoint.ReadAllText(_cacheFile); });
}

// ---- The document: {"AdsConfig": {"properties": [{"key": …, "value": …}], "timestamp": "2024-05-06T07:08:09.12Z"}}

void DynamicRemoteConfigStorage::Load(const std::function<std::string()>& read) {
  Engine::FrameClock::Guard("A stored configuration couldn't be read", [&] {
    auto cache = _cache;
    for (const auto& [name, entry] : Engine::Json::Read<Engine::ValueMap>(read())) {
      auto time = DateTimeExt::DeserializeDateTime(Engine::FromAny<std::string>(entry["timestamp"]));
      auto properties = Engine::FromAny<std::shared_ptr<ConfigProperties>>(entry["properties"]);
      if (time && properties) cache[name] = {properties, *time};
    }
    _cache = cache;
  });
}

static Engine::Any Write(const ConfigProperty& property) {
  Engine::ValueMap members{{"key", property.key}, {"value", property.value}, {"configType", property.configType}};
  if (!property.id.empty()) members["id"] = property.id;
  if (!property.description.empty()) members["description"] = property.description;
  members["version"] = property.version;
  if (!property.tags.empty()) members["tags"] = property.tags;
  return members;
}

// Writes the file on the worker thread, so that the game doesn't wait for it.
void DynamicRemoteConfigStorage::Save() const {
  Engine::ValueMap document;
  for (const auto& [name, entry] : _cache) {
    Engine::ValueList properties;
    for (const ConfigProperty& property : *entry.Properties) properties.push_back(Write(property));
    document[name] =
        Engine::ValueMap{{"properties", properties}, {"timestamp", DateTimeExt::SerializeDateTime(entry.FetchTime)}};
  }
  KestrixServiceFactory::GetService<BackgroundWork>().ScheduleBackgroundWork(
      [&mountPoint = _mountPoint, text = Engine::Json::Write(document)] { mountPoint.WriteAllText(_cacheFile, text); });
}

// ---- Config types

std::shared_ptr<const ConfigProperties> DynamicRemoteConfigStorage::GetConfigType(const std::string& configType) const {
  auto found = _cache.find(configType);
  return found == _cache.end() ? nullptr : found->second.Properties;
}

bool DynamicRemoteConfigStorage::IsExpired(const std::string& configType, int32_t cacheMinutes) const {
  static constexpr int32_t minimumCacheMinutes = 5;
  auto found = _cache.find(configType);
  return found == _cache.end() ||
         !DateTimeExt::IsRecent(found->second.FetchTime, 60.0 * std::max(cacheMinutes, minimumCacheMinutes));
}

void DynamicRemoteConfigStorage::StoreConfigTypes(
    const Engine::OrderedMap<std::string, ConfigProperties>& configTypes) {
  for (const auto& [name, properties] : configTypes) {
    _cache[name] = {std::make_shared<ConfigProperties>(properties), Engine::Time::Utc()};
  }
  Save();
}

void DynamicRemoteConfigStorage::ExpireAll() {
  for (auto& [name, entry] : _cache) entry.FetchTime = {0, Engine::DateKind::Utc};
  Save();
}

}  // namespace Kestrix::RemoteConfig
