#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "source/Battle/Skills/Effects.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Battle/Skills/MomentValidator.h"

// The parts of a skill that the rules run.

namespace Quib::Battle {

// Defines when a skill fires, how often, and what it does. Rules compare triggers by their address.
struct Trigger {
  Battle::MomentValidator MomentValidator;
  Battle::Condition Condition;
  std::vector<std::unique_ptr<const BaseEffect>> Effects;  // null where the data names none
  Preconditions When;                                      // unless they are met, the trigger can be skipped

  Trigger(Battle::MomentValidator momentValidator, Battle::Condition condition,
          std::vector<std::unique_ptr<const BaseEffect>> effects);
  std::string ToString() const;
};

// A skill that is on as long as its condition is true. Its effects end when it is switched off.
struct ToggleSkill : ISkill {
  const Battle::Condition Condition;

  ToggleSkill(std::string id, std::string name, std::string icon, std::string animation, std::string prevUpgradeId,
              std::string nextUpgradeId, int32_t warmup, int32_t cooldown, std::string skillVersion,
              ESkillType skillType, Battle::Condition condition, std::vector<Trigger> triggers);
};

}  // namespace Quib::Battle
