#pragma once

#include <memory>

#include "engine/core/Type.h"

namespace Quib {

class ArenaTournamentInfo;

ENUM(EArenaInfoPopupTab, Rules = 1, SpecialMechanics = 2, Rewards = 4, Milestones = 8, Requirements = 16);

struct ArenaInfoPopupContext {
  std::shared_ptr<const ArenaTournamentInfo> ArenaInfo;
  EArenaInfoPopupTab TargetTab = EArenaInfoPopupTab::Rules;
};

}  // namespace Quib
