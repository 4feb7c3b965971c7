#pragma once

#include <memory>

#include "engine/core/Type.h"

namespace Quib {

class ArenaTournamentInfo;

ENUM(EArenaInfoPopupTab, Rules = 1, SpecialMechanics = 2, Rewards = 4, Milestones = 8, Requirements = 16);

// What the popup that tells of a tournament is given.
struct ArenaInfoPopupContext {
  std::shared_ptr<ArenaTournamentInfo> ArenaInfo;
  EArenaInfoPopupTab TargetTab = EArenaInfoPopupTab::Rules;
};

}  // namespace Quib
