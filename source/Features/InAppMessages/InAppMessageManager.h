#pragma once

#include "engine/core/Any.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

struct SceneFinishedLoadMessage;

// Each time the player comes home and nothing else is open, he may get a message of the publisher's. And what has waited
// for him in the queue goes on once home is there.
class InAppMessageManager : public Engine::Object, public Morvent::Singleton<InAppMessageManager> {
 public:
  void Setup();  // from the next change of scenes on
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
  bool _isArriving = false;  // the change of states that brings him home is told twice
};

}  // namespace Quib
