#pragma once

#include "engine/core/Routine.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix {

class CoreApi;

// In the first frame, requests the device's ids and tells the device and the game that the SDK is ready.
class CoreServiceBehaviour : public AbstractServiceBehaviour {
 public:
  explicit CoreServiceBehaviour(CoreApi& coreApi) : _coreApi(coreApi) {}
  int32_t Priority() const override { return 1; }
  void Start() override;
  void OnApplicationFocus(bool hasFocus) override;
  void OnApplicationPause(bool isPaused) override;

 private:
  Engine::Routine SetUpDeferred();
  CoreApi& _coreApi;
};

// Checks regularly whether the type of network has changed. Shorter interruptions aren't noticed.
class NetworkReachabilityServiceBehaviour : public AbstractServiceBehaviour {
 public:
  int32_t Priority() const override { return 10001; }
  void Start() override;

 private:
  Engine::Routine Watch();
};

}  // namespace Kestrix
