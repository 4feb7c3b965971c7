#pragma once

#include "source/Common/Bindings/SliderBinding.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/Buffs/AllianceWarsUpgradeBuffItemViewModel.h"

namespace Quib {

// The player donates war coins for a buff of the alliance, and sees beforehand which level they reach.
class AllianceWarsUpgradeBuffViewModel : public ViewModelOf<BuffPool> {
 public:
  PropertyBinding<std::string> Title, Subtitle;  // keys
  PropertyBinding<std::string> BuffDescription, BuffLevel;
  PropertyBinding<BuffPaletteLoadData> BuffPalette;
  PropertyBinding<std::vector<UpgradeBuffItem>> BuffItems;

  // ---- The next level: how much of it is paid, without and with the chosen donation
  PropertyBinding<float> PoolValue, PreviewPoolValue;
  PropertyBinding<std::string> PoolValueText;
  PropertyBinding<bool> ShowPoolSlider, IsFullyUpgraded;

  // ---- The chosen donation
  PropertyBinding<bool> ActiveSliderPanel, ActiveDonateButton;
  PropertyBinding<SliderMinMaxValue> SliderValue;
  PropertyBinding<std::string> SliderRawValue;

  void SetData(const Engine::Any& data) override;  // a BuffPool; anything else is ignored
  void OnShow() override;
  void OnHide() override;
  void OnDonationSliderValueChanged(float value);
  void OnDonatePressed();
  void OnClosePopup();

 private:
  static constexpr int32_t ALLIANCE_WARS_COIN_CAP = 15'000;  // the maximum of one donation
  int32_t Donation() const { return _step * _sliderAmountByStep; }
  void HandleContribution(const std::string&, bool) { Draw(); }
  void Draw();
  void Preview();

  int32_t _sliderAmountByStep = 10;  // coins for each step of the slider
  Engine::Ref<AllianceWarsBuffCentralizerComponent> _centralizer;
  int32_t _step = 0;  // the slider's current step
  std::optional<int32_t> _centred;
  DESCRIBED(AllianceWarsUpgradeBuffViewModel)
};

}  // namespace Quib
