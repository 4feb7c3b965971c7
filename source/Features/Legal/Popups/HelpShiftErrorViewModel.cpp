#include "source/Features/Legal/Popups/HelpShiftErrorViewModel.h"

#include "engine/device/Device.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Home/HomeStates.h"
#include "source/Features/Legal/HelpFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(HelpShiftErrorViewModel, InitializableViewModel, DeviceIdBinding, OnShowHelpPressed);

void HelpShiftErrorViewModel::SetUIActive(bool active) {
  const auto listener = Engine::Bind<&HelpShiftErrorViewModel::ErrorHandler>(this);
  if (active) {
    _hasActivatedOnce = true;
    Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(listener);
  } else {
    Morvent::MessageRouter::RemoveListener<ErrorNotificationMessage>(listener);
  }
}

void HelpShiftErrorViewModel::OnShow() {
  InitializableViewModel::OnShow();
  DeviceIdBinding = Engine::Device().UniqueId;
}

void HelpShiftErrorViewModel::ErrorHandler(const ErrorNotificationMessage& message) {
  const auto& configuration = message.ErrorConfigData;
  if (!configuration || configuration->PopupType != ErrorPopupType::CallCustomerService) return;
  Morvent::UIManager::Instance().ChangeState(HomeStates::ERROR_CUSTOMER_SERVICE_POPUP);
}

void HelpShiftErrorViewModel::OnShowHelpPressed() { The<HelpFacade>()->RequestSupport(false); }

}  // namespace Quib
