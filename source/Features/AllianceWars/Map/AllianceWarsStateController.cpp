#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"

#include "engine/core/Log.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Camera/WarMapCameraController.h"
#include "source/Features/AllianceWars/Map/WarMapLoader.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsStateController, Engine::Component);

using Morvent::UIManager;
using Preferences = PlayerPrefsPersistenceService;
using UI = UIStateConstants;
using enum EAllianceWarsPhase;
using enum EPersistentDataKey;
using enum EStateFlags;

AllianceWarsStateController::Event AllianceWarsStateController::AllianceWarsData() {
  return The<AllianceWarsFacade>()->GetCurrentEventData();
}
EAllianceWarsPhase AllianceWarsStateController::GetCurrentPhase() { return The<AllianceWarsFacade>()->GetWarPhase(); }

// ---- Start and end

void AllianceWarsStateController::HandleCreation() { _instance = this; }

void AllianceWarsStateController::HandleSceneStart() {
  _wars = The<AllianceWarsFacade>();
  _warMapLoader = Owner().FindBelow<WarMapLoader>();
  _cameraController = Owner().FindBelow<WarMapCameraController>();
  _wars->Evaluate(Engine::Bind<&AllianceWarsStateController::Begin>(this),
                  Engine::Bind<&AllianceWarsStateController::HandleFailure>(this), true);
}

// Removes the loading screen. Called first, so that it disappears even if something fails later.
static void FinishSceneLoad() {
  if (const auto scenes = Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>(true)) scenes->FinishSceneLoad();
}
static void GoHome() { The<QuibStateManager>()->RequestStateChange(GameState::Home); }

void AllianceWarsStateController::Begin(const Event&) {
  FinishSceneLoad();
  UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&AllianceWarsStateController::HandleScreen>(this));
  _wars->OnPhaseChangedEvent.Add(Engine::Bind<&AllianceWarsStateController::HandlePhase>(this));
  _wars->OnAllianceRequestError.Add(Engine::Bind<&AllianceWarsStateController::HandleRefusal>(this));
  _wars->OnRefreshConnection.Add(Engine::Bind<&AllianceWarsStateController::HandleConnectionLost>(this));
  LoadCurrentPhase();
  if (!_cameraController) return;
  // After a battle the camera moves near the battle's zone, where the ship keeps its size.
  if (_cameraController->ZoomLevel() == EZoomLevel::Far) EnlargeShip();
  _cameraController->OnStartZoomOutAnimation.Add(Engine::Bind<&AllianceWarsStateController::EnlargeShip>(this));
}

void AllianceWarsStateController::HandleFailure(const Client::ErrorResponse* error) {
  Engine::Log::Error("The war couldn't be loaded. " + DebugLogHelper::FormatErrorResponse(error));
  FinishSceneLoad();
  UIManagerUtils::MessageBox({.Title = "alliance_wars_evaluate_error",
                              .Message = "alliance_wars_error_on_evaluate_getstates",
                              .OnOkButtonClick = &GoHome,
                              .OnCloseButtonClick = &GoHome,
                              .HasCloseButton = true});
}

void AllianceWarsStateController::HandleScreen(const std::string&, const std::string& next, int32_t layer,
                                               const Engine::Any&) {
  const bool isLeaving = layer == UILayerConstants::LAYER_ZERO && next == UI::HOME;
  if (isLeaving && The<QuibStateManager>()->CurrentState() == GameState::AllianceWars) GoHome();
}

// ---- What the player has seen

// Resets what the player has seen if it belongs to another war.
static void RememberWar(const AllianceWarsEventData& event) {
  if (Preferences::GetInt(AllianceWarsEventHash) == event.GetEventHash()) return;
  Preferences::SetInt(AllianceWarsEventHash, event.GetEventHash());
  Preferences::SetInt(AllianceWarsEventFlags, 0);
  Preferences::Save();
}
static EStateFlags Flags() { return EStateFlags(Preferences::GetInt(AllianceWarsEventFlags)); }

bool AllianceWarsStateController::IsFlagActive(EStateFlags flag) { return int32_t(Flags() & flag) != 0; }
void AllianceWarsStateController::SetFlagActive(EStateFlags flag) {
  Preferences::SetInt(AllianceWarsEventFlags, int32_t(Flags() | flag));
  Preferences::Save();
}

// ---- The screen of a phase

static const char* ResultOrNext(EStateFlags shown, const char* screen) {
  if (AllianceWarsStateController::IsFlagActive(shown)) return screen;
  AllianceWarsStateController::SetFlagActive(shown);
  return UI::ALLIANCE_WARS_INVASION_RESULT;
}

static const char* ChooseScreen() {
  if (!The<AllianceWarsFacade>()->GetWarGroupStateInfo()) return UI::ALLIANCE_WARS_ENLIST;
  switch (AllianceWarsStateController::GetCurrentPhase()) {
    case Preparation:
      return AllianceWarsStateController::IsFlagActive(SkipMatchup) ? UI::ALLIANCE_WARS_PREPARATION
                                                                    : UI::ALLIANCE_WARS_MATCHUP;
    case PreInvasion:
      return UI::ALLIANCE_WARS_MATCHUP;
    case Invasion1:
      return UI::ALLIANCE_WARS_INVASION;
    case Invasion2:
      return ResultOrNext(SkipInvasionResult1, UI::ALLIANCE_WARS_INVASION);
    case Invasion3:
      return ResultOrNext(SkipInvasionResult2, UI::ALLIANCE_WARS_INVASION);
    case Celebration:
      return ResultOrNext(SkipInvasionResult3, UI::ALLIANCE_WARS_CELEBRATION);
    default:
      return UI::ALLIANCE_WARS_ENLIST;
  }
}

void AllianceWarsStateController::ShowCurrentPhase() {
  const char* screen = ChooseScreen();
  if (UIManagerUtils::IsAtUIState(screen)) return;
  The<BackButtonFacade>()->ClearStack();
  UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
  if (UIManagerUtils::IsAtUIState(TeamsStates::CONFIRMATION_POPUP)) {  // error messages on the same layer stay
    UIManager::Instance().DisableLayer(UILayerConstants::LAYER_SEVEN);
  }
  UIManager::Instance().ChangeState(screen);
}

// ---- The map of a phase

void AllianceWarsStateController::LoadCurrentPhase() {
  const Event event = AllianceWarsData();
  RememberWar(*event);
  const bool isFought = _wars->GetWarGroupStateInfo() != nullptr;
  if (event->IsEnlistmentPhase()) {
    if (_warMapLoader) _warMapLoader->CreateShipEnlistObject();
  } else if (isFought && (event->Phase == Preparation || event->Phase == PreInvasion)) {
    BuildMap();
    SetupPlayerNodes();
  } else if (isFought && event->IsInvasionPhase()) {
    BuildMap();
    SetupOpponentNodes();
  }
  ShowCurrentPhase();
  const auto lastZone = std::exchange(_wars->LastBattleWarZone, std::nullopt);
  if (!_cameraController) return;
  _cameraController->SetZoomLevelFar();
  if (lastZone && event->IsInvasionPhase()) _cameraController->SetZoomLevelNearImmediately(*lastZone);
}

void AllianceWarsStateController::BuildMap() {
  if (!_warMapLoader || _warMapLoader->IsLoaded()) return;
  _warMapLoader->DestroyShipEnlistObject();
  _warMapLoader->LoadWarMap(*_wars->GetWarMapConfig());
}

// Without an opponent the id is empty, which shows the player's own map.
void AllianceWarsStateController::SetupOpponentNodes() { Show(AllianceWarsData()->GetCurrentOpponentId()); }

void AllianceWarsStateController::Show(const std::string& allianceId) {
  _isWarMapPlayerView = allianceId.empty();
  if (_warMapLoader) {
    _warMapLoader->SetupNodes(allianceId);
    _warMapLoader->SetAllianceFlagAndColors(_wars->GetWarGroupStateInfo()->GetAllianceFlag(allianceId));
    _warMapLoader->UpdateNodeShipScale();
  }
  OnWarZoneViewChanged.Raise();
}

void AllianceWarsStateController::SetNodesEnabled(bool value) {
  if (_warMapLoader) _warMapLoader->SetNodesEnabled(value);
}
void AllianceWarsStateController::SetActiveIslandElements(bool enable) {
  if (_warMapLoader) _warMapLoader->SetActiveIslandElements(enable);
}
void AllianceWarsStateController::EnlargeShip() {
  if (_warMapLoader) _warMapLoader->DoShipZoomOut();
}

// ---- Changes while the scene shows

void AllianceWarsStateController::HandlePhase(const Event& event, EAllianceWarsPhase) {
  if (event->IsEnlisted) {
    LoadCurrentPhase();
  } else if (_cameraController) {
    _cameraController->SetZoomLevelFar();
  }
}

// If there is no war for the player any more, the open screen of the war has nothing to show.
void AllianceWarsStateController::HandleRefusal(const Client::ErrorResponse*) {
  if (!AllianceWarsData()) ShowCurrentPhase();
}

// Messages may have been lost with the connection. Blocks taps until the war has been reloaded, or that has failed.
void AllianceWarsStateController::HandleConnectionLost() {
  UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_LOADING_ZIPPLET);
  const SharedGuard overlay = std::make_shared<Engine::Finally>(
      [] { UIManager::Instance().DisableLayer(UILayerConstants::ALLIANCE_WARS_LOADING_ZIPPLET_LAYER); });
  _wars->Evaluate([overlay](const Event&) {}, [overlay](const Client::ErrorResponse*) {}, true);
}

}  // namespace Quib
