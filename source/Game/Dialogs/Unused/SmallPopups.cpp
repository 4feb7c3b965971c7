#include "source/Game/Dialogs/Unused/SmallPopups.h"

#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

DESCRIBE(NotEnoughActionPointsViewModel, ViewModel, OnOkClick);
DESCRIBE(NotificationViewModel, ViewModel, NotificationText);

void NotEnoughActionPointsViewModel::OnOkClick() { ClosePopup(*this); }

void NotificationViewModel::SetData(const Engine::Any& data) {
  const auto* text = data.As<std::string>();
  _data = text ? *text : "";
}
void NotificationViewModel::OnShow() {
  ViewModel::OnShow();
  NotificationText = _data;
}

}  // namespace Quib
