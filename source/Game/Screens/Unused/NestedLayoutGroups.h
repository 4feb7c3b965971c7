#pragma once

#include "engine/ui/Layout.h"

namespace Quib {

// A row or column for use within another one that isn't its direct parent. When its size changes, `parent` is laid out
// again, and in the following frames all above it.
class NestedHorizontalOrVerticalLayoutGroup : public Engine::LineGroup {
 public:
  void MeasureWidth() override;
  void MeasureHeight() override;

 private:
  void HandleChildChange();

  Engine::Ref<NestedHorizontalOrVerticalLayoutGroup> parent;
  bool innerNode = false;  // tells `parent` when its size changes
  DESCRIBED(NestedHorizontalOrVerticalLayoutGroup)
};
class NestedHorizontalLayoutGroup : public NestedHorizontalOrVerticalLayoutGroup {
  DESCRIBED(NestedHorizontalLayoutGroup)
};
class NestedVerticalLayoutGroup : public NestedHorizontalOrVerticalLayoutGroup {
 public:
  NestedVerticalLayoutGroup() { IsVertical = true; }
  DESCRIBED(NestedVerticalLayoutGroup)
};

}  // namespace Quib
