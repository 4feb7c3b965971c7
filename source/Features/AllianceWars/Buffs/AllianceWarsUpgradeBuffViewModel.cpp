#include "source/Features/AllianceWars/Buffs/AllianceWarsUpgradeBuffViewModel.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/AllianceWars/AllianceWarsAnalyticsController.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Popup = AllianceWarsUpgradeBuffViewModel;

DESCRIBE(AllianceWarsUpgradeBuffViewModel, InitializableViewModel, Title, Subtitle, BuffDescription, BuffLevel,
         BuffPalette, BuffItems, PoolValue, PreviewPoolValue, PoolValueText, ShowPoolSlider, IsFullyUpgraded,
         ActiveSliderPanel, ActiveDonateButton, SliderValue, SliderRawValue, OnDonationSliderValueChanged,
         OnDonatePressed, OnClosePopup, _sliderAmountByStep, _centralizer);

void Popup::SetData(const Engine::Any& data) {
  if (data.As<BuffPool>()) ViewModelOf::SetData(data);
}

void Popup::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  _data->OnBuffContributionChanged.Add(Engine::Bind<&Popup::HandleContribution>(this));
  _step = 0;
  _centred.reset();
  Title = _data->BuffMap->NameLocKey;
  Subtitle = AllianceWarsConstants::STORE_ALLIANCE_ATTACK_BUFFS_SUBTITLE;
  std::vector<UpgradeBuffItem> levels;
  for (const auto& level : _data->GetOrderedBuffItems()) {
    levels.emplace_back(level, level.BuffIndex == _data->CurrentBuffIndex);
  }
  BuffItems = std::move(levels);
  Draw();
  AllianceWarsAnalyticsController::Instance().TrackUpgradeBuffsDonation(*_data, PoolValueText);
}

void Popup::OnHide() {
  ViewModelOf::OnHide();
  if (_data) _data->OnBuffContributionChanged.Remove(Engine::Bind<&Popup::HandleContribution>(this));
}

// Also updates the slider's limit, because the player may have fewer coins than before.
void Popup::Draw() {
  const auto wars = The<AllianceWarsFacade>();
  const int32_t coins = The<InventoryFacade>()->GetItemQuantity(wars->GetCurrencyId());
  const int32_t maxSteps = std::clamp(coins, 0, ALLIANCE_WARS_COIN_CAP) / std::max(_sliderAmountByStep, 1);
  IsFullyUpgraded = _data->IsAtMaximumBuff();
  ActiveSliderPanel = !IsFullyUpgraded;
  _step = IsFullyUpgraded ? 0 : std::min(_step, maxSteps);
  SliderValue = SliderMinMaxValue{.Min = 0, .Max = float(maxSteps), .SliderValue = float(_step)};
  BuffDescription = _data->GetNextBuff().GetDescription();
  BuffLevel = _data->LevelText();
  BuffPalette = BuffPaletteLoadData{_data->BuffMap->BuffPaletteId};
  Preview();
}

void Popup::Preview() {
  const BuffUpgradeStatus now = _data->GetBuffUpgradeStatus(), then = _data->GetBuffUpgradeStatus(Donation());
  SliderRawValue = StringUtils::ToUnitPresentationCommaOnly(Donation());
  ActiveDonateButton = _step > 0;
  ShowPoolSlider = then.BuffIndex == now.BuffIndex;
  PoolValue = ShowPoolSlider ? now.Share() : 0;
  PreviewPoolValue = then.Share();
  PoolValueText = then.Text();
  Morvent::MessageRouter::RaiseMessage(
      SetUpgradeUiCheckMarksMessage{.UnlockedIndex = now.BuffIndex, .PreviewIndex = then.BuffIndex});
  if (std::exchange(_centred, then.BuffIndex) != then.BuffIndex && _centralizer)
    _centralizer->MoveToHighlightPosition();
}

void Popup::OnDonationSliderValueChanged(float value) {
  if (!_data || _data->IsAtMaximumBuff()) return;
  _step = int32_t(value);
  Preview();
}

// Redraws the popup after a failure, too, so that it shows the true state. The error is shown elsewhere.
void Popup::OnDonatePressed() {
  const Engine::Callback<void()> ended = Engine::Bind(this, [this, lock = UIManagerUtils::Lock(true)] { Draw(); });
  The<AllianceWarsFacade>()->UpgradeAttackNodeBuff(_data->BuffMap->Identifier, Donation(), ended,
                                                   [ended](const auto*) { ended(); });
}

void Popup::OnClosePopup() { ClosePopup(*this); }

}  // namespace Quib
