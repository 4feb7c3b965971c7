#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Random.h"
#include "source/Features/Home/CharactersSlotsSelectionRules.h"

namespace Quib {

class CharacterDataInfo;
struct HomeScreenCharacterSlotInfo;

// Chooses the characters that stand in the town.
class HomeScreenCharactersFacade : public Engine::Object {
 public:
  using CharactersBySlot = CharactersSlotsSelectionRules::CharactersBySlot;
  using Slot = Engine::Ref<HomeScreenCharacterSlotInfo>;
  using Characters = std::vector<std::shared_ptr<CharacterDataInfo>>;

  void SetupCharacters(const std::vector<std::string>& sceneSlots,
                       Engine::Callback<void(const CharactersBySlot&)> chosen);
  std::map<std::string, Slot> GetIntersectedSlots(const CharactersBySlot& characters,
                                                  const std::vector<Slot>& slots) const;  // by character

  static std::string GetMostPowerfulCharacter(const Characters& characters);  // empty: the player has no characters
  // One of the player's favourites, always the same one while the game runs. Empty: there is none besides `except`.
  std::string GetRandomUnlockedPreferredCharacter(const std::set<std::string>& unlocked, const std::string& except);

 private:
  const uint32_t _seed = Engine::Random::Seed();
  std::mt19937 _random{_seed};
};

}  // namespace Quib
