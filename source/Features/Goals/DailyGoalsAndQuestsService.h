#pragma once

#include <set>
#include <unordered_map>

#include "source/Features/Goals/QuestResponseCache.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class DailyGoalOrQuestInfo;
class EventQuestServiceOnline;
class GIItemDropEntity;
class InventoryService;
enum class EGoalQuestType : int32_t;

// The player's daily goals and quests, and the claims of their rewards. The player gets a reward at once; the claim is
// sent a little later, together with others that follow.
class DailyGoalsAndQuestsService : public IClientSubService {
 public:
  using Quest = std::shared_ptr<DailyGoalOrQuestInfo>;
  using Quests = std::vector<Quest>;
  using Ids = std::vector<std::string>;

  DailyGoalsAndQuestsService(ClientServices& parent, Engine::Ref<EventQuestServiceOnline> eventQuestService,
                             Engine::Ref<InventoryService> inventoryService);
  void Initialize() override;

  Engine::Event<> OnQuestsSuccessfullyLoaded, OnClaimSuccess;
  Engine::Event<const Client::ErrorResponse&> OnQuestsFailToLoad;
  Engine::Event<const Ids&> OnClaimFailure;  // the quests whose claims have failed

  bool IsLoadingQuestsAsync = false, IsClaimingQuestAsync = false, IsFirstTimeLoadingQuests = false;
  bool KnowsQuests = false;                  // the server has sent them at least once
  Quest HeaderDailyGoal, MainHudQuestInfo;   // null: nothing to show
  Quests CachedDailyGoals, CachedQuests;     // in the order in which they are shown
  int64_t NextResetDailyGoalsTimestamp = 0;  // server time in milliseconds

  // ---- Loading
  // If the last load was too recent, or a claim is under way, the callbacks are called after the next load.
  void LoadQuestsIfNotLoadingYet(int32_t timeToWaitBetweenRequestsSeconds, Engine::Callback<void()> loaded,
                                 FailureListener failed);
  bool LoadQuestsAsync();
  void ClearCachedQuests();

  // ---- Reading
  Quest GetMainHudQuest() const;
  Quest ReloadQuest(const std::string& questId, EGoalQuestType questType) const;  // null: no such quest
  Quest GetNextQuest(const std::string& questId);  // the quest that replaces a claimed one; null: none follows

  // ---- Claiming
  void ClaimQuest(const Quest& quest, Engine::Callback<void(bool isClaimed)> shown);
  void ExecuteClaim();  // sends the waiting claims

 private:
  using ClaimReply = Client::TypedParsedServiceResponse<Client::TClaimQuestsRewardsResponse>;
  struct Claim {
    Quest Claimed;
    std::vector<std::shared_ptr<GIItemDropEntity>> Predicted;  // rewards that the player already sees in the inventory
  };
  struct Caller {
    Engine::Callback<void()> Loaded;
    FailureListener Failed;
  };

  int64_t ServerTime() const;
  void CallLoadQuestsAsync();
  Engine::Routine LoadSoon();
  void ApplyQuests(const Client::TGetQuestsResponse& response);
  void HandleFailedLoad(const Client::ErrorResponse& error);
  static void UpdateQuests(Quests& shown, const std::vector<Client::TQuest>& records, EGoalQuestType type);

  Engine::Routine ShowClaimed(Quest quest, Engine::Callback<void(bool)> shown);
  void PredictRewards(Claim& claim);
  Engine::Routine ScheduleClaim();
  bool EndsSoon() const;
  void ApplyClaims(const Ids& questIds, const ClaimReply& reply);
  void RollBack(const Ids& refused);
  void EndRequest();

  QuestResponseCache _responseCache;
  int64_t _timeStamp = 0;  // the server's time of the last response; 0: the next response contains everything
  std::optional<int64_t> _lastQuestLoad;  // in server time, too, since a phone's own clock may stand still or jump
  Engine::RoutineHandle _scheduledLoad;
  std::vector<Caller> _callers;

  std::unordered_map<std::string, Claim> _claims;  // the server hasn't responded to them yet
  Ids _questsWaitingForClaim, _questsFailedToClaim;
  // Their claims got no response, and the server hasn't sent the quests again since.
  std::set<std::string> _claimsWithoutResponse;
  bool _hasShownFailure = false;  // the player has already seen an error about it
  int32_t _claimRequestCounter = 0;
  double _nextExecuteClaimTime = 0;
  Engine::RoutineHandle _scheduledClaim;

  Engine::Ref<EventQuestServiceOnline> _eventQuestService;
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
