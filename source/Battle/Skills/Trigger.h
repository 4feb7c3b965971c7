#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "source/Battle/Skills/Effects.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Battle/Skills/MomentValidator.h"

// What the rules run of a skill.

namespace Quib::Battle {

// When a skill fires, whether it does and how often, and what it does. Rules compare triggers by identity.
struct Trigger {
  Battle::MomentValidator MomentValidator;
  Battle::Condition Condition;
  std::vector<std::unique_ptr<const BaseEffect>> Effects;  // null where the data names none
  Occasions When;                                          // before them the trigger need not be asked

  Trigger(Battle::MomentValidator momentValidator, Battle::Condition condition,
          std::vector<std::unique_ptr<const BaseEffect>> effects);
  std::string ToString() const;
};

// On as long as its condition holds; what it gives goes when it switches off.
struct ToggleSkill : ISkill {
  const Battle::Condition Condition;

  ToggleSkill(std::string id, std::string name, std::string icon, std::string animation, std::string prevUpgradeId,
              std::string nextUpgradeId, int32_t warmup, int32_t cooldown, std::string skillVersion,
              ESkillType skillType, Battle::Condition condition, std::vector<Trigger> triggers);
};

}  // namespace Quib::Battle
