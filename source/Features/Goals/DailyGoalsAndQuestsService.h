#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class DailyGoalOrQuestInfo;
enum class EGoalQuestState : int32_t;
enum class EGoalQuestType : int32_t;

// The player's daily goals and quests, and his claims of their rewards.
class DailyGoalsAndQuestsService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Quest = std::shared_ptr<DailyGoalOrQuestInfo>;
  using Quests = std::vector<Quest>;
  using Ids = std::vector<std::string>;
  void Initialize() override { Status = EStatus::Ready; }

  Engine::Event<> OnQuestsSuccessfullyLoaded, OnClaimSuccess;
  Engine::Event<const Client::ErrorResponse&> OnQuestsFailToLoad;
  Engine::Event<const Ids&> OnClaimFailure;  // the quests that the server has refused

  bool IsLoadingQuestsAsync = false, IsClaimingQuestAsync = false, IsFirstTimeLoadingQuests = false;
  Quest HeaderDailyGoal, MainHudQuestInfo;   // none: there is none to show
  Quests CachedDailyGoals, CachedQuests;     // in the order in which they are shown
  int64_t NextResetDailyGoalsTimestamp = 0;  // server time in milliseconds

  // ---- Loading
  void LoadQuestsIfNotLoadingYet(int32_t /*timeToWaitBetweenRequestsSeconds*/, Engine::Callback<void()> /*loaded*/,
                                 FailureListener /*failed*/) {
    Engine::NotBuilt("DailyGoalsAndQuestsService::LoadQuestsIfNotLoadingYet");
  }
  bool LoadQuestsAsync() { Engine::NotBuilt("DailyGoalsAndQuestsService::LoadQuestsAsync"); }
  void ClearCachedQuests() { Engine::NotBuilt("DailyGoalsAndQuestsService::ClearCachedQuests"); }

  // ---- Reading
  Quest GetMainHudQuest() const { Engine::NotBuilt("DailyGoalsAndQuestsService::GetMainHudQuest"); }
  void UpdateMainHudQuest() { Engine::NotBuilt("DailyGoalsAndQuestsService::UpdateMainHudQuest"); }
  Quest ReloadQuest(const std::string& /*questId*/, EGoalQuestType /*questType*/) const {
    Engine::NotBuilt("DailyGoalsAndQuestsService::ReloadQuest");
  }
  Quest GetNextQuest(const std::string& /*questId*/) const {
    Engine::NotBuilt("DailyGoalsAndQuestsService::GetNextQuest");
  }

  // ---- Claiming. Several claims go out together
  void ClaimQuest(const Quest& /*quest*/, Engine::Callback<void(bool)> /*claimed*/) {
    Engine::NotBuilt("DailyGoalsAndQuestsService::ClaimQuest");
  }
  void PrepareClaim(const std::string& /*questId*/) { Engine::NotBuilt("DailyGoalsAndQuestsService::PrepareClaim"); }
  void ExecuteClaim() { Engine::NotBuilt("DailyGoalsAndQuestsService::ExecuteClaim"); }
  size_t QuestsWaitingForClaimCount() const {
    Engine::NotBuilt("DailyGoalsAndQuestsService::QuestsWaitingForClaimCount");
  }
  void UpdateCachedQuests(const std::string& /*questId*/, EGoalQuestState /*state*/) {
    Engine::NotBuilt("DailyGoalsAndQuestsService::UpdateCachedQuests");
  }
};

}  // namespace Quib
