#include "source/Game/Dialogs/SmallPopups.h"

#include "engine/Application.h"
#include "engine/device/Device.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Dialogs/DialogMessages.h"

namespace Quib {

DESCRIBE(NotEnoughActionPointsViewModel, ViewModel, OnOkClick);
DESCRIBE(NotificationViewModel, ViewModel, NotificationText);
DESCRIBE(QuitGamePopupViewModel, ViewModel, OnQuitGamePressed);

void NotEnoughActionPointsViewModel::OnOkClick() { ClosePopup(*this); }

void NotificationViewModel::SetData(const Engine::Any& data) {
  const auto* text = data.As<std::string>();
  _data = text ? *text : "";
}
void NotificationViewModel::OnShow() {
  ViewModel::OnShow();
  NotificationText = _data;
}

void QuitGamePopupViewModel::OnQuitGamePressed() {
  ClosePopup(*this);
  HandleQuitGameRequest();
}
void QuitGamePopupViewModel::HandleQuitGameRequest() {
  Morvent::MessageRouter::RaiseMessage(QuitApplicationMessage{});
  if (Engine::Device().Platform == Engine::Platform::Android) {
    Engine::MoveToBackground();
  } else {
    Engine::Application::Quit();
  }
}

}  // namespace Quib
