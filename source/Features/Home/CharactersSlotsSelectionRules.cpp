#include "source/Features/Home/CharactersSlotsSelectionRules.h"

#include <algorithm>

#include "source/Features/Home/HomeScreenServiceOnline.h"

namespace Quib {

CharactersSlotsSelectionRules::CharactersBySlot CharactersSlotsSelectionRules::SelectCharacters(
    const std::vector<std::string>& sceneSlots) {
  static constexpr size_t preferredIndex = 1;
  for (const std::string& slot : sceneSlots) AddOverrideCharacter(slot);
  for (size_t index = 0; index < sceneSlots.size(); ++index) {
    const std::string& slot = sceneSlots[index];
    if (_result.contains(slot)) continue;
    if (index != preferredIndex || !TryPlace(slot, _characters.Preferred)) AddDefaultCharacter(slot);
  }
  return _result;
}

bool CharactersSlotsSelectionRules::IsPlaced(const std::string& character) const {
  return std::ranges::any_of(_result, [&](const auto& placed) { return placed.second == character; });
}

// False if the player doesn't have the character, or it already stands elsewhere.
bool CharactersSlotsSelectionRules::TryPlace(const std::string& slot, const std::string& character) {
  if (_characters.Unlocked.erase(character) == 0) return false;
  _result[slot] = character;
  return true;
}

// Characters of events are also shown to players who don't have them.
void CharactersSlotsSelectionRules::AddOverrideCharacter(const std::string& slot) {
  if (_result.contains(slot)) return;
  const std::vector<std::string> wanted = _slots.GetOverrideCharacters(slot);
  if (std::ranges::any_of(wanted, [&](const std::string& character) { return TryPlace(slot, character); })) return;
  const auto other =
      std::ranges::find_if_not(wanted, [&](const std::string& character) { return IsPlaced(character); });
  if (other != wanted.end()) _result[slot] = *other;
}

void CharactersSlotsSelectionRules::AddDefaultCharacter(const std::string& slot) {
  const auto wanted = _slots.Default.find(slot);
  if (wanted == _slots.Default.end()) return;
  if (wanted->second.contains(_characters.MostPowerful) && TryPlace(slot, _characters.MostPowerful)) return;
  std::vector<std::string> candidates;
  std::ranges::set_intersection(wanted->second, _characters.Unlocked, std::back_inserter(candidates));
  if (!candidates.empty()) TryPlace(slot, candidates[_random() % candidates.size()]);
}

}  // namespace Quib
