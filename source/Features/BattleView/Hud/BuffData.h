#pragma once

#include <string>

#include "source/Battle/Skills/Enumerations.h"

namespace Quib {

namespace Battle {
struct ISkill;
}

ENUM(EBuffKind, Assist, StatusEffect, Personality, Special, Boss);

// Equal buffs of a fighter: one icon on his bar, with their number. How it looks and where it stands among the others
// the CharacterBuffStackSetup knows.
struct BuffData {
  EBuffKind Kind = EBuffKind::Assist;
  Battle::EStatusEffectType StatusEffectType = Battle::EStatusEffectType::None;  // of a status effect
  Battle::EBuffPolarity BuffPolarity = Battle::EBuffPolarity::None;
  Battle::EPersonalityBuffType PersonalityBuffType = Battle::EPersonalityBuffType::None;  // of a personality
  const Battle::ISkill* RelatedSkill = nullptr;                                           // the battle's
  std::string SkillId, SkillVersion;                                                      // special, and of a boss
  std::string BuffStackIcon;                                                              // special: the icon's name

  int32_t NewCount = 0, OldCount = 0;  // not drawn yet, and drawn
  bool IsPinged = false;               // jumps when it is drawn next
  int32_t Count() const { return NewCount + OldCount; }
  bool IsSame(const BuffData& other) const;  // whatever their numbers
};

}  // namespace Quib
