#include "source/Features/AllianceWars/Models/AllianceWarsNodeTeam.h"

#include "engine/files/Crypto.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

AllianceWarsNodeTeam::AllianceWarsNodeTeam(const WarNodeStateInfo& node, int32_t priority)
    : NodeId(node.Id), AllianceId(node.AllianceId) {
  Id = Engine::Uuid();
  Priority = int8_t(priority);
}

AllianceWarsNodeTeam::AllianceWarsNodeTeam(const WarNodeStateInfo& node, int32_t priority, Characters characters)
    : AllianceWarsNodeTeam(node, priority) {
  _characters = std::move(characters);
  for (const Character& character : _characters) {
    if (character && character->GameItem) CharacterIds.push_back(character->GameItem->Id());
  }
}
AllianceWarsNodeTeam::AllianceWarsNodeTeam(const WarNodeStateInfo& node, int32_t priority, const Team& team)
    : AllianceWarsNodeTeam(node, priority) {
  AllianceWarsNodeTeam::Copy(team);
}

void AllianceWarsNodeTeam::Copy(const Team& team) {
  const std::string id = Id;
  const int8_t priority = Priority;
  _characters.resize(Slots);
  Team::Copy(team);
  StopListening();  // placed characters keep the values that they were placed with
  Id = id;
  Priority = priority;
}

Engine::Ref<WarNodeStateInfo> AllianceWarsNodeTeam::GetWarNodeStateInfo() const {
  const auto wars = The<AllianceWarsFacade>();
  const auto war = wars ? wars->GetWarGroupStateInfo() : nullptr;
  return war ? war->GetNodeData(AllianceId, NodeId) : nullptr;
}

int32_t AllianceWarsNodeTeam::GetTotalPower() const {
  const auto node = GetWarNodeStateInfo();
  const auto bonus = node ? node->GetBuffSet(false).TotalPowerBonus() : Battle::CustomFloat::Zero;
  return ClientBattleUtils::GetTeamPowerSum(_characters, bonus);
}

}  // namespace Quib
