#pragma once

#include "engine/core/Type.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

ENUM(EHealingStates, CanHeal = 0, IsReady = 1, IsHealing = 2);

// The health of a fighter after earlier battles.
struct HealthBarState {
  float MaxHp = 0, CurrentPercentageHp = 100;
  bool IsAlive = true;
};

// How the player can heal one of the characters.
struct Healing {
  EHealingStates State{};
  GIQuantifiedGameItemReference Price;
};

}  // namespace Quib
