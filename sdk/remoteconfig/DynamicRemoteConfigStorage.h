#pragma once

#include "engine/core/DateTime.h"
#include "sdk/core/MountPoint.h"
#include "sdk/remoteconfig/ConfigType.h"

namespace Kestrix::RemoteConfig {

// The config types that this device knows, each with the time when it was fetched: what the build has brought, and over
// it what the resolver has answered.
class DynamicRemoteConfigStorage : public Engine::Object {
 public:
  DynamicRemoteConfigStorage();
  std::shared_ptr<const ConfigProperties> GetConfigType(const std::string& configType) const;  // null: not known
  bool IsExpired(const std::string& configType, int32_t cacheMinutes) const;
  void StoreConfigTypes(const Engine::OrderedMap<std::string, ConfigProperties>& configTypes);
  void ExpireAll();  // they were for somebody else; until there are newer ones they stay in force

 private:
  struct Entry {
    std::shared_ptr<const ConfigProperties> Properties;
    Engine::DateTime FetchTime;
  };
  void Load(const std::function<std::string()>& read);
  void Save() const;

  MountPoint& _mountPoint;
  Engine::OrderedMap<std::string, Entry> _cache;
};

}  // namespace Kestrix::RemoteConfig
