#pragma once

#include "engine/core/Any.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

struct SceneFinishedLoadMessage;

// Each time the player comes home and nothing else is open, the publisher may show a message. What waits in the queue
// goes on once home has loaded.
class InAppMessageManager : public Engine::Object, public Morvent::Singleton<InAppMessageManager> {
 public:
  void Setup();  // takes effect with the next change of scenes
  void Reset();

 private:
  friend Morvent::Singleton<InAppMessageManager>;
  InAppMessageManager() = default;
  void Initialize();
  void OnSceneFinishedLoadMessage(const SceneFinishedLoadMessage& message);
  void OnBeforeStateChangeCallback(const std::string& oldState, const std::string& newState, int32_t layer,
                                   const Engine::Any& context);
  void OnAfterStateChangeCallback(const std::string& oldState, const std::string& newState, int32_t layer,
                                  const Engine::Any& context);
  void CheckArrival();
  void ArriveAtHome();

  bool _isInitialized = false;
  bool _isArriving = false;  // one arrival at home raises two events, but may bring only one message
};

}  // namespace Quib
