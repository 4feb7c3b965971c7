#pragma once

#include "engine/scene/Component.h"

namespace Quib {

ENUM(EDestroyType, WaitForMethodCall = 0, DestroyOnTimer = 1);

// Destroys an object when told to, or by itself after a while.
class ObjectDestructor : public Engine::Component {
 public:
  EDestroyType destroyType = EDestroyType::WaitForMethodCall;
  Engine::Ref<Engine::SceneObject> objectToDestroy;  // null: its own
  float timeToDestroy = 0;                           // seconds

  void DestroyObject();
  void DetroyObjectOnTime(float time);
  void HandleFrame() override;
  DESCRIBED(ObjectDestructor)
};

}  // namespace Quib
