#pragma once

#include <memory>

#include "engine/core/Type.h"

namespace Quib {

class ArenaTournamentInfo;

ENUM(EArenaInfoPopupTab, Rules = 1, SpecialMechanics = 2, Rewards = 4, Milestones = 8, Requirements = 16);

// The context of the popup that explains a tournament.
struct ArenaInfoPopupContext {
  std::shared_ptr<ArenaTournamentInfo> ArenaInfo;
  EArenaInfoPopupTab TargetTab = EArenaInfoPopupTab::Rules;
};

}  // namespace Quib
