#include "source/Features/Home/Town/HomeScreenCharactersSpawnController.h"

#include "engine/assets/Scenes.h"
#include "engine/physics/Physics.h"
#include "source/Features/Characters/Figures/CharacterObjectFactoryHomeScreen.h"
#include "source/Features/Home/Town/HomeScreenCharacterSlotInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(HomeScreenCharactersSpawnController, Engine::Component, _slotsInfo, _animationsInterval);

void HomeScreenCharactersSpawnController::HandleSceneStart() {
  _homeCharactersFacade = The<HomeScreenCharactersFacade>();
  std::vector<std::string> names;
  for (const Slot& slot : _slotsInfo) names.push_back(slot->Owner().Name);
  _homeCharactersFacade->SetupCharacters(names,
                                         Engine::Bind<&HomeScreenCharactersSpawnController::SpawnCharacters>(this));
}
void HomeScreenCharactersSpawnController::HandleDestruction() {
  for (const Handle& character : std::exchange(_characterInstanceHandles, {})) character->Free();
}
void HomeScreenCharactersSpawnController::HandleEnable() {
  if (_animationsController) _animationsController->OnSceneEnable();
}
void HomeScreenCharactersSpawnController::HandleDisable() {
  if (_animationsController) _animationsController->OnSceneDisable();
}

void HomeScreenCharactersSpawnController::SpawnCharacters(
    const HomeScreenCharactersFacade::CharactersBySlot& characters) {
  const auto slots = _homeCharactersFacade->GetIntersectedSlots(characters, _slotsInfo);
  _animationsController =
      Engine::MakeOwned<HomeScreenCharactersAnimationsController>(int32_t(slots.size()), _animationsInterval);
  const auto factory = The<CharacterObjectFactoryHomeScreen>();
  for (const auto& [characterId, slot] : slots) {
    const auto place = [this, slot](const Handle& character) { HandleCharacter(character, slot); };
    _characterInstanceHandles.push_back(factory->BuildCharacter(
        characterId, Engine::Bind(this, place), {&slot->Owner(), {}, {}}, Engine::Scenes::Layer("Home Screen")));
  }
}

void HomeScreenCharactersSpawnController::HandleCharacter(const Handle& character, const Slot& slot) {
  if (!character) return _animationsController->ExpectOneLess();
  auto& shape = character->Instance()->Require<Engine::BoxCollider>();
  shape.Center = {0, slot->ColliderOffsetY(), 0};
  shape.Size = slot->ColliderSize();
  auto& controller = character->Instance()->Require<HomeScreenCharacterController>();
  controller.Initialize(slot->Waypoints());
  _animationsController->AddCharacter(&controller);
}

}  // namespace Quib
