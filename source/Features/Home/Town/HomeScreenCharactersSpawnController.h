#pragma once

#include "source/Features/Home/HomeScreenCharactersFacade.h"
#include "source/Features/Home/Town/HomeScreenCharactersAnimationsController.h"

namespace Quib {

class CharacterInstanceHandle;

// Brings some of the player's characters into the town, each to the place that the server has for him.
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
  Engine::Owned<HomeScreenCharactersAnimationsController> _animationsController;  // none before they are known
  DESCRIBED(HomeScreenCharactersSpawnController)
};

}  // namespace Quib
