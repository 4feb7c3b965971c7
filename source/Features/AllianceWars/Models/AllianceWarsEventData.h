#pragma once

#include "protocol/war_config.h"
#include "source/Features/AllianceWars/Models/AllianceWarsConfigurationData.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"

namespace Quib {

namespace Client {
struct TAllianceWarStateEntry;
}

// A war as it is fought.
struct AllianceWarsStateData {
  std::string Identifier;
  std::shared_ptr<WarGroupStateInfo> WarGroup;

  AllianceWarsStateData(const Client::TAllianceWarStateEntry& /*record*/, int64_t /*serverTime*/) {
    Engine::NotBuilt("AllianceWarsStateData");
  }
};

// The war that concerns the player: its phase and set-up and, once it is fought, how it stands.
class AllianceWarsEventData : public Engine::Object {
 public:
  using Buffs = std::shared_ptr<AllianceBuffCache>;

  std::string Identifier, CurrencyId;  // the event's, and its war coins'
  bool IsEnlisted = false;
  EAllianceWarsPhase Phase = EAllianceWarsPhase::Undefined;
  std::shared_ptr<AllianceWarsConfigurationData> Configuration;
  int32_t MinimumAptPlayersCount = 0;
  std::vector<std::string> AptPlayersList;  // members who can fight
  std::map<std::string, Client::EEligibilityStatus> PlayersEligibility;
  std::vector<AllianceWarsMilestone> Milestones;
  bool ExhaustDefenders = false;  // who has defended may not attack

  AllianceWarsEventData(const Client::AllianceWarEvaluationResult& /*record*/, std::string /*playerAllianceId*/,
                        Buffs /*player*/, Buffs /*enemy*/) {
    Engine::NotBuilt("AllianceWarsEventData");
  }
  const std::shared_ptr<AllianceWarsStateData>& StateData() const {  // none before it is fought
    Engine::NotBuilt("AllianceWarsEventData::StateData");
  }
  void SetStateData(std::shared_ptr<AllianceWarsStateData> /*stateData*/) {
    Engine::NotBuilt("AllianceWarsEventData::SetStateData");
  }

  Buffs GetPlayerBuffCache() const { Engine::NotBuilt("AllianceWarsEventData::GetPlayerBuffCache"); }
  Buffs GetEnemyBuffCache() const { Engine::NotBuilt("AllianceWarsEventData::GetEnemyBuffCache"); }
  Buffs GetBuffCacheByAllianceId(const std::string& /*allianceId*/) const {  // "": the player's
    Engine::NotBuilt("AllianceWarsEventData::GetBuffCacheByAllianceId");
  }
  std::shared_ptr<BuffPool> GetBuffPoolByNode(const WarNodeStateInfo& /*node*/) const {
    Engine::NotBuilt("AllianceWarsEventData::GetBuffPoolByNode");
  }
  Engine::Ref<WarMapStateInfo> GetMapData(const std::string& /*allianceId*/) const {
    Engine::NotBuilt("AllianceWarsEventData::GetMapData");
  }
  bool IsCharacterDefending(const std::string& /*nodeId*/, const std::string& /*characterId*/) const {
    Engine::NotBuilt("AllianceWarsEventData::IsCharacterDefending");
  }

  // ---- Time. -1: the phase has no end
  int64_t GetCurrentPhaseDuration() const {  // seconds that are left
    Engine::NotBuilt("AllianceWarsEventData::GetCurrentPhaseDuration");
  }
  int64_t GetCurrentPhaseEndTimestamp() const {
    Engine::NotBuilt("AllianceWarsEventData::GetCurrentPhaseEndTimestamp");
  }
  int64_t GetEventEndDuration() const { Engine::NotBuilt("AllianceWarsEventData::GetEventEndDuration"); }
  static std::string GetPhaseLabelLocalizationKey(EAllianceWarsPhase /*phase*/) {
    Engine::NotBuilt("AllianceWarsEventData::GetPhaseLabelLocalizationKey");
  }
  static std::string GetInvasionLabelByNumber(int32_t /*invasionNumber*/) {
    Engine::NotBuilt("AllianceWarsEventData::GetInvasionLabelByNumber");
  }
  bool IsEnlistmentPhase() const {
    return Phase == EAllianceWarsPhase::Enlistment || Phase == EAllianceWarsPhase::Enlisted;
  }
  bool IsPreparationPhase() const { return Phase == EAllianceWarsPhase::Preparation; }
  bool IsInvasionPhase() const { return IsInvasion(Phase); }
  bool IsPlayerAtWarOrCelebrating() const { return StateData() != nullptr; }
  int32_t GetEventHash() const {  // the same as long as this run of the event lasts
    Engine::NotBuilt("AllianceWarsEventData::GetEventHash");
  }

  // ---- Who fights. None: nobody is matched
  std::shared_ptr<PlayerItemAlliance> GetPlayerItemAlliance() const {
    Engine::NotBuilt("AllianceWarsEventData::GetPlayerItemAlliance");
  }
  std::shared_ptr<PlayerItemAlliance> GetEnemyItemAlliance() const {
    Engine::NotBuilt("AllianceWarsEventData::GetEnemyItemAlliance");
  }
  std::string GetCurrentOpponentId() const { Engine::NotBuilt("AllianceWarsEventData::GetCurrentOpponentId"); }
  bool HasAchievedMilestone(const AllianceWarsMilestone& milestone, int64_t totalCoinsCollected) const {
    return totalCoinsCollected >= milestone.MinScore;
  }
};

}  // namespace Quib
