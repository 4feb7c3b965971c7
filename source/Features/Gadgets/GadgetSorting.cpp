// The orders in which gadgets are listed.

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Features/Gadgets/GadgetChange.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"

namespace Quib {

using Battle::CustomFloat;
using Battle::EStatBoostType;

namespace {

// The sort keys of one gadget. Greater numbers come first; names are sorted from A to Z.
struct SortKeys {
  CustomFloat First;
  std::string SetName;
  std::array<int32_t, 3> Rest;

  bool operator<(const SortKeys& other) const {
    if (First != other.First) return First > other.First;
    return std::tie(SetName, other.Rest) < std::tie(other.SetName, Rest);
  }
};

}  // namespace

static constexpr std::pair<EGadgetSortType, EStatBoostType> _statsBySortType[] = {
    {EGadgetSortType::Attack, EStatBoostType::Attack},
    {EGadgetSortType::Defense, EStatBoostType::Defense},
    {EGadgetSortType::Health, EStatBoostType::Health},
    {EGadgetSortType::Piercing, EStatBoostType::Piercing},
    {EGadgetSortType::CriticalDamage, EStatBoostType::CriticalDamage},
    {EGadgetSortType::CriticalDefense, EStatBoostType::CriticalDefense},
    {EGadgetSortType::Tenacity, EStatBoostType::DebuffAccuracy},
    {EGadgetSortType::DebuffResistance, EStatBoostType::DebuffResistance}};

static SortKeys KeysOf(const PlayerItemGadget& gadget, EGadgetSortType sortType, const GIGadgetRarity* rarity,
                       const GIGadgetSet* set) {
  const int32_t level = gadget.Level, rank = rarity ? rarity->Rank() : 0, isNew = gadget.IsNew;
  switch (sortType) {
    case EGadgetSortType::Level:
      return {{}, "", {level, rank, isNew}};
    case EGadgetSortType::Rarity:
      return {{}, "", {rank, level, isNew}};
    case EGadgetSortType::New:
      return {{}, "", {isNew, rank, level}};
    case EGadgetSortType::LimitedEdition:
      return {CustomFloat(int32_t(set && set->HasBaseSet())),
              set ? Engine::ToLower(set->Name()) : "",
              {level, rank, isNew}};
    default:
      break;
  }
  for (const auto& [type, stat] : _statsBySortType) {
    if (type == sortType) return {gadget.GetGadgetTotalStatAmount(stat), "", {level, rank, isNew}};
  }
  throw Engine::ArgumentError("sortType");
}

void GadgetService::SortGadgets(Gadgets& gadgets, EGadgetSortType sortType, bool ascend) const {
  std::vector<std::pair<SortKeys, Gadget>> sorted;
  for (const Gadget& gadget : gadgets) {
    sorted.emplace_back(KeysOf(*gadget, sortType, GetGadgetRarityById(gadget->GadgetRarityId).get(),
                               GetGadgetSetById(gadget->GadgetSetId).get()),
                        gadget);
  }
  std::ranges::stable_sort(
      sorted, [ascend](const SortKeys& a, const SortKeys& b) { return ascend ? a < b : b < a; },
      [](const auto& entry) -> const SortKeys& { return entry.first; });
  std::ranges::transform(sorted, gadgets.begin(), [](const auto& entry) { return entry.second; });
}

}  // namespace Quib
