#include "source/Features/Missions/Stage/IdleMissionCharacter.h"

#include "engine/core/Random.h"
#include "source/Common/Animation/Play.h"
#include "source/Features/Missions/Stage/MissionsCharacterObjectFactory.h"

namespace Quib {

DESCRIBE(IdleMissionCharacter, Engine::Component, _minTimeRandom, _maxTimeRandom, _timePropFalling, _characterPivot,
         _propPivot, _animator, _agent);

// ---- Entering and leaving

void IdleMissionCharacter::Enter(MissionsCharacterObjectFactory& factory, const std::string& characterId,
                                 const Engine::Ref<GenericProvider>& waypoints) {
  _waypoints = waypoints;
  _figure = factory.BuildCharacter(characterId, Engine::Bind<&IdleMissionCharacter::HandleFigure>(this),
                                   {_characterPivot, {}, {}}, Owner().Layer);
}

void IdleMissionCharacter::HandleFigure(const Figure& figure) {
  if (!figure) return;
  _isLoaded = true;
  _life = StartRoutine(WalkAbout());
}

void IdleMissionCharacter::Leave(const Engine::Ref<IdleMissionPropProvider>& props) {
  if (!_isLoaded) return Remove();
  if (std::exchange(_isLeaving, true)) return;
  StopRoutine(_life);
  _life = StartRoutine(PlayDeparture(props));
}

void IdleMissionCharacter::Remove() {
  StopRoutine(_life);  // the routine holds a place or a thing, which must be given back before the object is destroyed
  Engine::Destroy(&Owner());
}

// ---- The character's routines

Engine::Routine IdleMissionCharacter::WalkAbout() {
  GenericProvider::Loan place;
  while (true) {
    GenericProvider::Loan next;
    co_await Engine::Until([&] { return (next = _waypoints->Request()) != nullptr; });
    place = std::move(next);
    _isResting = false;
    PlayAnimation("walking");
    _agent->GoTo((*place)->Position());
    co_await Engine::Until([this] { return !_agent->HasPath(); });
    LookAtAudience();
    PlayAnimation("idle");
    Rest();
    co_await Engine::Until([this] { return Engine::Time::Now() > _restsUntil; });
  }
}

void IdleMissionCharacter::Rest() {
  _isResting = true;
  _restsUntil = Engine::Time::Now() + Engine::Random::Range(_minTimeRandom, _maxTimeRandom);
}

void IdleMissionCharacter::NotifyClick() {
  if (_isResting && !_isLeaving) {
    Rest();
    PlayAnimation("unlock");
  }
  OnClick.Raise();
}

Engine::Routine IdleMissionCharacter::PlayDeparture(Engine::Ref<IdleMissionPropProvider> props) {
  _agent->Stop();
  LookAtAudience();
  PlayAnimation("idle");
  GenericProvider::Loan prop;
  co_await Engine::Until([&] { return (prop = props->Request()) != nullptr; });
  PlayAnimation("badFeeling");
  co_await Engine::RealSeconds(_timePropFalling);
  (*prop)->SetParent(_propPivot, false);
  if (const auto fall = (*prop)->Find<Engine::ClipPlayer>()) fall->Play();
  co_await Play(_animator, "exit", "Gone");
  prop.reset();
  Engine::Destroy(&Owner());
}

void IdleMissionCharacter::LookAtAudience() { Owner().SetAngles({0, 180, 0}); }

void IdleMissionCharacter::PlayAnimation(Engine::NameId trigger) {
  const auto animator = _characterPivot->FindBelow<Engine::Animator>();
  if (!animator) return;
  animator->OffScreenMode = "Always";
  animator->SetTrigger(trigger);
}

}  // namespace Quib
