#include "source/Game/Dialogs/QuitGamePopupViewModel.h"

#include "engine/Application.h"
#include "engine/device/Device.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Dialogs/DialogMessages.h"

namespace Quib {

DESCRIBE(QuitGamePopupViewModel, ViewModel, OnQuitGamePressed);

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
