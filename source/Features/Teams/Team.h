#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

class GICharacterAttributeData;

// One team of the player: who stands where, and what it is called if he has saved it.
class Team : public Engine::Object {
 public:
  using Character = std::shared_ptr<GICharacterAttributeData>;
  static constexpr size_t Slots = 4;

  std::string Id;  // of a saved team; "": it never was
  std::string Name, Badge;
  int8_t Priority = -1;                   // its place among the saved ones
  std::string TeamConfigId;               // the ready-made team that it was copied from
  std::vector<std::string> CharacterIds;  // by slot; "": an empty one

  void PutCharacterInSlot(int32_t slotIndex, Character character);  // none: empties it
  void Clear();

  Character GetCharacterAtSlot(int32_t slotIndex) const;  // none: there is nobody
  const std::array<Character, Slots>& GetCharactersAttributeData() const { return _characters; }
  bool HasCharacter(const std::string& id) const;
  int32_t GetNumberOfCharacters() const;
  std::vector<std::string> GetCharacterIds(bool includeEmptySlots, bool includePredefinedAttackers) const;

 private:
  std::array<Character, Slots> _characters;
};

}  // namespace Quib
