#pragma once

#include "engine/core/Object.h"

namespace Quib {

// The values of the bar on top of the screens. They follow the inventory, but while rewards fly there they count up with
// them.
class TopBarPreviewFacade : public Engine::Object {
 public:
  virtual int32_t PlayerLevel() const, MaxLevel() const;
  virtual float LevelExperience() const;  // 0..1 of the way to the next level
  virtual void UpdateFromInventory();
  virtual void ResetPreviews();  // no reward is on its way any more
};

}  // namespace Quib
