#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "sdk/core/RemoteSettings.h"

namespace Kestrix::RemoteConfig {

// The settings of all modules that are set by the publisher's static configuration.
struct RemoteConfigProcessors : Engine::Object {
  static void AddRemoteConfigProcessor(RemoteSettings& processor);
  static std::vector<Engine::Ref<RemoteSettings>> GetAll();
  static void UnRegisterAll();

 private:
  std::vector<Engine::Ref<RemoteSettings>> _processors;
};

// Notifies when all modules have their settings, from a new configuration or from the stored values.
struct RemoteConfigProvider : Engine::Object {
  Engine::Event<> OnRemoteConfigLoaded;
};

}  // namespace Kestrix::RemoteConfig
