#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Lends the objects below it, each to one at a time: places on the stage, things that fall onto it.
class GenericProvider : public Engine::Component {
 public:
  using Loan = std::shared_ptr<Engine::Ref<Engine::SceneObject>>;  // who lets go of it gives the object back

  // One of those that nobody has, drawn anew each time. Null: not now, ask again.
  Loan Request();
  void HandleCreation() override;

 protected:
  virtual void ReturnObject(Engine::SceneObject&) {}

 private:
  void TakeBack(const Engine::Ref<Engine::SceneObject>& object);

  float _queueDelay = 0;  // real seconds from one to the next
  double _nextTime = 0;
  std::vector<Engine::Ref<Engine::SceneObject>> _available;
  DESCRIBED(GenericProvider)
};

// What falls onto those who leave. Each thing flies back to where it was.
class IdleMissionPropProvider : public GenericProvider {
 protected:
  void ReturnObject(Engine::SceneObject& prop) override;
  DESCRIBED(IdleMissionPropProvider)
};

}  // namespace Quib
