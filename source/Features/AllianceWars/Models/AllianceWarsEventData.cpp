#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"

#include <algorithm>

#include "protocol/war_queries.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Game/Account/AccountSystem.h"

namespace Quib {

using enum EAllianceWarsPhase;

AllianceWarsEventData::AllianceWarsEventData(const Client::AllianceWarEvaluationResult& record,
                                             std::string playerAllianceId, Buffs player, Buffs enemy)
    : Identifier(record.EventId),
      CurrencyId(record.AllianceWarConfig->WarCoin),
      IsEnlisted(record.IsAllianceEnlisted),
      Phase(EAllianceWarsPhase(int32_t(record.AllianceWarConfig->CurrentPhase))),
      Configuration(std::make_shared<AllianceWarsConfigurationData>(record.AllianceWarConfig, record.StartDate)),
      MinimumAptPlayersCount(record.MinimumAptPlayers),
      AptPlayersList(record.AptPlayersInAlliance),
      PlayersEligibility(record.PlayerElegibility.begin(), record.PlayerElegibility.end()),
      Milestones(record.AllianceWarConfig->Milestones.begin(), record.AllianceWarConfig->Milestones.end()),
      ExhaustDefenders(record.AllianceWarConfig->ExhaustDefenders),
      _playerAllianceId(std::move(playerAllianceId)),
      _run(Identifier + " " + std::to_string(int64_t(record.StartDate))),
      _playerBuffs(std::move(player)),
      _enemyBuffs(std::move(enemy)) {
  _playerBuffs->AssignTo(_run, _playerAllianceId);
  _enemyBuffs->AssignTo(_run, _enemyBuffs->RelatedAllianceId());
  if (Configuration->WarMap) Configuration->WarMap->InitializeBuffCaches(*_playerBuffs, *_enemyBuffs);
}

void AllianceWarsEventData::SetStateData(const Client::TAllianceWarStateEntry& record, int64_t serverTime) {
  auto war = std::make_shared<WarGroupStateInfo>(record.WarGroup, _playerAllianceId, serverTime);
  _enemyBuffs->AssignTo(_run, war->Invasion ? war->Invasion->EnemyAllianceId : "");
  war->SetConfiguration(Configuration->WarMap);
  war->FetchBuffContributions(_playerBuffs, _enemyBuffs);
  _state = std::make_shared<AllianceWarsStateData>(record.Identifier, std::move(war));
}

// ---- Buffs and nodes

std::shared_ptr<BuffPool> AllianceWarsEventData::GetBuffPoolByNode(const WarNodeStateInfo& node) const {
  if (!node.HasDefenseBuff()) return nullptr;
  return GetBuffCacheByAllianceId(node.AllianceId)->GetDefenseBuffById(node.Config->DefenseBuffId);
}

Engine::Ref<WarMapStateInfo> AllianceWarsEventData::GetMapData(const std::string& allianceId) const {
  return _state ? _state->WarGroup->GetMapData(allianceId) : nullptr;
}

bool AllianceWarsEventData::IsCharacterDefending(const std::string& nodeId, const std::string& characterId) const {
  const auto node = _state ? _state->WarGroup->GetNodeData("", nodeId) : nullptr;
  if (!node || characterId.empty() || !node->IsAssignedBy(AccountSystem::Instance().Owner())) return false;
  return std::ranges::any_of(node->DefenderTeams, [&](const auto& team) { return team->HasCharacter(characterId); });
}

// ---- Time

bool AllianceWarsEventData::HasPhaseEnd() const { return Phase != OutOfWar && Phase != Undefined && Phase != Idle; }
int64_t AllianceWarsEventData::GetCurrentPhaseDuration() const {
  return HasPhaseEnd() ? Configuration->GetPhaseDuration(Phase) : -1;
}
int64_t AllianceWarsEventData::GetCurrentPhaseEndTimestamp() const {
  return HasPhaseEnd() ? Configuration->GetPhaseEndTimestamp(Phase) : -1;
}

std::string AllianceWarsEventData::GetPhaseLabelLocalizationKey(EAllianceWarsPhase phase) {
  static const std::map<EAllianceWarsPhase, const char*> labels{
      {Matchmaking, "matchmaking"}, {OutOfWar, "out_of_war"},     {Enlistment, "enlistment"}, {Enlisted, "enlisted"},
      {Preparation, "preparation"}, {PreInvasion, "preparation"}, {Invasion1, "invasion_1"},  {Invasion2, "invasion_2"},
      {Invasion3, "invasion_3"},    {Celebration, "celebration"}};
  const auto label = labels.find(phase);
  return label == labels.end() ? "" : std::string("alliance_wars_label_phase_") + label->second;
}
std::string AllianceWarsEventData::GetInvasionLabelByNumber(int32_t invasionNumber) {
  const auto phase = EAllianceWarsPhase(int32_t(PreInvasion) + invasionNumber);
  return IsInvasion(phase) ? GetPhaseLabelLocalizationKey(phase) : "";
}

int32_t AllianceWarsEventData::GetEventHash() const {
  const auto start = uint64_t(Configuration->GetStartDatePhase(Preparation));
  return int32_t(uint32_t(start) ^ uint32_t(start >> 32));
}

// ---- Who fights

std::shared_ptr<PlayerItemAlliance> AllianceWarsEventData::GetPlayerItemAlliance() const {
  return _state ? _state->WarGroup->GetPlayerItemAlliance() : nullptr;
}
std::shared_ptr<PlayerItemAlliance> AllianceWarsEventData::GetEnemyItemAlliance() const {
  return _state ? _state->WarGroup->GetEnemyItemAlliance() : nullptr;
}
std::string AllianceWarsEventData::GetCurrentOpponentId() const {
  const auto enemy = GetEnemyItemAlliance();
  return enemy ? enemy->AllianceId : "";
}

}  // namespace Quib
