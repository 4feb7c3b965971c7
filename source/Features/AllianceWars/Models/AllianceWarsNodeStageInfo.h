#pragma once

#include "protocol/battle_parameters.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Models/WarMapConfig.h"
#include "source/Features/AllianceWars/Models/WarNodeBuffSet.h"
#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

class AllianceWarsTotemInfo;

// The battle for a node.
class AllianceWarsNodeStageInfo : public Engine::Object, public IStageInfo {
 public:
  std::string AllianceId, BattleId, WarGroupId, EventId, NodeId, RegionId;
  std::vector<std::string> AttackerInjectedSkills, DefenderInjectedSkills;
  std::shared_ptr<AllianceWarsTotemInfo> TotemInfo;
  EWarZone WarZone = EWarZone::Center;
  std::vector<Client::TBattleCharacter> CurrentBattleLeftTeam, CurrentBattleRightTeam;
  int32_t PreviousNumberOfDefeats = 0;
  WarNodeBuffSet BuffSet;

  std::string ToString() const;  // for logs

  bool HasTotem() const override { return true; }
  std::shared_ptr<Quib::TotemInfo> GetTotem() const override;
  void HandleStageTotemClicked() override;
  std::string GetEndMatchUIState() const override { return AllianceWarsStates::END_MATCH_ALLIANCE_WARS; }
  std::string GetRegionId() const override { return RegionId; }
  std::vector<std::string> GetAttackerInjectedSkills() const override { return AttackerInjectedSkills; }
  std::vector<std::string> GetDefenderInjectedSkills() const override { return DefenderInjectedSkills; }
  bool IsAgainstPlayer() const override { return true; }
  bool DeliversRewards() const override { return false; }
  std::string GetStageId() const override { return NodeId; }
};

}  // namespace Quib
