#include "source/Features/Rewards/Screen/RewardAdapterViewModels.h"

#include "engine/render/Texture.h"
#include "engine/ui/UiRect.h"
#include "source/Features/Rewards/Screen/RewardWidgets.h"

namespace Quib {

DESCRIBE(RewardAdapterViewModel, InitializableViewModel);
DESCRIBE(TazoRewardAdapterViewModel, RewardAdapterViewModel, _characterPieceViewModel, _promotionRewardViewModel);
DESCRIBE(CommonRewardAdapterViewModel, RewardAdapterViewModel, _defaultViewModel, _gadgetViewModel);

void RewardAdapterViewModel::SwitchOff(const Engine::Ref<ViewModel>& widget) {
  if (!widget) return;
  if (widget->IsShown()) widget->OnHide();
  widget->Owner().SetActive(false);
}

void RewardAdapterViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  const auto widget = WidgetFor(data);
  if (const auto last = std::exchange(_lastUsedViewmodel, widget); last != widget) SwitchOff(last);
  if (!widget) return;
  widget->Owner().SetActive(true);
  widget->SetData(data);
  widget->OnShow();
}
void RewardAdapterViewModel::OnHide() {
  InitializableViewModel::OnHide();
  SwitchOff(std::exchange(_lastUsedViewmodel, nullptr));
}

void TazoRewardAdapterViewModel::Initialize() {
  SwitchOff(_characterPieceViewModel);
  SwitchOff(_promotionRewardViewModel);
}
Engine::Ref<ViewModel> TazoRewardAdapterViewModel::WidgetFor(const Engine::Any& data) const {
  if (data.As<CharacterPieceRewardData>()) return _characterPieceViewModel;
  if (data.As<PromotionRewardData>()) return _promotionRewardViewModel;
  return nullptr;
}

void CommonRewardAdapterViewModel::Initialize() {
  SwitchOff(_defaultViewModel);
  SwitchOff(_gadgetViewModel);
}
Engine::Ref<ViewModel> CommonRewardAdapterViewModel::WidgetFor(const Engine::Any& data) const {
  if (data.As<DefaultRewardData>()) return _defaultViewModel;
  if (data.As<GadgetRewardData>()) return _gadgetViewModel;
  return nullptr;
}

}  // namespace Quib
