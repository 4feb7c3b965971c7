#include "source/Features/Rewards/Popups/CloseOnClickBackgroundViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CloseOnClickBackgroundViewModel, ViewModel, _layerToDisable, OnClickBackground);

void CloseOnClickBackgroundViewModel::OnClickBackground() {
  if (const auto storeLink = The<StoreLinkFacade>(); storeLink->IsRunning()) {
    storeLink->CancelSession();
  } else {
    Morvent::UIManager::Instance().DisableLayer(_layerToDisable);
  }
}

}  // namespace Quib
