#include "engine/scene/Component.h"

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"

namespace Engine {

DESCRIBE(Component, Object);

Component::~Component() = default;

bool Component::IsActiveAndEnabled() const {
  return _isEnabled && GetLife()->IsAlive() && _owner && _owner->IsActiveInScene();
}

void Component::SetEnabled(bool isEnabled) {
  if (_isEnabled == isEnabled) return;
  _isEnabled = isEnabled;
  if (!isEnabled) {
    World::Disable(*this);
  } else if (_creation == Creation::Done && IsActiveAndEnabled()) {
    World::Enable(*this);
  }
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (!GetLife()->IsAlive() || !_owner->IsActiveInScene()) {
    Log::Error("A routine of " + TypeName(typeid(*this)) + " can't start: " + _owner->Name + " is inactive.", this);
    return {};
  }
  std::erase_if(_routines, [](const RoutineHandle& known) { return !known.IsRunning(); });
  return Routines::Start(std::move(routine), &_routines);
}

void Component::StopRoutine(const RoutineHandle& handle) { Routines::Stop(handle); }

void Component::StopAllRoutines() {
  auto routines = std::move(_routines);
  _routines.clear();
  for (const RoutineHandle& handle : routines) Routines::Stop(handle);
}

}  // namespace Engine
