#include "source/Features/Alliance/Search/AlliancePage.h"

namespace Quib {

DESCRIBE(AlliancePage, TabElementViewModel);

void AlliancePage::OnShow() {
  TabElementViewModel::OnShow();
  if (!_tabController) OnTabSelected(_context);
}

void AlliancePage::OnHide() {
  TabElementViewModel::OnHide();
  if (!_tabController) OnTabUnselected();
}

}  // namespace Quib
