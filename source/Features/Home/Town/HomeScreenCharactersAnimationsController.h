#pragma once

#include "engine/core/Routine.h"
#include "source/Features/Home/Town/HomeScreenCharacterController.h"

namespace Quib {

// Every few seconds lets one of the visible characters walk or show off.
class HomeScreenCharactersAnimationsController : public Engine::Object {
 public:
  using Character = Engine::Ref<HomeScreenCharacterController>;

  HomeScreenCharactersAnimationsController(int32_t totalCharacters, float animationsInterval)
      : _totalCharacters(totalCharacters), _interval(Engine::Seconds(animationsInterval)) {}

  void AddCharacter(const Character& character);  // starts when the last expected character has been added
  void ExpectOneLess();                           // one character fewer is expected
  bool CanPlayCharactersMovement() const {
    return _totalCharacters > 0 && _characters.size() == size_t(_totalCharacters);
  }
  void PlayNextMovement();
  void OnSceneEnable();  // puts all characters back to their first places
  void OnSceneDisable();

 private:
  Engine::Routine MoveRandomCharacter();
  HomeScreenCharacterController::State GetCharacterState(const HomeScreenCharacterController& character) const;

  std::vector<Character> _characters;
  int32_t _totalCharacters;
  const Engine::Wait _interval;
  const HomeScreenCharacterController::State _movingState = std::make_shared<HomeScreenCharacterMovingState>();
  const HomeScreenCharacterController::State _tauntingState = std::make_shared<HomeScreenCharacterTauntingState>();
  Engine::RoutineHandle _update;
};

}  // namespace Quib
