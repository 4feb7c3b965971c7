#include "source/Features/InAppMessages/InAppMessageManager.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;

static const QuibSceneManager::ResetStep _reset(11, [] { InAppMessageManager::Instance().Reset(); });

void InAppMessageManager::Setup() {
  const MessageRouter::Listener<SceneFinishedLoadMessage> listener =
      Engine::Bind<&InAppMessageManager::OnSceneFinishedLoadMessage>(this);
  MessageRouter::RemoveListener<SceneFinishedLoadMessage>(listener);
  MessageRouter::AddListener<SceneFinishedLoadMessage>(listener);
}

void InAppMessageManager::Initialize() {
  if (std::exchange(_isInitialized, true)) return;
  UIManager::Instance().OnBeforeViewStateChange.Add(
      Engine::Bind<&InAppMessageManager::OnBeforeStateChangeCallback>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(
      Engine::Bind<&InAppMessageManager::OnAfterStateChangeCallback>(this));
}

void InAppMessageManager::Reset() {
  _isInitialized = _isArriving = false;
  UIManager::Instance().OnBeforeViewStateChange.Remove(
      Engine::Bind<&InAppMessageManager::OnBeforeStateChangeCallback>(this));
  UIManager::Instance().OnAfterViewStateChange.Remove(
      Engine::Bind<&InAppMessageManager::OnAfterStateChangeCallback>(this));
}

// ---- Coming to the home screen

void InAppMessageManager::OnSceneFinishedLoadMessage(const SceneFinishedLoadMessage& message) {
  if (message.NewState == GameState::Pranking) _isArriving = false;
  if (message.NewState != GameState::Home) return;
  Initialize();
  CheckArrival();
  The<QueueService>()->Resume();
}

void InAppMessageManager::OnBeforeStateChangeCallback(const std::string&, const std::string& newState, int32_t layer,
                                                      const Engine::Any&) {
  if (layer == UILayerConstants::LAYER_ZERO && newState == UIStateConstants::HOME) ArriveAtHome();
}
void InAppMessageManager::OnAfterStateChangeCallback(const std::string&, const std::string&, int32_t layer,
                                                     const Engine::Any&) {
  if (layer == UILayerConstants::LAYER_ZERO) CheckArrival();
}
void InAppMessageManager::CheckArrival() {
  if (UIManagerUtils::IsAtHomeScreenUIStateOnly()) ArriveAtHome();
  _isArriving = false;
}

void InAppMessageManager::ArriveAtHome() {
  if (std::exchange(_isArriving, true)) return;
  Morvent::EventProxy::InvokeNextFrame([] {
    using Interstitial = InAppMessageInterstitial;
    if (!UIManagerUtils::IsAtHomeScreenUIStateOnly()) return;  // something else has opened meanwhile
    Interstitial::Trigger(Interstitial::InAppMessagePlacement::HomeScreen);
  });
}

}  // namespace Quib
