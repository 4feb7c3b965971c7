#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Type.h"
#include "source/Battle/Common/CustomFloat.h"

namespace Quib {

namespace Battle {
struct ISkill;
enum class EStatBoostType : int32_t;
}  // namespace Battle
class GIGadgetSet;

ENUM(EGadgetSortType, Level = 0, Rarity = 1, New = 2, Attack = 3, Defense = 4, Health = 5, Piercing = 6,
     CriticalDamage = 7, CriticalDefense = 8, Tenacity = 9, DebuffResistance = 10, LimitedEdition = 11);

// A line about one of a gadget's secondary stats.
struct SubStatContext {
  bool IsLocked = false, IsRewardPreview = false;
  int32_t Level = 0;  // the level that unlocks the stat
  std::string Description;
  bool operator==(const SubStatContext&) const = default;
};
struct LevelUpSubStatContext : SubStatContext {
  bool WillUnlockOnLevelUp = false;
  Battle::CustomFloat PreviousSubStat;
  bool operator==(const LevelUpSubStatContext&) const = default;
};

// A line about one effect of a set.
struct GadgetSetDescriptionContext {
  bool IsBonusLocked = false, IsRestrictedEffect = false;
  int32_t Count = 0;  // how many gadgets of the set the effect takes
  std::string Description;
  bool operator==(const GadgetSetDescriptionContext&) const = default;
};

// All effects of the sets that a character wears.
struct GadgetSetGroupData {
  std::vector<GadgetSetDescriptionContext> SetDescriptionContexts;
  std::vector<std::shared_ptr<const Battle::ISkill>> CharacterGadgetSetInjectedSkills;
  bool operator==(const GadgetSetGroupData&) const = default;
};

// A set of which the character wears at least one gadget.
struct GadgetSetDescriptionItemContext {
  std::shared_ptr<GIGadgetSet> GadgetSet;
  int32_t CurrentCount = 0, CurrentBaseCount = 0;
  std::string CharacterId;
  std::vector<std::shared_ptr<const Battle::ISkill>> CharacterInjectedSkills;  // skills of the set in this battle
  bool OnlyShowSkills = false;
  bool operator==(const GadgetSetDescriptionItemContext&) const = default;
};

// "+5.0% Attack"; "" for a stat that only a later version of the game knows.
std::string GetGadgetStatBoostDescription(Battle::EStatBoostType boostType, const Battle::CustomFloat& amount);

}  // namespace Quib
