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

// Notifies when a configuration has been read, or when there is no newer one.
struct RemoteConfigProvider : Engine::Object {
  Engine::Event<> OnRemoteConfigLoaded;
};

}  // namespace Kestrix::RemoteConfig
