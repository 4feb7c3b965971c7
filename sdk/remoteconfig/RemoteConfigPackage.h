#pragma once

#include "engine/core/Callback.h"

namespace Kestrix::RemoteConfig {

class ConfigType;

// Named sets of properties that the publisher defines for this app, player and device.
struct IDynamicRemoteConfigApi {
  virtual ~IDynamicRemoteConfigApi() = default;
  virtual void RegisterConfigType(const std::string& configType, int32_t cacheMinutes) = 0;
  virtual void Fetch() = 0;  // downloads those that have expired
  virtual Engine::Event<>& OnFetchCompleted() = 0;
  virtual bool ExistsConfigType(const std::string& configType) const = 0;
  virtual ConfigType GetConfigType(const std::string& configType) const = 0;  // has no properties if unknown
};

struct RemoteConfigPackage {
  static inline Engine::Ref<IDynamicRemoteConfigApi> DynamicRemoteConfigApi;  // none until the package has started
  static void Init();
  static void AfterInit();
};

}  // namespace Kestrix::RemoteConfig
