#include "source/Game/Scenes/GamePerformanceManager.h"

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

GamePerformanceManager::EventHandle GamePerformanceManager::StartRecordingLoadingEvent(const std::string& name) {
  const auto state = Engine::EnumValue<LoadingState>(name);
  if (!state) {
    QuibDebug::LogError("Could not find loading event " + name + " in annotation loading events.");
    return {};
  }
  return _tuner.Call<uint64_t>("startRecordingLoadingTime", Metadata(), *state);
}

void GamePerformanceManager::StopRecordingLoadingEvent(EventHandle handle) {
  if (handle) _tuner.Call("stopRecordingLoadingTime", *handle);
}

GamePerformanceManager::EventHandle GamePerformanceManager::StartRecordingGameStateLoadingEvent(GameState state) {
  return StartRecordingLoadingEvent("Gamestate" + Engine::EnumName(state));
}

static std::string PascalCase(std::string_view name) {
  std::string result;
  bool isStart = true;
  for (const char c : name) {
    const bool isBetween = c == '_' || c == ' ';
    if (!isBetween) result += isStart && c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c;
    isStart = isBetween;
  }
  return result;
}

GamePerformanceManager::EventHandle GamePerformanceManager::StartRecordingSceneUILoadingEvent(
    const std::string& sceneName) {
  std::string& eventName = _sceneNameToPascalCase[sceneName];
  if (eventName.empty()) eventName = PascalCase(sceneName);
  return StartRecordingLoadingEvent(eventName);
}

}  // namespace Quib
