/*
 * Compares its size before and after each measurement and passes a change up the chain of `parent`
 * groups, one level per frame.
 */
#include "source/Game/Screens/Unused/NestedLayoutGroups.h"

#include "framework/Frames/EventProxy.h"

namespace Quib {

DESCRIBE(NestedHorizontalOrVerticalLayoutGroup, Engine::LineGroup, parent, innerNode);
DESCRIBE(NestedHorizontalLayoutGroup, NestedHorizontalOrVerticalLayoutGroup);
DESCRIBE(NestedVerticalLayoutGroup, NestedHorizontalOrVerticalLayoutGroup);

void NestedHorizontalOrVerticalLayoutGroup::MeasureWidth() {
  const Engine::LayoutSize before = SizeAlong(0);
  LineGroup::MeasureWidth();
  // Telling `parent` without a change would ask for a new layout after each measurement.
  if (innerNode && parent && SizeAlong(0) != before) parent->HandleChildChange();
}
void NestedHorizontalOrVerticalLayoutGroup::MeasureHeight() {
  const Engine::LayoutSize before = SizeAlong(1);
  LineGroup::MeasureHeight();
  if (innerNode && parent && SizeAlong(1) != before) parent->HandleChildChange();
}

void NestedHorizontalOrVerticalLayoutGroup::HandleChildChange() {
  Engine::MarkLayout(GetRect());
  if (!parent) return;
  // If A is within B and B within C, a change in A marks B now and C in the next frame. The chain
  // ends at a group without a parent, so it must not form a loop.
  Morvent::EventProxy::InvokeNextFrame(
      Engine::Bind<&NestedHorizontalOrVerticalLayoutGroup::HandleChildChange>(&*parent));
}

}  // namespace Quib
