#pragma once

#include "engine/ui/Layout.h"

namespace Quib {

// A row or column within another one that lies farther above than its own parent: when its size changes, that one is laid
// out again, and all above it in the frames that follow.
class NestedHorizontalOrVerticalLayoutGroup : public Engine::LineGroup {
 public:
  void MeasureWidth() override;
  void MeasureHeight() override;

 private:
  void HandleChildChange();

  Engine::Ref<NestedHorizontalOrVerticalLayoutGroup> parent;
  bool innerNode = false;  // tells its parent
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
