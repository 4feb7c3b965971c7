#pragma once

#include "engine/core/Routine.h"
#include "engine/net/WebRequest.h"
#include "sdk/core/ConfigAsset.h"
#include "sdk/core/Providers.h"
#include "sdk/core/ServiceBehaviours.h"
#include "sdk/remoteconfig/DynamicRemoteConfigStorage.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"

namespace Kestrix::RemoteConfig {

// The part of the resolver's address that this build sets.
struct DynamicRemoteConfig : ConfigAsset<DynamicRemoteConfig> {
  std::string DynamicRemoteConfigServerAffinity() const {
    return dynamicRemoteConfigServerAffinity.empty() ? "default" : dynamicRemoteConfigServerAffinity;
  }
  void Load(const std::string& appConfig, const Engine::Any& appConfigJson) override;

 private:
  std::string dynamicRemoteConfigServerAffinity;
  DESCRIBED(DynamicRemoteConfig)
};

// Downloads the config types that have expired: at the start, when the player returns to the game, and on request. When
// another player signs in, it downloads all of them.
class DynamicRemoteConfigService : public AbstractServiceBehaviour, public IDynamicRemoteConfigApi {
 public:
  DynamicRemoteConfigService();
  int32_t Priority() const override { return 9000; }
  void OnApplicationPause(bool isPaused) override {
    if (!isPaused) FetchConfigurations(false);
  }

  void RegisterConfigType(const std::string& configType, int32_t cacheMinutes) override {
    _registeredConfigs[configType] = cacheMinutes;
  }
  void Fetch() override { FetchConfigurations(true); }
  Engine::Event<>& OnFetchCompleted() override { return _onFetchCompleted; }
  bool ExistsConfigType(const std::string& configType) const override {
    return _storage.GetConfigType(configType) != nullptr;
  }
  ConfigType GetConfigType(const std::string& configType) const override {
    return ConfigType(configType, _storage.GetConfigType(configType));
  }

 private:
  void FetchConfigurations(bool notifyWithoutChanges);  // ignored while a download is running
  Engine::Routine RetrieveConfigurations(bool notifyWithoutChanges);
  std::vector<std::string> ExpiredConfigTypes() const;
  void HandleReply(const Engine::WebReply& reply);
  bool IsForAnotherUser() const;  // the last fetch was for another player
  void HandleUserId(const std::string& userId);

  Engine::OrderedMap<std::string, int32_t> _registeredConfigs;  // with their validity in minutes
  DynamicRemoteConfigStorage _storage;
  const ObservableValue<std::string>& _userId;
  std::string _lastUserId;
  bool _isFetching = false;
  Engine::Event<> _onFetchCompleted;
};

}  // namespace Kestrix::RemoteConfig
