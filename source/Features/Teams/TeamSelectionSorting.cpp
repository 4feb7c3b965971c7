#include "source/Features/Teams/TeamSelectionSorting.h"

#include <algorithm>

#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/ModeTeamSelectionContexts.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerState.h"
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

// What the comparison needs besides the character.
struct Circumstances {
  const TeamSelectionFacade& Facade;
  std::shared_ptr<EnduranceTowerState> Tower;  // none: the team isn't for a tower
  const ZaphSetAttackerContext* Zaph;          // null: the team isn't for a Zaph event

  int32_t IsAlive(const std::string& id) const {
    if (!Tower) return 1;
    const auto state = Tower->PlayerCollection.find(id);
    return state == Tower->PlayerCollection.end() || state->second.IsAlive ? 1 : -1;
  }
  int32_t Recommendation(const std::string& id) const {
    const RecommendedCharacter* recommended = Facade.GetCharacterRecommendationInfo(id);
    return recommended ? int32_t(recommended->IsBest) : -1;
  }
  int32_t Trend(const std::string& id) const {
    if (!Zaph) return 0;
    return int32_t(Zaph->TrendingToons.end() - std::ranges::find(Zaph->TrendingToons, id));
  }
};

std::array<int32_t, 4> KeysOf(Option option, const GICharacterAttributeData& character, const Circumstances& now) {
  const std::string& id = character.GameItem->Id();
  switch (option) {
    case Option::Power:
      return {now.IsAlive(id), character.Power(), character.Quality(), character.Rarity()};
    case Option::Featured:
      return {now.IsAlive(id), now.Recommendation(id), character.Power()};
    case Option::Rank:
      return {now.IsAlive(id), character.Quality(), character.Level(), character.Rarity()};
    case Option::LevelUp:
      return {now.IsAlive(id), character.Level(), character.Quality(), character.Rarity()};
    case Option::TuneUp:
      return {now.IsAlive(id), character.Evolution(), character.Quality(), character.Rarity()};
    case Option::Rarity:
      return {now.IsAlive(id), character.Rarity()};
    case Option::Trending:
      return {now.Trend(id), character.Power()};
  }
  return {now.IsAlive(id)};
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
  Circumstances now{.Facade = facade, .Zaph = dynamic_cast<const ZaphSetAttackerContext*>(context.get())};
  if (context && context->TeamSelectionKind == ETeamSelectionKind::EnduranceTower) {
    const auto towers = Glidan::ServiceFactory::Instance().Resolve<EnduranceTowerFacade>(true);
    if (towers) now.Tower = towers->GetCurrentEventState();
  }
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
