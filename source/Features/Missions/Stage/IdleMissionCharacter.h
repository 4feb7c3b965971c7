#pragma once

#include "engine/physics/Physics.h"
#include "source/Features/Home/Town/IInteractable.h"
#include "source/Features/Missions/Stage/GenericProvider.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class CharacterInstanceHandle;
class MissionsCharacterObjectFactory;

// A character on the missions' stage. He walks from place to place and rests in between, until something falls on his
// head and he is gone. A tap on him while he rests makes him show off.
class IdleMissionCharacter : public Engine::Component, public IInteractable {
 public:
  void Enter(MissionsCharacterObjectFactory& factory, const std::string& characterId,
             const Engine::Ref<GenericProvider>& waypoints);
  void Leave(const Engine::Ref<IdleMissionPropProvider>& props);  // whom nobody has seen yet goes at once
  void Remove();                                                  // without a farewell

  void NotifyFocus() override {}
  void NotifyLostFocus() override {}
  void NotifyClick() override;

 private:
  using Figure = std::shared_ptr<CharacterInstanceHandle>;

  void HandleFigure(const Figure& figure);
  Engine::Routine WalkAbout();
  Engine::Routine SayFarewell(Engine::Ref<IdleMissionPropProvider> props);
  void Rest();
  void LookAtAudience();
  void PlayAnimation(Engine::NameId trigger);

  float _minTimeRandom = 5, _maxTimeRandom = 20;  // seconds of a rest
  float _timePropFalling = 1;                     // seconds between his foreboding and the fall
  Engine::Ref<Engine::SceneObject> _characterPivot, _propPivot;
  Engine::Ref<Engine::Animator> _animator;  // of his end
  Engine::Ref<Engine::Walker> _agent;

  Engine::Ref<GenericProvider> _waypoints;
  Figure _figure;
  bool _isSeen = false, _isLeaving = false;
  bool _isResting = false;
  double _restsUntil = 0;
  Engine::RoutineHandle _life;
  DESCRIBED(IdleMissionCharacter)
};

}  // namespace Quib
