#pragma once

#include "engine/core/DateTime.h"
#include "sdk/core/MountPoint.h"
#include "sdk/remoteconfig/ConfigType.h"

namespace Kestrix::RemoteConfig {

// The config types stored on this device, each with the time of its download. Those from the resolver replace the ones
// included in the build.
class DynamicRemoteConfigStorage : public Engine::Object {
 public:
  DynamicRemoteConfigStorage();
  std::shared_ptr<const ConfigProperties> GetConfigType(const std::string& configType) const;  // null if unknown
  bool IsExpired(const std::string& configType, int32_t cacheMinutes) const;
  void StoreConfigTypes(const Engine::OrderedMap<std::string, ConfigProperties>& configTypes);
  void ExpireAll();  // after a change of players; they remain in use until there are new ones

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
