#pragma once

#include "source/Common/Bindings/Lists/BasePooledScrollableBindingStrategy.h"

namespace Quib {

// A row, in which a fixed object may stand between two items.
class PooledScrollableBindingHorizontalStrategy : public BasePooledScrollableBindingStrategy {
 public:
  PooledScrollableBindingHorizontalStrategy() : BasePooledScrollableBindingStrategy(0) {}
  void OnEnable() override;
  void MoveToRight() { MoveToEnd(); }

 protected:
  void InitializeList(Engine::ValueList items) override;
  bool HandleCycling(Engine::Vector2 position) override;

 private:
  void ResetScrollRect();
  void SetMiddleItemAsIndexPoint();
};

}  // namespace Quib
