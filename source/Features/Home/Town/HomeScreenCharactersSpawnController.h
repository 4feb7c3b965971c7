#pragma once

#include "source/Features/Home/Town/HomeScreenCharactersAnimationsController.h"
#include "source/Features/Home/Town/HomeScreenCharactersFacade.h"

namespace Quib {

class CharacterInstanceHandle;

// Loads some characters into the town, each in the place that the server allows for it.
class HomeScreenCharactersSpawnController : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleDestruction() override;

 private:
  using Slot = HomeScreenCharactersFacade::Slot;
  using Handle = std::shared_ptr<CharacterInstanceHandle>;

  void SpawnCharacters(const HomeScreenCharactersFacade::CharactersBySlot& characters);
  void HandleCharacter(const Handle& character, const Slot& slot);

  std::vector<Slot> _slotsInfo;
  float _animationsInterval = 5;  // seconds
  Engine::Ref<HomeScreenCharactersFacade> _homeCharactersFacade;
  std::vector<Handle> _characterInstanceHandles;
  // Null until the characters are chosen.
  Engine::Owned<HomeScreenCharactersAnimationsController> _animationsController;
  DESCRIBED(HomeScreenCharactersSpawnController)
};

}  // namespace Quib
