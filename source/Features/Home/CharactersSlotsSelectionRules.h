#pragma once

#include <map>
#include <random>
#include <set>
#include <string>
#include <vector>

namespace Quib {

struct CharactersSlotsData;

// Decides which character stands in which place of the town: those of live events first, then the player's own. Each
// stands there only once.
class CharactersSlotsSelectionRules {
 public:
  using CharactersBySlot = std::map<std::string, std::string>;
  struct PlayerCharacters {
    std::set<std::string> Unlocked;
    std::string MostPowerful, Preferred;  // empty if there is none
  };

  CharactersSlotsSelectionRules(const CharactersSlotsData& slots, PlayerCharacters characters, std::mt19937& random)
      : _slots(slots), _characters(std::move(characters)), _random(random) {}
  CharactersBySlot SelectCharacters(const std::vector<std::string>& sceneSlots);

 private:
  bool IsPlaced(const std::string& character) const;
  bool TryPlace(const std::string& slot, const std::string& character);
  void AddOverrideCharacter(const std::string& slot);
  void AddDefaultCharacter(const std::string& slot);

  const CharactersSlotsData& _slots;
  PlayerCharacters _characters;  // a placed character is removed from `Unlocked`
  std::mt19937& _random;
  CharactersBySlot _result;
};

}  // namespace Quib
