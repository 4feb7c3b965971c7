#include "source/Features/Collection/RosterFilterSets.h"

#include <algorithm>
#include <bit>

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/ToonTagsEvent.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"

namespace Quib {

// The parts of the battle data's tags that name their category.
static constexpr std::pair<const char*, const char*> _tagCategories[] = {
    {RosterFilterSets::ARCHETYPE_CATEGORY, "_archetype_"},
    {RosterFilterSets::REGION_CATEGORY, "_region_"},
    {RosterFilterSets::THEME_CATEGORY, "_theme_"},
    {RosterFilterSets::RACE_CATEGORY, "_race_"}};

// ---- The values of each character

void RosterFilterSets::Add(const char* category, const std::string& value) {
  if (!_indexByValue.try_emplace(value, _values.size()).second) return;
  auto home = std::ranges::find(_categories, category, &Category::Id);
  home->Values.push_back(value);
  _values.push_back({value, 1u << (home - _categories.begin())});
}
void RosterFilterSets::Add(const char* category, const std::string& value, std::vector<size_t>& characterValues) {
  Add(category, value);
  characterValues.push_back(_indexByValue.at(value));
}

void RosterFilterSets::Read(const Characters& characters, const Engine::Ref<LiveOpsEventFacade>& liveOpsEventFacade) {
  *this = {};
  const int32_t featured = liveOpsEventFacade ? liveOpsEventFacade->ToonTagsEventsCount() : 0;
  for (const char* id :
       {AVAILABLE_CATEGORY, ARCHETYPE_CATEGORY, REGION_CATEGORY, THEME_CATEGORY, RACE_CATEGORY, FAMILY_CATEGORY}) {
    _categories.push_back({id, {}});
  }
  if (featured > 0) _categories.push_back({FEATURED_CATEGORY, {}});
  Add(AVAILABLE_CATEGORY, UNLOCKED_ID);
  Add(AVAILABLE_CATEGORY, LOCKED_ID);

  const auto battleData = VadovDataProviderFactory::GetFactory();
  std::vector<ToonTagsEventInfo> events;
  for (const auto& character : characters) {
    std::vector<size_t>& values = _byCharacterId[character->GameItemId()];
    if (battleData) {
      const auto data = battleData->GetCharacterDataProvider()->GetCharacterData(character->GameItemId());
      for (const std::string& tag : data->StatsScreenTags) {
        for (const auto& [category, mark] : _tagCategories) {
          if (tag.find(mark) != std::string::npos) Add(category, tag, values);
        }
      }
    }
    const std::string family = character->GetFamilyName();
    if (!family.empty()) Add(FAMILY_CATEGORY, FAMILY_TAG + family, values);
    if (featured < 1) continue;
    events.clear();
    liveOpsEventFacade->GetEventInfosByCharacterHashIdNonAlloc(character->GameItemId(), events);
    for (const ToonTagsEventInfo& event : events) Add(FEATURED_CATEGORY, event.Title, values);
  }
  for (int32_t place = featured; featured > 0 && place < MIN_FEATURED_FILTER_COUNT; ++place) {
    Add(FEATURED_CATEGORY, EMPTY_SPACE_IDENTIFIER + std::to_string(place - featured - MIN_FEATURED_FILTER_COUNT));
  }
}

std::vector<size_t> RosterFilterSets::ValuesOf(const CharacterDataInfo& character) const {
  std::vector<size_t> values;
  if (auto found = _byCharacterId.find(character.GameItemId()); found != _byCharacterId.end()) values = found->second;
  auto available = _indexByValue.find(character.Unlocked() ? UNLOCKED_ID : LOCKED_ID);
  if (available != _indexByValue.end()) values.push_back(available->second);
  return values;
}

bool RosterFilterSets::Has(const std::string& category, const std::string& value) const {
  const auto home = std::ranges::find(_categories, category, &Category::Id);
  return home != _categories.end() && std::ranges::find(home->Values, value) != home->Values.end();
}

// ---- Filtering

// Selected values that no longer exist, such as those of an ended event, are ignored.
RosterFilterSets::Wanted RosterFilterSets::Find(const Selection& selection) const {
  Wanted wanted{.Values = std::vector<bool>(_values.size())};
  for (const auto& [category, values] : selection) {
    for (const std::string& value : values) {
      auto place = _indexByValue.find(value);
      if (place == _indexByValue.end()) continue;
      wanted.Values[place->second] = true;
      wanted.Categories |= _values[place->second].Category;
    }
  }
  return wanted;
}

// Returns the categories in which the character has none of the wanted values.
uint32_t RosterFilterSets::MissedBy(const std::vector<size_t>& values, const Wanted& wanted) const {
  uint32_t missed = wanted.Categories;
  for (size_t value : values) {
    if (wanted.Values[value]) missed &= ~_values[value].Category;
  }
  return missed;
}

RosterFilterSets::Characters RosterFilterSets::Filter(const Characters& characters, const Selection& selection) const {
  const Wanted wanted = Find(selection);
  Characters found;
  std::ranges::copy_if(characters, std::back_inserter(found),
                       [&](const auto& character) { return MissedBy(ValuesOf(*character), wanted) == 0; });
  return found;
}

// If a character matches the selection, all its values are useful. If it misses the selection in a single category,
// only its values in that category are.
std::set<std::string> RosterFilterSets::GetUsefulValues(const Characters& characters,
                                                        const Selection& selection) const {
  const Wanted wanted = Find(selection);
  std::vector<bool> isUseful(_values.size());
  for (const auto& character : characters) {
    const std::vector<size_t> values = ValuesOf(*character);
    const uint32_t missed = MissedBy(values, wanted);
    if (std::popcount(missed) > 1) continue;
    for (size_t value : values) {
      if (missed == 0 || _values[value].Category == missed) isUseful[value] = true;
    }
  }
  std::set<std::string> useful;
  for (size_t value = 0; value < _values.size(); ++value) {
    if (isUseful[value]) useful.insert(_values[value].Id);
  }
  return useful;
}

}  // namespace Quib
