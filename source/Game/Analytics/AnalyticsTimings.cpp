// How fast the game is for its player.

#include "engine/core/Time.h"
#include "source/Game/Analytics/AnalyticsManager.h"

namespace Quib {

// ---- The server

void AnalyticsManager::TrackApiRequest(const std::string& relativePath, float seconds, uint64_t downloadedBytes) {
  SendAnalyticsEvent("network_api_request", {{"path", relativePath}, {"time", seconds}, {"size", downloadedBytes}});
}

static AnalyticsManager::Parameters ServerCall(double seconds, const char* description, const std::string& callId) {
  return {{"duration", int32_t(seconds * 1000)}, {"server_call_description", description}, {"server_call_id", callId}};
}

void AnalyticsManager::TrackAuthenticationRegister(double seconds, const std::string& callId) {
  SendAnalyticsEvent("server_call_series", ServerCall(seconds, "player_v1_getPlayer", callId));
}
void AnalyticsManager::TrackAuthenticationInternalLogin(double seconds, const std::string& callId) {
  SendAnalyticsEvent("server_call_series", ServerCall(seconds, "authentication_v1_login_internal", callId));
}
void AnalyticsManager::TrackLocalizationConfig(double seconds, const std::string& callId) {
  SendAnalyticsEvent("server_call_series", ServerCall(seconds, "unauthenticated_localization_info", callId));
}
void AnalyticsManager::TrackListModelsRequest(double seconds, const std::string& callId) {
  SendAnalyticsEvent("server_call_series", ServerCall(seconds, "model_listModels", callId));
}
void AnalyticsManager::TrackListPlayerModelsRequest(double seconds, const std::string& callId) {
  SendAnalyticsEvent("server_call_series", ServerCall(seconds, "playermodel_listPlayerModels", callId));
}
void AnalyticsManager::TrackStartTutorialStepRequest(double seconds, const std::string& callId,
                                                     const std::string& tutorialVersion) {
  Parameters extras = ServerCall(seconds, "tutorial_startStep", callId);
  extras["ftue_version"] = tutorialVersion;
  SendAnalyticsEvent("server_call_series", extras);
}
void AnalyticsManager::TrackCompleteTutorialStepRequest(double seconds, const std::string& callId) {
  SendAnalyticsEvent("server_call_series", ServerCall(seconds, "tutorial_completeStep", callId));
}
void AnalyticsManager::TrackGetPlayerRequest(double seconds, const std::string& callId) {
  SendAnalyticsEvent("server_call_series", ServerCall(seconds, "player_v1_getPlayer", callId));
}
void AnalyticsManager::TrackGetServerTimeRequest(double seconds, const std::string& callId) {
  SendAnalyticsEvent("server_call_series", ServerCall(seconds, "servertime_getServerTime", callId));
}

// ---- The services' start

// Called before the services start: what they have reported at an earlier start no longer counts.
void AnalyticsManager::SetupClientServicesInitialization() {
  for (const char* key :
       {"gacha_service", "online_mission", "revenge_service", "matchmaking_service", "store_service",
        "resource_search_local", "goal", "periodic_reward", "crate_delivery_service", "battle_log", "alliance_service",
        "chat_message_storage_service", "chat_service", "live_ops_service", "tutorial_service"}) {
    SetClientServiceInitialization(key, false, 0, 0);
  }
}

void AnalyticsManager::SetClientServiceInitialization(const std::string& key, bool isSuccess, int64_t duration,
                                                      int64_t timestamp) {
  _clientServiceInitializationEntries[key] = {isSuccess, duration, timestamp};
}

void AnalyticsManager::TrackClientServicesInitializationParallel(bool isSuccess) {
  Parameters extras = {{"success", isSuccess}};
  for (const auto& [key, entry] : _clientServiceInitializationEntries) {
    extras[key + "_success"] = entry.Success;
    extras[key + "_duration"] = entry.Duration;
    extras[key + "_timestamp"] = entry.Timestamp;
  }
  SendAnalyticsEvent("client_services_initialization_parallel", extras);
}

// ---- Screens

void AnalyticsManager::StartSnappinessMeasure(const std::string& name) {
  _snappinessStarts[name] = Engine::Time::Real();
}

void AnalyticsManager::EndSnappinessMeasure(const std::string& name) {
  auto start = _snappinessStarts.extract(name);
  if (start) TrackSnappinessMeasure(name, int64_t((Engine::Time::Real() - start.mapped()) * 1000));
}

void AnalyticsManager::TrackSnappinessMeasure(const std::string& name, int64_t milliseconds) {
  SendAnalyticsEvent("snappiness_measure", {{"action_name", name}, {"action_time", milliseconds}});
}

void AnalyticsManager::ResetSnappinessMeasures() { _snappinessStarts.clear(); }

}  // namespace Quib
