#pragma once

#include "engine/core/Type.h"
#include "source/Features/Teams/Team.h"

namespace Quib {

class WarNodeStateInfo;

ENUM(EAllianceWarsNodeTeamViewState, Defeated = 0, Preview = 1, Visible = 2, Hidden = 3);

// A team that defends a node. Its id and place stay when its characters are exchanged.
class AllianceWarsNodeTeam : public Team {
 public:
  using Characters = std::vector<Character>;

  std::string NodeId, AllianceId;
  int32_t NumberOfDefeats = 0;
  EAllianceWarsNodeTeamViewState ViewState = EAllianceWarsNodeTeamViewState::Visible;

  AllianceWarsNodeTeam() : Team(std::string(EMPTY_TEAM)) {}
  AllianceWarsNodeTeam(const WarNodeStateInfo& node, int32_t priority, Characters characters);
  AllianceWarsNodeTeam(const WarNodeStateInfo& node, int32_t priority, const Team& team);
  void Copy(const Team& team) override;

  const Characters& GetCharacters() const { return GetCharactersAttributeData(); }
  int32_t GetTotalPower() const override;                     // with the node's buffs
  Engine::Ref<WarNodeStateInfo> GetWarNodeStateInfo() const;  // null: the war is over

 private:
  AllianceWarsNodeTeam(const WarNodeStateInfo& node, int32_t priority);
};

}  // namespace Quib
