#pragma once

#include "protocol/war_config.h"
#include "source/Features/AllianceWars/Models/AllianceWarsConfigurationData.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"

namespace Quib {

namespace Client {
struct TAllianceWarStateEntry;
}

// The state of a war from its preparation on.
struct AllianceWarsStateData {
  std::string Identifier;
  std::shared_ptr<WarGroupStateInfo> WarGroup;
};

// The player's current war: its phase and set-up and, from the preparation on, its state.
class AllianceWarsEventData : public Engine::Object {
 public:
  using Buffs = std::shared_ptr<AllianceBuffCache>;

  std::string Identifier, CurrencyId;  // the event's id, and the item id of its war coins
  bool IsEnlisted = false;
  EAllianceWarsPhase Phase = EAllianceWarsPhase::Undefined;
  std::shared_ptr<AllianceWarsConfigurationData> Configuration;
  int32_t MinimumAptPlayersCount = 0;
  std::vector<std::string> AptPlayersList;  // members who can fight
  std::map<std::string, Client::EEligibilityStatus> PlayersEligibility;
  std::vector<AllianceWarsMilestone> Milestones;
  bool ExhaustDefenders = false;  // characters who have defended may not attack

  AllianceWarsEventData(const Client::AllianceWarEvaluationResult& record, std::string playerAllianceId, Buffs player,
                        Buffs enemy);
  // Null before the preparation, or if the alliance has missed the enlistment.
  const std::shared_ptr<AllianceWarsStateData>& StateData() const { return _state; }
  void SetStateData(const Client::TAllianceWarStateEntry& record, int64_t serverTime);

  const Buffs& GetPlayerBuffCache() const { return _playerBuffs; }
  const Buffs& GetEnemyBuffCache() const { return _enemyBuffs; }
  const Buffs& GetBuffCacheByAllianceId(const std::string& allianceId) const {  // "": the player's alliance
    return allianceId.empty() || allianceId == _playerAllianceId ? _playerBuffs : _enemyBuffs;
  }
  std::shared_ptr<BuffPool> GetBuffPoolByNode(const WarNodeStateInfo& node) const;  // null: the node has no buff
  Engine::Ref<WarMapStateInfo> GetMapData(const std::string& allianceId) const;
  bool IsCharacterDefending(const std::string& nodeId, const std::string& characterId) const;  // for the player

  // ---- Time. -1: the phase has no end
  int64_t GetCurrentPhaseDuration() const;  // seconds that are left
  int64_t GetCurrentPhaseEndTimestamp() const;
  int64_t GetEventEndDuration() const { return Configuration->GetPhaseDuration(EAllianceWarsPhase::Celebration); }
  static std::string GetPhaseLabelLocalizationKey(EAllianceWarsPhase phase);
  static std::string GetInvasionLabelByNumber(int32_t invasionNumber);
  bool IsEnlistmentPhase() const {
    return Phase == EAllianceWarsPhase::Enlistment || Phase == EAllianceWarsPhase::Enlisted;
  }
  bool IsPreparationPhase() const { return Phase == EAllianceWarsPhase::Preparation; }
  bool IsInvasionPhase() const { return IsInvasion(Phase); }
  bool IsPlayerAtWarOrCelebrating() const { return _state != nullptr; }
  int32_t GetEventHash() const;  // differs for each run of the event

  // ---- The alliances; null before a match is made
  std::shared_ptr<PlayerItemAlliance> GetPlayerItemAlliance() const;
  std::shared_ptr<PlayerItemAlliance> GetEnemyItemAlliance() const;
  std::string GetCurrentOpponentId() const;
  bool HasAchievedMilestone(const AllianceWarsMilestone& milestone, int64_t totalCoinsCollected) const {
    return totalCoinsCollected >= milestone.MinScore;
  }

 private:
  bool HasPhaseEnd() const;

  std::string _playerAllianceId;
  std::string _run;  // the event and its start, because the same event may return
  Buffs _playerBuffs, _enemyBuffs;
  std::shared_ptr<AllianceWarsStateData> _state;
};

}  // namespace Quib
