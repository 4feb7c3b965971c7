#pragma once

#include "engine/core/Any.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

struct SceneFinishedLoadMessage;

// Lets the publisher show a message each time that the player comes to the home screen and nothing else is open.
// Resumes the queue of popups once the home screen has loaded.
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
  bool _isArriving = false;  // coming home once raises two events, but may trigger only one message
};

}  // namespace Quib
