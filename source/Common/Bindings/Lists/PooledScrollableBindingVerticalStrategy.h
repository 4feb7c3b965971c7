#pragma once

#include "source/Common/Bindings/Lists/BasePooledScrollableBindingStrategy.h"

namespace Quib {

// A column. Screens derive from it to decide otherwise when views move.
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
