#pragma once

#include "source/Common/Bindings/Lists/PooledScrollableBindingVerticalStrategy.h"

namespace Quib {

// A column that keeps its scroll position when its list is set again, until it is disabled.
class FixedScrollScrollableVerticalStrategy : public PooledScrollableBindingVerticalStrategy {
 public:
  void OnDisable() override;

 protected:
  BoundIndices GetStartEndIndices(const Engine::ValueList& items) override;

 private:
  bool _keepScrollPosition = false;
};

}  // namespace Quib
