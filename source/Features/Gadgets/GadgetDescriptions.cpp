#include "source/Features/Gadgets/GadgetDescriptions.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "protocol/battle_parameters.h"
#include "source/Battle/BattleUtils.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetChange.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsConstants.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"

namespace Quib {

using Battle::CustomFloat;
using Battle::EStatBoostType;
using Client::TGadgetSetEffect;

std::string GetGadgetStatBoostDescription(EStatBoostType boostType, const CustomFloat& amount) {
  const std::string name = GadgetsConstants::StatLocKey(size_t(boostType));
  if (name.empty()) return "";
  const std::string percent = StringUtils::TryFormat("{0:F1}", amount.ToFloat() * 100);
  return Localized("set_stat_description", percent, Localized(name));
}

// ---- Secondary stats

// No gadget has a stat twice, whatever number the catalogue gives.
static int32_t MaxSubStats(const GIGadgetRarity& rarity) {
  return std::min(rarity.MaxSubStats(), int32_t(Battle::BattleUtils::AllStatBoostTypes.size()));
}

std::vector<SubStatContext> GadgetService::GetRandomSubStatDescriptions(const GIGadgetRarity& rarity) const {
  std::vector<SubStatContext> lines;
  for (int32_t i = 0; i < MaxSubStats(rarity); ++i) {
    const int32_t later = i - rarity.InitialSubStats() + 1;  // counts the stats that later levels unlock, from 1 on
    lines.push_back({.IsLocked = true,
                     .IsRewardPreview = later < 1,
                     .Level = later < 1 ? 1 : later * rarity.SubStatUpgradeInterval(),
                     .Description = Localized(later < 1 ? "stat_locked" : "set_new_substat")});
  }
  return lines;
}

std::vector<LevelUpSubStatContext> GadgetService::GetLevelUpSubStatsContexts(
    const PlayerItemGadget& gadget, const Battle::StatBoosts& previousSubStats) const {
  std::vector<LevelUpSubStatContext> lines;
  const auto rarity = GetGadgetRarityById(gadget.GadgetRarityId);
  if (!rarity) return lines;
  int32_t level = rarity->GetNextLevelToUpgradeSubstat();
  for (const auto& [stat, amount] : gadget.SubStats) {
    std::string description = GetGadgetStatBoostDescription(stat, amount);
    if (description.empty()) continue;  // the game doesn't know the stat
    LevelUpSubStatContext& line = lines.emplace_back();
    line.Level = level;
    line.Description = std::move(description);
    const auto previous = previousSubStats.find(stat);
    if (previous != previousSubStats.end() && amount > previous->second) line.PreviousSubStat = previous->second;
    if (int32_t(lines.size()) > rarity->InitialSubStats()) level += rarity->SubStatUpgradeInterval();
  }
  for (; int32_t(lines.size()) < MaxSubStats(*rarity); level += rarity->SubStatUpgradeInterval()) {
    LevelUpSubStatContext& line = lines.emplace_back();
    line.IsLocked = true;
    line.Level = level;
    line.Description = Localized("set_new_substat");
  }
  return lines;
}
std::vector<SubStatContext> GadgetService::GetSubStatsContexts(const PlayerItemGadget& gadget) const {
  const auto lines = GetLevelUpSubStatsContexts(gadget, {});
  return {lines.begin(), lines.end()};
}

std::string GadgetService::GetGadgetNextStatDescription(EStatBoostType boostType, int64_t currentValue,
                                                        int32_t minNextValue, int32_t maxNextValue) const {
  const std::string name = GadgetsConstants::StatLocKey(size_t(boostType));
  if (name.empty()) return "";
  auto percent = [&](int32_t more) { return StringUtils::TryFormat("{0:F1}", double(currentValue + more) / 100); };
  return Localized("set_next_stat_description", percent(minNextValue), percent(maxNextValue), Localized(name));
}

std::vector<std::string> GadgetService::GetGadgetsTotalBoostsDescriptions(const std::string& characterId) const {
  std::vector<std::string> lines;
  for (const auto& [stat, amount] : GetTotalGadgetBoostsByCharacter(characterId)) {
    lines.push_back(GetGadgetStatBoostDescription(stat, amount));
  }
  return lines;
}

// ---- The effects of sets

static std::vector<std::string> LinesOf(const TGadgetSetEffect& effect, bool onlySkills) {
  std::vector<std::string> lines;
  for (const std::string& skill : effect.Skills) lines.push_back(GetSkillDescription(skill));
  if (onlySkills) return lines;
  for (EStatBoostType stat : Battle::BattleUtils::AllStatBoostTypes) {
    const auto amount = effect.Stats.find(int32_t(stat));
    if (amount == effect.Stats.end()) continue;
    lines.push_back(
        GetGadgetStatBoostDescription(stat, CustomFloat(amount->second, Battle::BattleUtils::BoostExpParser)));
  }
  return lines;
}
static GadgetSetDescriptionContext Bonus(const TGadgetSetEffect& effect, bool isLocked, const char* colour,
                                         const std::string& line) {
  return {.IsBonusLocked = isLocked,
          .IsRestrictedEffect = !effect.RestrictedSkillItemGroup.empty(),
          .Count = effect.RequiredGadgetCount,
          .Description =
              StringUtils::TryFormat(GadgetsConstants::SET_BONUS_MARGIN_LABEL, StringUtils::TryFormat(colour, line))};
}

GadgetService::Bonuses GadgetService::GetRawGadgetSetBonusDescriptions(const GIGadgetSet& set,
                                                                       bool isRewardPreview) const {
  const Set base = GetGadgetSetById(set.BaseSetId());
  const char* colour = isRewardPreview ? GadgetsConstants::LIGHT_GREY_LABEL : GadgetsConstants::DARK_GREY_LABEL;
  Bonuses bonuses;
  for (const TGadgetSetEffect* effect : SortEffects(set, base.get())) {
    for (const std::string& line : LinesOf(*effect, false)) bonuses.push_back(Bonus(*effect, true, colour, line));
  }
  return bonuses;
}

std::optional<GadgetSetDescriptionContext> GadgetService::GetGadgetSetEffectDescriptionContext(
    const TGadgetSetEffect& effect, int32_t count, const std::string& characterId, bool onlyShowSkills) const {
  const std::vector<std::string> lines = LinesOf(effect, onlyShowSkills);
  if (lines.empty()) return std::nullopt;
  const bool isLocked = count < effect.RequiredGadgetCount || !CanCharacterUseGadgetSetEffect(effect, characterId);
  return Bonus(effect, isLocked, isLocked ? GadgetsConstants::DARK_GREY_LABEL : GadgetsConstants::GREEN_LABEL,
               lines[0]);
}

GadgetService::Bonuses GadgetService::GetSingleGadgetSetDescriptionsContexts(const GIGadgetSet& set, int32_t count,
                                                                             int32_t baseCount,
                                                                             const std::string& characterId,
                                                                             bool includeBaseSet,
                                                                             bool onlyShowSkills) const {
  Bonuses bonuses;
  auto add = [&](const GIGadgetSet& part, int32_t worn) {
    for (const TGadgetSetEffect* effect : SortEffects(part)) {
      auto bonus = GetGadgetSetEffectDescriptionContext(*effect, worn, characterId, onlyShowSkills);
      if (bonus) bonuses.push_back(std::move(*bonus));
    }
  };
  add(set, count);
  const Set base = includeBaseSet ? GetGadgetSetById(set.BaseSetId()) : nullptr;
  if (base) add(*base, baseCount);
  return bonuses;
}

// ---- The sets that a character wears

int32_t GadgetService::CurrentGadgetsCountBySet(const std::string& characterId, const GIGadgetSet& set) const {
  for (const auto& [worn, count] : CountSets(SetsWornBy(characterId))) {
    if (worn->Id() == set.Id()) return count;
  }
  return 0;
}

std::vector<GadgetSetDescriptionItemContext> GadgetService::GetGadgetSetDescriptionItemContexts(
    const std::string& characterId) const {
  std::vector<GadgetSetDescriptionItemContext> sets;
  for (const auto& [set, count] : CountSets(SetsWornBy(characterId))) {
    const Set base = GetGadgetSetById(GetBaseSetId(set->Id()));
    sets.push_back({.GadgetSet = set,
                    .CurrentCount = count,
                    .CurrentBaseCount = CurrentGadgetsCountBySet(characterId, base ? *base : *set),
                    .CharacterId = characterId,
                    .CharacterInjectedSkills = {}});
  }
  std::ranges::stable_sort(sets, {}, [](const GadgetSetDescriptionItemContext& set) {
    return std::pair(-set.CurrentCount, Engine::ToLower(Localized(set.GadgetSet->GetLocalizationKey("TITLE"))));
  });
  return sets;
}

// Characters with predefined gadgets wear gadgets of a single set.
std::vector<GadgetSetDescriptionItemContext> GadgetService::GetGadgetSetDescriptionItemContexts(
    const GICharacterAttributeData& predefinedAttacker) const {
  const auto& worn = predefinedAttacker.BattleGadgets;
  const Set set = worn.empty() ? nullptr : GetGadgetSetById(worn[0].SetId);
  if (!set) return {};
  return {{.GadgetSet = set,
           .CurrentCount = 4,
           .CurrentBaseCount = 4,
           .CharacterId = predefinedAttacker.GameItem->Id(),
           .CharacterInjectedSkills = {},
           .OnlyShowSkills = true}};
}

}  // namespace Quib
