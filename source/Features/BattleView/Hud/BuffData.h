#pragma once

#include <string>

#include "source/Battle/Skills/Enumerations.h"

namespace Quib {

namespace Battle {
struct ISkill;
}

ENUM(EBuffKind, Assist, StatusEffect, Personality, Special, Boss);

// Equal buffs of a fighter, which the status bar shows together. CharacterBuffStackSetup defines their look and their
// order.
struct BuffData {
  EBuffKind Kind = EBuffKind::Assist;
  Battle::EStatusEffectType StatusEffectType = Battle::EStatusEffectType::None;  // only for a status effect
  Battle::EBuffPolarity BuffPolarity = Battle::EBuffPolarity::None;
  Battle::EPersonalityBuffType PersonalityBuffType = Battle::EPersonalityBuffType::None;  // only for a personality
  const Battle::ISkill* RelatedSkill = nullptr;                                           // owned by the battle
  std::string SkillId, SkillVersion;  // only for a special buff and that of a boss
  std::string BuffStackIcon;          // the icon's name, only for a special buff

  int32_t NewCount = 0, OldCount = 0;  // not drawn yet; already drawn
  bool IsPinged = false;               // plays a jump when it is drawn next
  int32_t Count() const { return NewCount + OldCount; }
  bool IsSame(const BuffData& other) const;  // the same kind of buff, whatever the counts
};

}  // namespace Quib
