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

// A character on the missions' stage. It walks from place to place and rests in between. When it leaves, something
// falls on its head and it disappears. A tap on a resting character plays a special animation.
class IdleMissionCharacter : public Engine::Component, public IInteractable {
 public:
  void Enter(MissionsCharacterObjectFactory& factory, const std::string& characterId,
             const Engine::Ref<GenericProvider>& waypoints);
  // A character whose model isn't loaded yet disappears at once.
  void Leave(const Engine::Ref<IdleMissionPropProvider>& props);
  void Remove();  // without the falling thing

  void NotifyFocus() override {}
  void NotifyLostFocus() override {}
  void NotifyClick() override;

 private:
  using Figure = std::shared_ptr<CharacterInstanceHandle>;

  void HandleFigure(const Figure& figure);
  Engine::Routine WalkAbout();
  Engine::Routine PlayDeparture(Engine::Ref<IdleMissionPropProvider> props);
  void Rest();
  void LookAtAudience();
  void PlayAnimation(Engine::NameId trigger);

  float _minTimeRandom = 5, _maxTimeRandom = 20;  // how long a character rests, in seconds
  float _timePropFalling = 1;                     // seconds between the character's "bad feeling" clip and the fall
  Engine::Ref<Engine::SceneObject> _characterPivot, _propPivot;
  Engine::Ref<Engine::Animator> _animator;  // plays the character's disappearance
  Engine::Ref<Engine::Walker> _agent;

  Engine::Ref<GenericProvider> _waypoints;
  Figure _figure;
  bool _isLoaded = false;
  bool _isLeaving = false, _isResting = false;
  double _restsUntil = 0;
  Engine::RoutineHandle _life;  // the routine for its walks, or for its departure
  DESCRIBED(IdleMissionCharacter)
};

}  // namespace Quib
