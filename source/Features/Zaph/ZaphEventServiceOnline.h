#pragma once

#include <map>

#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/Zaph/ZaphStageMemberScore.h"

namespace Quib {

class ZaphEventInfo;
class ZaphEventStageInfo;

// Loads the alliance's Zaph events and their stages, and sends the battles. It stores only the current battle.
class ZaphEventServiceOnline : public BattleServiceBase {
 public:
  using BattleServiceBase::BattleServiceBase;
  void Initialize() override { Status = EStatus::Ready; }
  using Id = const std::string&;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  // ---- Events and stages

  using Event = std::shared_ptr<ZaphEventInfo>;
  using Stages = std::vector<std::shared_ptr<ZaphEventStageInfo>>;
  using ToonsByStage = std::map<std::string, Ids>;  // ids of characters by stage, the best first
  // Does nothing during a battle.
  void GetZaphEvents(Engine::Callback<void(const std::vector<Event>&)> found, Done failed);
  void GetZaphEventStages(const Event& event, Engine::Callback<void(const Stages&)> found, Done failed);
  void GetMembersScores(Id eventId, Id stageId, Engine::Callback<void(const std::vector<ZaphStageMemberScore>&)> found,
                        Done failed);
  void GetTrendingToons(Id eventId, Engine::Callback<void(const ToonsByStage&)> found, Done failed);

  // ---- Battles

  using Started = Engine::Callback<void(const Client::TBattleParameters&)>;
  void RequestStartMatch(Ids attackers, Id eventId, Id stageId, Started started, Done refused);
  void RequestEndMatch(EndedBattle battle, RewardsListener finished, Done failed);

  // ---- Achievements

  void GetBattleAchievementsStatus(const Event& event, Done updated, Done failed);  // stores the status in the event
  void ClaimBattleAchievement(Id eventId, Id achievementId, Engine::Callback<void(const Drops&)> claimed, Done failed);

 private:
  FailureListener MakeShowFailure(Done failed);
};

}  // namespace Quib
