#pragma once

#include "source/Features/Alliance/AllianceEnumerations.h"
#include "source/Features/AllianceWars/Models/AllianceBuffCache.h"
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

// The server's calls for the wars between alliances. Times are the server's, in milliseconds.
class AllianceWarsServiceOnline : public BattleServiceBase {
 public:
  using BattleServiceBase::BattleServiceBase;
  using Id = const std::string&;
  using Done = Engine::Callback<void()>;
  using Failed = FailureListener;
  // Gets the node's state after the call and its server time. Not called if the response has no state.
  using NodeListener = Engine::Callback<void(const Client::TWarNodeState& node, int64_t serverTime)>;
  using AttackBuffContributionDelegate = Engine::Callback<void(Id buffId, int32_t totalContributions)>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Alliances = std::map<std::string, std::shared_ptr<PlayerItemAlliance>>;
  void Initialize() override { Status = EStatus::Ready; }

  void Evaluate(Id playerAllianceId, Engine::Callback<void(const std::shared_ptr<AllianceWarsEventData>&)> found,
                Done missing, Failed failed);
  // `found` gets null if the war has no state yet.
  void GetWarStateData(Id eventId, Id allianceId,
                       Engine::Callback<void(const Client::TAllianceWarStateEntry*, int64_t serverTime)> found,
                       Failed failed);
  void Enlist(Id eventId, Done enlisted, Failed failed);

  // ---- Nodes
  void AssignToNode(Id eventId, Id warGroupId, Id nodeId, const std::map<int32_t, std::vector<std::string>>& teams,
                    NodeListener assigned, Failed failed);
  void RemoveNodeDefenders(Id eventId, Id warGroupId, Id nodeId, Id defenderId, NodeListener removed,
                           Failed failed = {});
  void ReorderDefenders(Id eventId, Id warGroupId, Id nodeId, const std::vector<int32_t>& teamsOrder,
                        NodeListener reordered, Failed failed);
  void UpdateNodeRestriction(Id eventId, Id warGroupId, Id nodeId, ERoleInAlliance role, NodeListener updated);

  // ---- Attacks
  void StartNodeAttack(Id eventId, Id warGroupId, Id nodeId, const std::vector<std::string>& attackers,
                       Engine::Callback<void(const Client::TBattleParameters&)> started, Failed failed);
  void FinishNodeAttack(
      EndedBattle battle,
      Engine::Callback<void(const Client::TAllianceWarEndNodeAttackResponse&, int64_t serverTime)> finished,
      Failed failed);
  void ForceNotifyStartNodeAttackError();  // reports an attack that the client itself refuses
  void UpgradeAttackBuff(Id eventId, Id warGroupId, Id buffId, int32_t contribution,
                         AttackBuffContributionDelegate upgraded, Failed failed);

  // ---- Scores, rewards, log
  void RequestPlayerState(Id eventId, Id warGroupId, Engine::Callback<void(int32_t coinsCollected)> callback,
                          Done failed = {});
  // `callback` gets null if the alliance didn't fight in that invasion.
  void GetInvasionResult(Id eventId, Id warGroupId, int32_t invasionNumber, Id playerAllianceId,
                         Engine::Callback<void(const std::shared_ptr<AllianceWarsInvasionResult>&)> callback);
  void GetOverallScore(Id eventId, Id warGroupId, const Alliances& alliances, int32_t maxPlayers,
                       Engine::Callback<void(const std::shared_ptr<WarOverallScoreStateInfo>&)> callback);
  void ClaimWarResultRewards(Id eventId, Id warGroupId, Engine::Callback<void(const Drops&)> claimed, Failed failed);
  void GetWarLog(EAllianceWarsPhase phase, Id warGroupId, int64_t olderThan,
                 Engine::Callback<void(const Client::TAllianceWarLogResponse&)> callback, Failed failed);

 private:
  bool _isInitializingGame = true;  // until the first request
  // Kept here because each reload of the war creates new models, while listeners stay with their buffs.
  const std::shared_ptr<AllianceBuffCache> _playerBuffs = std::make_shared<AllianceBuffCache>(),
                                           _enemyBuffs = std::make_shared<AllianceBuffCache>();
};

}  // namespace Quib
