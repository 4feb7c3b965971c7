#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"
#include "source/Features/Teams/Team.h"

namespace Quib {

ENUM(EManageContext, Management = 0, Restricted = 1, AllianceWarsManagement = 2);

// A row in a list of teams that the player manages: saved teams, or the defenders of a war's node.
struct TeamManageContext {
  std::shared_ptr<Team> PlayerTeam;
  int32_t ListIndex = 0, ListCount = 0;  // ListCount: how many teams there are
  EManageContext ManageContext = EManageContext::Management;
  Engine::Callback<void(const std::shared_ptr<Team>& team, bool moveUp)> OnReorderCallback;
  Engine::Callback<void()> OnEditTeamCallback;
  Engine::Callback<void(int32_t priority)> OnDeleteTeamCallback;

  bool IsEmptyTeam() const { return PlayerTeam->Id == Team::EMPTY_TEAM; }  // the entry with which a new team is created
};

}  // namespace Quib
