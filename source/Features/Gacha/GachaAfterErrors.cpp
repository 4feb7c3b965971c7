#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Game/Dialogs/ErrorNotificationViewModel.h"

namespace Quib {

// The spin that has failed would keep the wheels locked.
static const ErrorNotificationViewModel::Closing _unlock([](const ErrorConfigData&) {
  if (auto gacha = Glidan::ServiceFactory::Instance().Resolve<GachaFacade>(true)) gacha->UnlockGacha();
});

}  // namespace Quib
