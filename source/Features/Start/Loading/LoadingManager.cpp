#include "source/Features/Start/Loading/LoadingManager.h"

#include <cmath>

#include "engine/device/Device.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/Singleton.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Start/ConnectionFailureManager.h"
#include "source/Features/Start/LoadingErrorViewModelContext.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

// ---- Beginnings that have failed

namespace {
// Kept while the game begins anew, which it may do as fast as the player taps. A server that is down is asked more and
// more seldom.
class FailedStarts : public Morvent::Singleton<FailedStarts> {
 public:
  void Add() {
    _pause.IncrementWaitingTime();
    _lastAt = Engine::Time::Real();
  }
  void Forget() { _pause.Reset(); }
  int32_t SecondsToWait() const {
    if (_pause.AttemptCount() == 0) return 0;
    return int32_t(std::ceil(_lastAt + _pause.CurrentWaitingTime() - Engine::Time::Real()));
  }

 private:
  friend Singleton;
  FailedStarts() { _pause.SetMaximumWaitingTime(60); }

  FibonacciBackoff _pause;
  double _lastAt = 0;  // real seconds
};
}  // namespace

// ---- The loading

LoadingManager::LoadingManager(Engine::Owned<ILoadingStep> loadingStep) : _loadingStep(std::move(loadingStep)) {
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(Engine::Bind<&LoadingManager::HandleError>(this));
}

void LoadingManager::Start() {
  Engine::Time::SetScale(1);
  // A routine of EventProxy, because a reset of the game ends those at once.
  _loading = Morvent::EventProxy::StartCoroutine(Load());
}

Engine::Routine LoadingManager::Load() {
  for (int32_t left; (left = FailedStarts::Instance().SecondsToWait()) > 0;) {
    Morvent::MessageRouter::RaiseMessage(TryingToReconnectMessage{left});
    co_await Engine::RealSeconds(1);
  }
  co_await _loadingStep->Start();
  _hasFinished = true;
  FailedStarts::Instance().Forget();
  OnLoadingFinished.Raise();
}

void LoadingManager::Stop() {
  Morvent::MessageRouter::RemoveListener<ErrorNotificationMessage>(Engine::Bind<&LoadingManager::HandleError>(this));
  Engine::Routines::Stop(_loading);
}

void LoadingManager::HandleError(const ErrorNotificationMessage& message) {
  const auto state = The<QuibStateManager>()->CurrentState();
  // Once the game runs, an error must not stop its downloads.
  if (_hasFinished && state != GameState::GameLoading) return;
  Stop();
  FailedStarts::Instance().Add();
  OnLoadingError.Raise();
  switch (message.Behaviour) {
    case EErrorBehaviour::ForceUpdate:  // these have screens of their own
    case EErrorBehaviour::MaintenanceMode:
    case EErrorBehaviour::StorageError:
    case EErrorBehaviour::PlayerOrDeviceBanned:
    case EErrorBehaviour::PlayerUnbanned:
    case EErrorBehaviour::ConnectionLost:
      return;
    case EErrorBehaviour::RetryBattleError:
      return Morvent::UIManager::Instance().ChangeState(
          UIStateConstants::LOADING_ERROR,
          LoadingErrorViewModelContext{.ErrorTitleLocKey = message.Title,
                                       .ErrorMessageLocKey = message.Message,
                                       .CloseOperation = ECloseOperation::ReturnToHome});
    default:
      return The<QuibSceneManager>()->StopDownloadsAndChangeUIState(UIStateConstants::LOADING_ERROR, message);
  }
}

}  // namespace Quib
