#include "source/Game/Scenes/GamePerformanceManager.h"

#include <string_view>
#include <unordered_map>

#include "engine/core/Log.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

DESCRIBE(GamePerformanceManager, Engine::Component, OnTelemetryUploaded);

static Engine::Ref<GamePerformanceManager> _instance;

Engine::Ref<GamePerformanceManager> GamePerformanceManager::Instance() { return _instance; }

void GamePerformanceManager::HandleCreation() {
  if (_instance) {
    Engine::Destroy(*this);
    return;
  }
  _instance = this;
  _tuner = Engine::JavaObject::New("PerformanceTuner");
  Engine::KeepAcrossScenes(Owner());
}

void GamePerformanceManager::HandleSceneStart() { StartRoutine(StartTuner()); }

Engine::Routine GamePerformanceManager::StartTuner() {
  co_await Engine::EndOfFrame();
  const auto code = _tuner.Call<std::string>("start");
  Engine::Log::Info("[APT] Android Performance Tuner started with code: " + code);
  Engine::Bridge::Listen("PerformanceTuner.IUploadListener", this);
}

void GamePerformanceManager::OnTelemetryUploaded(const std::string& requestName) {
  Engine::Log::Info("[APT] Telemetry uploaded with request name: " + requestName);
}

// ---- Records

static Engine::Any Metadata() {
  Engine::Any metadata;
  metadata.Set("state", 5);  // between levels
  for (const char* unknown :
       {"source", "compression_level", "network_connectivity", "network_transfer_speed_bps", "network_latency_ns"}) {
    metadata.Set(unknown, 0);
  }
  return metadata;
}

uint64_t GamePerformanceManager::StartRecordingLoadingGroup() {
  return _tuner.Call<uint64_t>("startLoadingGroup", Metadata());
}

void GamePerformanceManager::StopRecordingLoadingGroup(uint64_t handle) { _tuner.Call("stopLoadingGroup", handle); }

void GamePerformanceManager::StopRecordingLoadingEvent(EventHandle handle) {
  if (handle) _tuner.Call("stopRecordingLoadingTime", *handle);
}

GamePerformanceManager::EventHandle GamePerformanceManager::StartRecordingLoadingEvent(LoadingState state) {
  return _tuner.Call<uint64_t>("startRecordingLoadingTime", Metadata(), state);
}

GamePerformanceManager::EventHandle GamePerformanceManager::StartRecordingGameStateLoadingEvent(GameState state) {
  const std::string name = "Gamestate" + Engine::EnumName(state);
  if (const auto known = Engine::EnumValue<LoadingState>(name)) return StartRecordingLoadingEvent(*known);
  QuibDebug::LogError("Could not find loading event " + name + " in annotation loading events.");
  return {};
}

// The scenes whose screens have a name in the telemetry. Loading times of other scenes aren't recorded.
static const std::unordered_map<std::string_view, LoadingState>& Screens() {
  using enum LoadingState;
  static const std::unordered_map<std::string_view, LoadingState> screens = {
      {"alliance", SceneUiAlliance},
      {"alliances", SceneUiAlliance},
      {"arena", SceneUiArena},
      {"campaign", SceneUiCampaign},
      {"character_popups", SceneUiAdvancedCharacterInfo},
      {"character_stats", SceneUiCharacterStats},
      {"collection", SceneUiCollection},
      {"gacha", SceneUiGatcha},
      {"gadgets", SceneUiGadgets},
      {"goals", SceneUiGoals},
      {"idle_mission", SceneUiMissions},
      {"inbox", SceneUiInbox},
      {"leaderboards", SceneUiLeaderboards},
      {"login_calendar", SceneUiLoginCalendar},
      {"mission_rewards", SceneUiMissionsProto},
      {"profile", SceneUiPlayerProfile},
      {"rewards", SceneUiRewards},
      {"stat_boosts", SceneUiStatBoost},
      {"store", SceneUiShop},
      {"tower", SceneUiEnduranceTower},
      {"zaph", SceneUiZaph},
  };
  return screens;
}

GamePerformanceManager::EventHandle GamePerformanceManager::StartRecordingSceneUILoadingEvent(
    const std::string& sceneName) {
  const auto screen = Screens().find(sceneName);
  return screen == Screens().end() ? EventHandle() : StartRecordingLoadingEvent(screen->second);
}

}  // namespace Quib
