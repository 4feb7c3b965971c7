#pragma once

#include "source/Common/Bindings/Lists/BasePooledScrollableBindingStrategy.h"

namespace Quib {

// The strategy for a column. Screens can derive from it to change when views move.
class PooledScrollableBindingVerticalStrategy : public BasePooledScrollableBindingStrategy {
 public:
  PooledScrollableBindingVerticalStrategy() : BasePooledScrollableBindingStrategy(1) {}
  void OnEnable() override;
  void MoveToBottom() { MoveToEnd(); }
  virtual void SetScrollRectYPivot(float value) { SetPivot(value); }

 protected:
  BoundIndices GetStartEndIndices(const Engine::ValueList& items) override;
  virtual bool ShouldCycleItemsUp(Engine::Vector2 position);
  virtual bool ShouldCycleItemsDown(Engine::Vector2 position);

 private:
  bool ShouldCycle(bool toEnd, Engine::Vector2 position) final;
};

}  // namespace Quib
