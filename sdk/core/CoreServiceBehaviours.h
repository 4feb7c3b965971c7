#pragma once

#include "engine/core/Routine.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix {

class CoreApi;

// With the first frame: asks for the device's ids, and tells the device and the game that the SDK is there.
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

// Looks every ten seconds whether the network is another one. What is back within that time was never gone.
class NetworkReachabilityServiceBehaviour : public AbstractServiceBehaviour {
 public:
  int32_t Priority() const override { return 10001; }
  void Start() override;

 private:
  Engine::Routine Watch();
};

}  // namespace Kestrix
