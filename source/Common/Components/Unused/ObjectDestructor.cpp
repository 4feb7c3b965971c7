/*
 * Destroys the chosen object, or its own when none is chosen, either on a direct call or once a
 * countdown in frame time runs out.
 */
#include "source/Common/Components/Unused/ObjectDestructor.h"

#include "engine/core/Time.h"

namespace Quib {

DESCRIBE(ObjectDestructor, Engine::Component, destroyType, objectToDestroy, timeToDestroy, DestroyObject,
         DetroyObjectOnTime);

void ObjectDestructor::DestroyObject() { Engine::Destroy(objectToDestroy ? *objectToDestroy : Owner()); }

// Overwrites the time left, so a further call restarts the countdown.
void ObjectDestructor::DetroyObjectOnTime(float time) {
  destroyType = EDestroyType::DestroyOnTimer;
  timeToDestroy = time;
}

void ObjectDestructor::HandleFrame() {
  if (destroyType != EDestroyType::DestroyOnTimer) return;
  timeToDestroy -= Engine::Time::Delta();
  if (timeToDestroy <= 0) DestroyObject();
}

}  // namespace Quib
