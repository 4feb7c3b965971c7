#include "source/Features/Teams/Team.h"

#include <algorithm>

#include "source/Features/Characters/GICharacterAttributeData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

static std::string IdOf(const Team::Character& character) {
  return character && character->GameItem ? character->GameItem->Id() : "";
}

void Team::PutCharacterInSlot(int32_t slotIndex, Character character) {
  if (slotIndex < 0 || size_t(slotIndex) >= Slots) return;
  _characters[size_t(slotIndex)] = std::move(character);
  CharacterIds.clear();
  for (const Character& one : _characters) CharacterIds.push_back(IdOf(one));
}

void Team::Clear() {
  Id.clear(), Name.clear(), Badge.clear(), TeamConfigId.clear();
  Priority = -1;
  CharacterIds.clear();
  _characters = {};
}

Team::Character Team::GetCharacterAtSlot(int32_t slotIndex) const {
  return slotIndex >= 0 && size_t(slotIndex) < Slots ? _characters[size_t(slotIndex)] : nullptr;
}

bool Team::HasCharacter(const std::string& id) const {
  return std::ranges::find(CharacterIds, id) != CharacterIds.end();
}

int32_t Team::GetNumberOfCharacters() const {
  return int32_t(std::ranges::count_if(_characters, [](const Character& one) { return one != nullptr; }));
}

std::vector<std::string> Team::GetCharacterIds(bool includeEmptySlots, bool includePredefinedAttackers) const {
  std::vector<std::string> ids;
  for (const Character& one : _characters) {
    if (!one && !includeEmptySlots) continue;
    bool isPredefined = dynamic_cast<const PredefinedAttackerCharacterAttributeData*>(one.get()) != nullptr;
    if (!isPredefined || includePredefinedAttackers) ids.push_back(IdOf(one));
  }
  return ids;
}

}  // namespace Quib
