#pragma once

#include "engine/core/Routine.h"
#include "sdk/core/ServiceBehaviours.h"
#include "sdk/remoteconfig/RemoteConfigProcessors.h"

namespace Kestrix::RemoteConfig {

struct CommonRemoteConfig : RemoteSettings {
  // For this many minutes after a download, the document is requested again only if a refresh is forced.
  RemoteValue<float> ConfigFreshness{this, 60, "general/config_freshness", "KX.Config.ConfigFreshness", {.Above = 0}};
};

// The publisher's static configuration: one document for all players of this app. Requests it at the start, unless the
// last download is recent, and passes it to the settings of all modules. Without a new one, these use their stored
// values.
class RemoteConfigServiceBehaviour : public AbstractServiceBehaviour {
 public:
  explicit RemoteConfigServiceBehaviour(const CommonRemoteConfig& config) : _config(config) {}
  int32_t Priority() const override { return 9000; }
  void Start() override { LoadRemoteConfiguration(false); }
  void LoadRemoteConfiguration(bool forceRefresh);
  void ClearAll();

 private:
  bool ShouldUseCachedConfig() const;
  Engine::Routine Download();
  void ProcessRemoteConfig(const Engine::Any& document);  // empty if there is no newer one

  const CommonRemoteConfig& _config;
  IBrisomiPlayerPrefs& _prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>();
};

}  // namespace Kestrix::RemoteConfig
