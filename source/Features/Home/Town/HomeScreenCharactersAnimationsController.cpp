#include "source/Features/Home/Town/HomeScreenCharactersAnimationsController.h"

#include "engine/core/Random.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

using Morvent::EventProxy;

void HomeScreenCharactersAnimationsController::AddCharacter(const Character& character) {
  _characters.push_back(character);
  if (character->Owner().IsActiveInScene() && CanPlayCharactersMovement()) PlayNextMovement();
}
void HomeScreenCharactersAnimationsController::ExpectOneLess() {
  --_totalCharacters;
  if (CanPlayCharactersMovement() && _characters[0]->Owner().IsActiveInScene()) PlayNextMovement();
}

void HomeScreenCharactersAnimationsController::OnSceneEnable() {
  if (!CanPlayCharactersMovement()) return;
  for (const auto& character : _characters) character->ResetMovements();
  PlayNextMovement();
}
void HomeScreenCharactersAnimationsController::OnSceneDisable() {
  if (EventProxy::InstanceExists()) EventProxy::StopCoroutine(std::exchange(_update, {}));
}

void HomeScreenCharactersAnimationsController::PlayNextMovement() {
  _update = EventProxy::StartCoroutine(MoveRandomCharacter());
}
Engine::Routine HomeScreenCharactersAnimationsController::MoveRandomCharacter() {
  co_await _interval;
  Character character;
  while (!character || !character->IsVisible()) {
    co_await Engine::NextFrame();
    character = _characters[size_t(Engine::Random::Range(0, _totalCharacters))];
  }
  character->PlayState(GetCharacterState(*character),
                       Engine::Bind<&HomeScreenCharactersAnimationsController::PlayNextMovement>(this));
}

HomeScreenCharacterController::State HomeScreenCharactersAnimationsController::GetCharacterState(
    const HomeScreenCharacterController& character) const {
  const bool wantsToWalk = Engine::Random::Range(0, 2) == 0;
  return wantsToWalk && character.CanMove() ? _movingState : _tauntingState;
}

}  // namespace Quib
