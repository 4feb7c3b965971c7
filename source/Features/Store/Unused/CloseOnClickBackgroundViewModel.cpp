#include "source/Features/Store/Unused/CloseOnClickBackgroundViewModel.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Store/StoreLinkFacade.h"

namespace Quib {

DESCRIBE(CloseOnClickBackgroundViewModel, ViewModel, _layerToDisable, OnClickBackground);

void CloseOnClickBackgroundViewModel::OnClickBackground() {
  auto storeLink = Glidan::ServiceFactory::Instance().Resolve<StoreLinkFacade>(true);
  if (storeLink && storeLink->IsRunning()) {
    storeLink->CancelSession();
  } else {
    Morvent::UIManager::Instance().DisableLayer(_layerToDisable);
  }
}

}  // namespace Quib
