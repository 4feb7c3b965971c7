#include "source/Features/Gadgets/Popups/GadgetsBlockSystemPopupViewModel.h"

#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GadgetsBlockSystemPopupViewModel, ViewModel, BlockReasons, ClosePopup);
DESCRIBE(GadgetBlockReasonViewModel, ViewModel, BlockedFeature);

void GadgetsBlockSystemPopupViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* id = data.As<std::string>();
  _characterId = id ? *id : "";
}
void GadgetsBlockSystemPopupViewModel::OnShow() {
  ViewModel::OnShow();
  BlockReasons = The<GadgetService>()->GetBlockedReasons(_characterId);
}
void GadgetsBlockSystemPopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }

void GadgetBlockReasonViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* feature = data.As<std::string>();
  BlockedFeature = feature ? *feature : "";
}

}  // namespace Quib
