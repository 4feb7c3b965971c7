#pragma once

#include <optional>
#include <string>

#include "engine/device/Bridge.h"
#include "engine/scene/Component.h"

namespace Quib {

enum class GameState : int32_t;

// The names that the platform's telemetry has for the loads that it can record.
ENUM(LoadingState, Invalid = 0, GamestateInitialization = 1, GamestateGameLoading = 2, GamestateAuthenticating = 3,
     GamestateGacha = 4, GamestatePranking = 5, GamestateIntro = 6, GamestateAllianceWars = 7, GamestateGiftGrab = 8,
     GamestateHome = 9, SceneUiZaph = 10, SceneUiAdvancedCharacterInfo = 11, SceneUiAlliance = 12, SceneUiArena = 13,
     SceneUiCampaign = 14, SceneUiCharacterStats = 15, SceneUiCollection = 16, SceneUiEnduranceTower = 17,
     SceneUiGatcha = 18, SceneUiGadgets = 19, SceneUiGoals = 20, SceneUiInbox = 21, SceneUiLeaderboards = 22,
     SceneUiLoginCalendar = 23, SceneUiMissions = 24, SceneUiMissionsProto = 25, SceneUiPlayerProfile = 26,
     SceneUiVadov = 27, SceneUiRewards = 28, SceneUiShop = 29, SceneUiStatBoost = 30);

// Reports to the platform how long the game loads, state by state and screen by screen. One for the whole game.
class GamePerformanceManager : public Engine::Component {
 public:
  using EventHandle = std::optional<uint64_t>;  // empty: nothing is recorded

  static Engine::Ref<GamePerformanceManager> Instance();  // null if no scene has created it

  // Events belong to the group that is open.
  uint64_t StartRecordingLoadingGroup();
  void StopRecordingLoadingGroup(uint64_t handle);
  EventHandle StartRecordingGameStateLoadingEvent(GameState state);
  EventHandle StartRecordingSceneUILoadingEvent(const std::string& sceneName);  // "store"
  void StopRecordingLoadingEvent(EventHandle handle);

  void HandleCreation() override;
  void HandleSceneStart() override;
  void OnTelemetryUploaded(const std::string& requestName);

 private:
  EventHandle StartRecordingLoadingEvent(LoadingState state);
  Engine::Routine StartTuner();

  Engine::JavaObject _tuner;
  DESCRIBED(GamePerformanceManager)
};

}  // namespace Quib
