#include "source/Features/Teams/TeamSelectionSorting.h"

#include <algorithm>

#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

using Option = ESortingOptions;
using State = ECharacterSelectionState;

namespace {

struct Entry {
  TeamSelectionStrategy::Strength Character;
  int32_t Group = 0;              // the character's state; -1: listed before all others
  std::array<int32_t, 4> Keys{};  // compared one after the other, the greatest first
  std::string_view Name;
};

// The keys that come from the team's context.
struct Circumstances {
  const TeamSelectionFacade& Facade;
  const TeamSelectionContext* Context;  // null: no team is being chosen

  int32_t CanFight(const std::string& id) const { return !Context || Context->CanFight(id) ? 1 : -1; }
  int32_t Recommendation(const std::string& id) const {
    const RecommendedCharacter* recommended = Facade.GetCharacterRecommendationInfo(id);
    return recommended ? int32_t(recommended->IsBest) : -1;
  }
  int32_t Trend(const std::string& id) const {
    if (!Context) return 0;
    return int32_t(Context->TrendingToons.end() - std::ranges::find(Context->TrendingToons, id));
  }
};

std::array<int32_t, 4> KeysOf(Option option, const GICharacterAttributeData& character, const Circumstances& now) {
  const std::string& id = character.GameItem->Id();
  switch (option) {
    case Option::Power:
      return {now.CanFight(id), character.Power(), character.Quality(), character.Rarity()};
    case Option::Featured:
      return {now.CanFight(id), now.Recommendation(id), character.Power()};
    case Option::Rank:
      return {now.CanFight(id), character.Quality(), character.Level(), character.Rarity()};
    case Option::LevelUp:
      return {now.CanFight(id), character.Level(), character.Quality(), character.Rarity()};
    case Option::TuneUp:
      return {now.CanFight(id), character.Evolution(), character.Quality(), character.Rarity()};
    case Option::Rarity:
      return {now.CanFight(id), character.Rarity()};
    case Option::Trending:
      return {now.Trend(id), character.Power()};
  }
  return {now.CanFight(id)};
}

bool IsBefore(const Entry& a, const Entry& b, Option option) {
  if (a.Group != b.Group) return a.Group < b.Group;
  if (a.Keys != b.Keys) return a.Keys > b.Keys;
  const bool isLocked = a.Group == int32_t(State::CanUnlock) || a.Group == int32_t(State::NotUnlocked);
  return isLocked || option == Option::Rarity ? a.Name < b.Name : a.Name > b.Name;
}

}  // namespace

void TeamSelectionSorting::Sort(Option option, TeamSelectionStrategy::Strengths& characters,
                                const TeamSelectionFacade& facade) {
  const auto context = facade.CurrentContext();
  const Circumstances now{facade, context.get()};
  const bool isNamed = option != Option::Featured && option != Option::Trending;

  std::vector<Entry> entries;
  for (auto& character : characters) {
    const auto info = character ? facade.GetCharacterSelectionInfo(*character) : nullptr;
    if (!info || info->State == State::Selected) continue;
    Entry entry{.Character = character, .Group = int32_t(info->State)};
    const bool isLocked = info->State == State::CanUnlock || info->State == State::NotUnlocked;
    if (info->IsInInitialGroup && option == Option::Trending) {
      entry.Group = -1;
      entry.Keys = {-info->InitialPriority};
    } else {
      entry.Keys = KeysOf(isLocked ? Option::Rarity : option, *character, now);
      if (isNamed || isLocked) entry.Name = character->GameItem->Name();
    }
    entries.push_back(std::move(entry));
  }
  std::ranges::stable_sort(entries, [option](const Entry& a, const Entry& b) { return IsBefore(a, b, option); });
  characters.clear();
  for (Entry& entry : entries) characters.push_back(std::move(entry.Character));
}

}  // namespace Quib
