#pragma once

#include <unordered_map>
#include <unordered_set>

#include "engine/core/Log.h"
#include "framework/Locator/Singleton.h"
#include "sdk/analytics/AnalyticsEventApi.h"
#include "source/Game/Account/ExternalProfileInfo.h"
#include "source/Game/Analytics/AnalyticsEvents.h"

namespace Quib {

struct BaseServiceError;
struct ErrorNotificationMessage;
enum class EStoreIdentifier : int32_t;

// Sends the game's events to the publisher's analytics, and to Firebase if the device has it.
class AnalyticsManager : public Engine::Object, public Morvent::Singleton<AnalyticsManager> {
 public:
  using Parameters = Kestrix::Analytics::Parameters;

  // Called before anything else when the game starts, also after a reset. The start then waits until Firebase has
  // reported whether it can be used, or has taken too long.
  static void Initialize();
  static bool FirebaseInitialized();

  void SendAnalyticsEvent(const std::string& name, Parameters extras, bool isHighPriority = false);
  void SendAnalyticsEvent(const std::string& name, Parameters extras, EAnalyticsTarget target, bool isHighPriority);
  void SendFirebaseEvent(const std::string& name, const Parameters& parameters = {});
  static Parameters ConvertExtrasToFirebaseParameters(const Parameters& extras);

  // ---- The application
  void TrackSysAppOpen();  // the game was started, or comes back from the background
  void TrackAppOpen();     // the player is known; once for each start
  void TrackSessionStart();
  void TrackStartupComplete();
  void TrackClientReset(const std::string& reason, bool isError);
  void TrackClientCrash(EClientCrashErrorType type, const BaseServiceError* error);
  void TrackClientCrash(EClientCrashErrorType type, const ErrorNotificationMessage& error);
  void TrackClientMemoryUsage(bool isEnteringBattle);
  void TrackBenchmarkComplete(int32_t buildNumber);
  void TrackDiscloseDownloadSizeOpen(float kilobytes);
  void TrackDiscloseDownloadSizeClose(float kilobytes, bool neverShowAgain);

  // ---- Stores
  static std::string ToStoreAction(EStoreIdentifier store);  // "" for one without a name
  void TrackStoreEvent(const StoreEvent& event);
  void TrackStoreProductDisplayEvent(const StoreProductImpression& product);
  void TrackSysPaymentError(const FailedStorePayment& payment);
  void TrackStorePurchase(const std::string& storeType, const StorePayment& payment);
  void TrackInfoButtonEvent(const std::string& name, const std::string& category, bool isActionCompleted,
                            const std::string& allianceId = "");

  // ---- Battles
  void TrackPveEvent(VadovAnalyticsEvent event, const std::optional<BattleStage>& stage, bool isVictory,
                     bool isTutorialBattle);
  void TrackPvpEvent(VadovAnalyticsEvent event, bool isRevenge, bool isVictory, bool isTutorialBattle);
  void TrackBattleCharacterStats(const std::string& battleId, const std::string& gameMode, bool isTutorialBattle,
                                 const Parameters& teamSelection, const Parameters& battleActions);
  void TrackVadovZeroDamage(const std::string& perpetrator, const std::string& target, const std::string& outcome);
  void TrackInvalidBattleLog(const std::string& seed, const std::string& battleLog);
  void TrackMatchmakingBattleEnd(bool isWon);
  void TrackCampaignBattleEnd(const std::string& actId, bool isWon);
  void TrackArenaBattleEnd(const std::string& tournamentId, bool isWon);
  void TrackAllianceWarBattleEnd(const std::string& eventId, bool isWon);

  // ---- The player and others
  void TrackLevelUp(int32_t level);
  void TrackAllianceJoined(const std::string& allianceId, const std::string& allianceName, const std::string& userId);
  void TrackAllianceLeft(const std::string& allianceId, const std::string& allianceName, const std::string& userId,
                         const std::string& reason);  // "Kicked", "Left"
  void TrackTeamAction(const TeamEvent& event);
  void TrackConnect(const std::optional<ExternalProfileInfo>& profile);
  void TrackConnect(const Kestrix::Analytics::Connection& connection, const Parameters& parameters = {});
  void TrackClientSocialError(const std::string& message, const std::string& socialAction,
                              const std::string& socialPlayerId);
  void TrackGoogleTokenError(const std::string& message, const std::string& socialPlayerId, int32_t retries);

  // ---- Tutorial
  void TrackCompleteTutorialEvent(const TutorialEvent& event);

  // ---- How long the server takes, in seconds
  void TrackApiRequest(const std::string& relativePath, float seconds, uint64_t downloadedBytes);
  void TrackAuthenticationRegister(double seconds, const std::string& callId);
  void TrackAuthenticationInternalLogin(double seconds, const std::string& callId);
  void TrackLocalizationConfig(double seconds, const std::string& callId);
  void TrackListModelsRequest(double seconds, const std::string& callId);
  void TrackListPlayerModelsRequest(double seconds, const std::string& callId);
  void TrackStartTutorialStepRequest(double seconds, const std::string& callId, const std::string& tutorialVersion);
  void TrackCompleteTutorialStepRequest(double seconds, const std::string& callId);
  void TrackGetPlayerRequest(double seconds, const std::string& callId);
  void TrackGetServerTimeRequest(double seconds, const std::string& callId);

  // ---- How long the services take to start. Some report it themselves; the event contains all.
  void SetupClientServicesInitialization();
  void SetClientServiceInitialization(const std::string& key, bool isSuccess, int64_t duration, int64_t timestamp);
  void TrackClientServicesInitializationParallel(bool isSuccess);
  void AddGachaServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("gacha_service", isSuccess, duration, timestamp);
  }
  void AddOnlineMissionServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("online_mission", isSuccess, duration, timestamp);
  }
  void AddRevengeServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("revenge_service", isSuccess, duration, timestamp);
  }
  void AddMatchmakingServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("matchmaking_service", isSuccess, duration, timestamp);
  }
  void AddStoreServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("store_service", isSuccess, duration, timestamp);
  }
  void AddGoalInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("goal", isSuccess, duration, timestamp);
  }
  void AddPeriodicRewardInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("periodic_reward", isSuccess, duration, timestamp);
  }
  void AddCrateDeliveryServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("crate_delivery_service", isSuccess, duration, timestamp);
  }
  void AddBattleLogInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("battle_log", isSuccess, duration, timestamp);
  }
  void AddAllianceServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("alliance_service", isSuccess, duration, timestamp);
  }
  void AddChatMessageStorageServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("chat_message_storage_service", isSuccess, duration, timestamp);
  }
  void AddChatServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("chat_service", isSuccess, duration, timestamp);
  }
  void AddLiveOpsServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("live_ops_service", isSuccess, duration, timestamp);
  }
  void AddTutorialServiceInitialization(bool isSuccess, int64_t duration, int64_t timestamp) {
    SetClientServiceInitialization("tutorial_service", isSuccess, duration, timestamp);
  }

  // ---- How long the player waits for a screen: one of SnappinessAction. An end without a start is ignored.
  void StartSnappinessMeasure(const std::string& name);
  void EndSnappinessMeasure(const std::string& name);
  void TrackSnappinessMeasure(const std::string& name, int64_t milliseconds);
  void ResetSnappinessMeasures();  // after a pause, which would count as waiting

  // ---- Screens
  static void TrackUI(const Kestrix::Analytics::UIEvent& event);
  static std::string GetScreenContentItem(const std::string& type, const std::string& value);
  static void TrackAllianceCheckInHub(const std::string& previousScreen, const std::vector<AllianceCheckIn>& events);
  static void TrackAllianceCheckInPopup(const std::string& previousScreen, const AllianceCheckIn& event);
  static void TrackLookingForAllianceFlagClick(bool isLookingForAlliance);
  static void TrackAllianceActiveSearch(const std::string& currentScreenId);
  static void TrackRecommendedAlliancesScroll(const std::string& screenContent);
  static void TrackOtherPlayerProfileOpen(const std::string& screenContent);
  static void TrackAllianceRecruitment();
  static void TrackZaphAllianceTrendingToonsPopup(const std::string& previousScreen,
                                                  const std::vector<std::string>& characterIds);
  static void TrackIdleMissionOnEnter(const std::string& previousScreen, const std::string& collectionPower,
                                      const std::string& vaultValue);
  void TrackInterstitialOffer(const OfferInteraction& interaction);
  void TrackBattlePassOffers(const OfferInteraction& interaction);
  void TrackHomeIconOffers(const std::string& interactionType, const std::string& interactionName,
                           const std::string& entityId, const std::string& entityName);
  void TrackRosterFilterInteraction(const std::string& filters, const std::string& uiState);
  void TrackRosterSortInteraction(const std::string& sortCriteria, const std::string& uiState);
  void TrackGadgetPopupInspectInBattleInteraction(const std::string& characterId);

 private:
  friend Morvent::Singleton<AnalyticsManager>;
  AnalyticsManager();
  void HandleFirebaseStatus(Engine::Any status);
  void HandleResume();
  void ErrorHandler(const ErrorNotificationMessage& message);
  void HandleLog(const Engine::LogLine& line);
  void OnAfterViewStateChange(const std::string& oldState, const std::string& newState, int32_t layer,
                              const Engine::Any& context);

  struct Balances {  // all 0 before the player's inventory is there
    int32_t Level = 0, Gems = 0, Gold = 0, Tickets = 0, GoldenTickets = 0;
  };
  static Balances ReadBalances();

  struct ClientServiceInitializationEntry {
    bool Success = false;
    int64_t Duration = 0, Timestamp = 0;
  };

  double _firebaseCheckStart = 0;
  bool _isFirebaseChecked = false, _safeToUseFirebase = false;
  bool _alreadyStartupCompleted = false;
  std::unordered_set<std::string> _trackedErrors;
  std::unordered_map<std::string, size_t> _trackedKindsOfErrors;  // by their text without its digits
  Engine::OrderedMap<std::string, ClientServiceInitializationEntry> _clientServiceInitializationEntries;
  std::unordered_map<std::string, double> _snappinessStarts;
};

}  // namespace Quib
