#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Lends each of its child objects to one user at a time: places on the stage, or things that fall onto characters.
class GenericProvider : public Engine::Component {
 public:
  using Loan = std::shared_ptr<Engine::Ref<Engine::SceneObject>>;  // letting go of the pointer gives the object back

  // Returns a random one of the free objects; null if none is free, or if the delay isn't over.
  Loan Request();
  void HandleCreation() override;

 protected:
  virtual void ReturnObject(Engine::SceneObject&) {}

 private:
  void TakeBack(const Engine::Ref<Engine::SceneObject>& object);

  float _queueDelay = 0;  // real seconds between two loans
  double _nextTime = 0;
  std::vector<Engine::Ref<Engine::SceneObject>> _available;
  DESCRIBED(GenericProvider)
};

// Lends the things that fall onto leaving characters. A returned thing goes back to its former place.
class IdleMissionPropProvider : public GenericProvider {
 protected:
  void ReturnObject(Engine::SceneObject& prop) override;
  DESCRIBED(IdleMissionPropProvider)
};

}  // namespace Quib
