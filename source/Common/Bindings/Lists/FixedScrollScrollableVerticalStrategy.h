#pragma once

#include "source/Common/Bindings/Lists/PooledScrollableBindingVerticalStrategy.h"

namespace Quib {

// A column that stays where the player is when its list is given again, until it is switched off.
class FixedScrollScrollableVerticalStrategy : public PooledScrollableBindingVerticalStrategy {
 public:
  void OnDisable() override;

 protected:
  BoundIndices GetStartEndIndices(const Engine::ValueList& items) override;

 private:
  bool _keepScrollPosition = false;
};

}  // namespace Quib
