#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Sets the position of its object.
class PositionBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;  // none: the origin
  void UpdatePosition(Engine::Vector3 position);
  Engine::Vector3 GetCurrentPosition() const;
  Engine::Vector3 GetFinalPosition(Engine::Vector3 current, Engine::Vector3 target) const;

 private:
  bool _localPosition = true;                               // otherwise the world position
  bool _updateX = true, _updateY = true, _updateZ = true;   // the other axes stay
  float _appendPosX = 0, _appendPosY = 0, _appendPosZ = 0;  // added at each value, also on an axis that stays
  DESCRIBED(PositionBinding)
};

}  // namespace Quib
