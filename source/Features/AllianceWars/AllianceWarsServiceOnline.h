#pragma once

#include "source/Features/Alliance/AllianceEnumerations.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"
#include "source/Features/BattleModes/BattleServiceBase.h"

namespace Quib {

namespace Client {
struct TAllianceWarEndNodeAttackResponse;
struct TAllianceWarLogResponse;
struct TAllianceWarStateEntry;
struct TWarNodeState;
}  // namespace Client
class AllianceWarsEventData;
class GIItemDropEntity;
class PlayerItemAlliance;
class WarOverallScoreStateInfo;
struct AllianceWarsInvasionResult;

// The calls of the wars between alliances. Times are the server's, in milliseconds.
class AllianceWarsServiceOnline : public BattleServiceBase {
 public:
  using BattleServiceBase::BattleServiceBase;
  using Id = const std::string&;
  using Done = Engine::Callback<void()>;
  using Failed = FailureListener;
  // The node as the call has left it, and when. Not called when the answer doesn't tell.
  using NodeListener = Engine::Callback<void(const Client::TWarNodeState& node, int64_t serverTime)>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  void Initialize() override { Status = EStatus::Ready; }

  void Evaluate(Id /*playerAllianceId*/,
                Engine::Callback<void(const std::shared_ptr<AllianceWarsEventData>&)> /*found*/, Done /*missing*/,
                Failed /*failed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::Evaluate");
  }
  void GetWarStateData(Id /*eventId*/, Id /*allianceId*/,  // null: there is none yet
                       Engine::Callback<void(const Client::TAllianceWarStateEntry*, int64_t serverTime)> /*found*/,
                       Failed /*failed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::GetWarStateData");
  }
  void Enlist(Id /*eventId*/, Done /*enlisted*/, Failed /*failed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::Enlist");
  }

  // ---- Nodes
  void AssignToNode(Id /*eventId*/, Id /*warGroupId*/, Id /*nodeId*/,
                    const std::map<int32_t, std::vector<std::string>>& /*defenderTeams*/, NodeListener /*assigned*/,
                    Done /*failed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::AssignToNode");
  }
  void RemoveNodeDefenders(Id /*eventId*/, Id /*warGroupId*/, Id /*nodeId*/, Id /*defenderId*/,
                           NodeListener /*removed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::RemoveNodeDefenders");
  }
  void ReorderDefenders(Id /*eventId*/, Id /*warGroupId*/, Id /*nodeId*/, const std::vector<int32_t>& /*teamsOrder*/,
                        NodeListener /*reordered*/, Done /*failed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::ReorderDefenders");
  }
  void UpdateNodeRestriction(Id /*eventId*/, Id /*warGroupId*/, Id /*nodeId*/, ERoleInAlliance /*role*/,
                             NodeListener /*updated*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::UpdateNodeRestriction");
  }

  // ---- Attacks
  void StartNodeAttack(Id /*eventId*/, Id /*warGroupId*/, Id /*nodeId*/, const std::vector<std::string>& /*attackers*/,
                       Engine::Callback<void(const Client::TBattleParameters&)> /*started*/, Failed /*failed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::StartNodeAttack");
  }
  void FinishNodeAttack(
      EndedBattle /*battle*/,
      Engine::Callback<void(const Client::TAllianceWarEndNodeAttackResponse&, int64_t serverTime)> /*finished*/,
      Failed /*failed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::FinishNodeAttack");
  }
  void ForceNotifyStartNodeAttackError() {  // the client itself refuses the attack
    Engine::NotBuilt("AllianceWarsServiceOnline::ForceNotifyStartNodeAttackError");
  }
  void UpgradeAttackBuff(Id /*eventId*/, Id /*warGroupId*/, Id /*buffId*/, int32_t /*contribution*/,
                         Engine::Callback<void(Id buffId, int32_t totalContributions)> /*upgraded*/,
                         Failed /*failed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::UpgradeAttackBuff");
  }

  // ---- Scores, rewards, log
  void RequestPlayerState(Id /*eventId*/, Id /*warGroupId*/, Engine::Callback<void(int32_t coinsCollected)> /*known*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::RequestPlayerState");
  }
  void GetInvasionResult(Id /*eventId*/, Id /*warGroupId*/, int32_t /*invasionNumber*/, Id /*playerAllianceId*/,
                         Engine::Callback<void(const std::shared_ptr<AllianceWarsInvasionResult>&)> /*known*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::GetInvasionResult");  // null: the alliance did not fight in it
  }
  void GetOverallScore(Id /*eventId*/, Id /*warGroupId*/,
                       const std::map<std::string, std::shared_ptr<PlayerItemAlliance>>& /*alliances*/,
                       int32_t /*maxPlayers*/,
                       Engine::Callback<void(const std::shared_ptr<WarOverallScoreStateInfo>&)> /*known*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::GetOverallScore");
  }
  void ClaimWarResultRewards(Id /*eventId*/, Id /*warGroupId*/, Engine::Callback<void(const Drops&)> /*claimed*/,
                             Failed /*failed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::ClaimWarResultRewards");
  }
  void GetWarLog(EAllianceWarsPhase /*phase*/, Id /*warGroupId*/, int64_t /*olderThan*/,
                 Engine::Callback<void(const Client::TAllianceWarLogResponse&)> /*known*/, Done /*failed*/) {
    Engine::NotBuilt("AllianceWarsServiceOnline::GetWarLog");
  }
};

}  // namespace Quib
