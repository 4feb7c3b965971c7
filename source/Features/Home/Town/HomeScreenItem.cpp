#include "source/Features/Home/Town/HomeScreenItem.h"

namespace Quib {

DESCRIBE(BaseHomeScreenItem, ViewModel);
DESCRIBE(EmptyHomeScreenItem, BaseHomeScreenItem);

void BaseHomeScreenItem::CheckInitialized() {
  if (!std::exchange(_initialized, true)) Initialize();
}

void BaseHomeScreenItem::OnShow() {
  CheckInitialized();
  if (!_isUnlocked || std::exchange(_isBeingShown, true)) return;
  ViewModel::OnShow();
  OnEnterHomeScreen();
}
void BaseHomeScreenItem::OnHide() {
  if (!_isUnlocked || !std::exchange(_isBeingShown, false)) return;
  OnBeforeLeaveHomeScreen();
  ViewModel::OnHide();
}

}  // namespace Quib
