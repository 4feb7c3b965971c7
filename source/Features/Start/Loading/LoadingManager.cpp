#include "source/Features/Start/Loading/LoadingManager.h"

#include "engine/device/Device.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/BattleModes/RetryBattleFacade.h"
#include "source/Features/Start/ConnectionFailureManager.h"
#include "source/Features/Start/ContentSteps.h"
#include "source/Features/Start/LoadingErrorViewModelContext.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/FailedStarts.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- Loading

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
  FailedStarts::Instance().HandleLoaded();
  OnLoadingFinished.Raise();
}

void LoadingManager::Stop() {
  Morvent::MessageRouter::RemoveListener<ErrorNotificationMessage>(Engine::Bind<&LoadingManager::HandleError>(this));
  Engine::Routines::Stop(_loading);
}

// ---- Errors

// The login is always needed. So is the content, unless the start has continued with the existing one.
static bool CanContinueWithout(const ErrorNotificationMessage& failure) {
  if (failure.Service == EServiceErrorGroup::Content) {
    return failure.Behaviour == EErrorBehaviour::BundleError && UpdateStaticContent::HasContinuedWithoutUpdate();
  }
  return AccountSystem::Instance().State() == EAccountState::Connected &&
         FailedStarts::Instance().IsRestartUseless(FailedStarts::NameOf(failure));
}

// The home state may begin before the last step has ended. The popups for errors exist a frame later.
static bool IsLoading() { return The<QuibStateManager>()->IsLoadingState(); }
static bool HasGameBegun() { return !IsLoading() && The<QuibSceneManager>()->IsSceneLoaded(SceneConstants::SCENE_UI); }

static bool HasFailedService() {
  const auto services = The<ClientServices>();
  return IsLoading() && std::ranges::any_of(services->All(), [](const auto& service) {
           return service.second->Status == EStatus::Error;
         });
}

// Shows the error once the player is at home, unless a service can't start without what has failed.
Engine::Routine LoadingManager::ContinueWithout(ErrorNotificationMessage failure, Engine::Ref<LoadingManager> loading) {
  co_await Engine::Until(
      [] { return HasFailedService() || (HasGameBegun() && UIManagerUtils::IsAtUIState(UIStateConstants::HOME)); });
  if (!HasFailedService()) {
    const FailedStarts::RestartsUseless whileReporting;
    Morvent::MessageRouter::RaiseMessage(failure);
  } else if (loading && loading->IsRunning()) {
    loading->Fail(failure);
  }
}

void LoadingManager::HandleError(const ErrorNotificationMessage& message) {
  if (HasGameBegun()) return;  // the game's own popups show the error, and its downloads go on
  if (!IsLoading() || CanContinueWithout(message)) {
    Morvent::EventProxy::StartCoroutine(ContinueWithout(message, *this));
  } else {
    Fail(message);
  }
}

// Some texts are written for a running game, and say that the player can continue. They are replaced by the usual ones.
static ErrorNotificationMessage WithStartTexts(ErrorNotificationMessage message) {
  const auto& config = message.ErrorConfigData;
  if (config && config->CloseOperation == ECloseOperation::Nothing) message.Title = message.Message = "";
  return message;
}

void LoadingManager::Fail(const ErrorNotificationMessage& message) {
  Stop();
  // The response about an interrupted battle would still lead to the home screen.
  if (const auto interruptedBattle = The<RetryBattleFacade>()) interruptedBattle->Dispose();
  OnLoadingError.Raise();
  switch (message.Behaviour) {
    case EErrorBehaviour::ForceUpdate:  // these have screens of their own
    case EErrorBehaviour::MaintenanceMode:
    case EErrorBehaviour::StorageError:
    case EErrorBehaviour::PlayerOrDeviceBanned:
    case EErrorBehaviour::PlayerUnbanned:
    case EErrorBehaviour::ConnectionLost:
      return FailedStarts::Instance().Add("");
    case EErrorBehaviour::RetryBattleError:
      FailedStarts::Instance().Add("");
      return Morvent::UIManager::Instance().ChangeState(
          UIStateConstants::LOADING_ERROR,
          LoadingErrorViewModelContext{.ErrorTitleLocKey = message.Title,
                                       .ErrorMessageLocKey = message.Message,
                                       .CloseOperation = ECloseOperation::ReturnToHome});
    default:
      FailedStarts::Instance().Add(FailedStarts::NameOf(message));
      return The<QuibSceneManager>()->StopDownloadsAndChangeUIState(UIStateConstants::LOADING_ERROR,
                                                                    WithStartTexts(message));
  }
}

}  // namespace Quib
