#pragma once

#include "engine/core/Error.h"
#include "engine/core/Type.h"
#include "source/Features/Teams/Team.h"

namespace Quib {

class WarNodeStateInfo;

ENUM(EAllianceWarsNodeTeamViewState, Defeated = 0, Preview = 1, Visible = 2, Hidden = 3);

// One of the teams that defend a node. Its id and its place stay when others step in.
class AllianceWarsNodeTeam : public Team {
 public:
  using Characters = std::vector<Character>;

  std::string NodeId, AllianceId;
  int32_t NumberOfDefeats = 0;
  const bool IsEnemyTeam = false;
  EAllianceWarsNodeTeamViewState ViewState = EAllianceWarsNodeTeamViewState::Visible;

  AllianceWarsNodeTeam() : Team(std::string(EMPTY_TEAM)) {}
  AllianceWarsNodeTeam(const std::string& /*nodeId*/, const std::string& /*allianceId*/, int8_t /*priority*/,
                       bool /*isEnemyTeam*/, const Characters& /*characters*/) {
    Engine::NotBuilt("AllianceWarsNodeTeam");
  }
  AllianceWarsNodeTeam(const std::string& /*nodeId*/, const std::string& /*allianceId*/, int8_t /*priority*/,
                       bool /*isEnemyTeam*/, const Team& /*team*/) {
    Engine::NotBuilt("AllianceWarsNodeTeam");
  }
  const Characters& GetCharacters() const { return GetCharactersAttributeData(); }
  Engine::Ref<WarNodeStateInfo> GetWarNodeStateInfo() const {  // none: there is no such war any more
    Engine::NotBuilt("AllianceWarsNodeTeam::GetWarNodeStateInfo");
  }
};

}  // namespace Quib
