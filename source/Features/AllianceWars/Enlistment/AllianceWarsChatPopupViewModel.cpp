#include "source/Features/AllianceWars/Enlistment/AllianceWarsChatPopupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

DESCRIBE(AllianceWarsChatPopupViewModel, ViewModel, OnClosePopUp);

void AllianceWarsChatPopupViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  if (const auto* state = data.As<std::string>()) _previousUIState = *state;
}

// Only a popup has to be opened again. The screen below is still there, and may belong to the next phase by now.
void AllianceWarsChatPopupViewModel::OnClosePopUp() {
  auto& screens = Morvent::UIManager::Instance();
  constexpr int32_t layer = UILayerConstants::LAYER_ONE;
  const bool hadPopup = UIManagerUtils::IsAtOnLayer(_previousUIState) == layer;
  hadPopup ? screens.ChangeState(_previousUIState) : screens.DisableLayer(layer);
}

}  // namespace Quib
