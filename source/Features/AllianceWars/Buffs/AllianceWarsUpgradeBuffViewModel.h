#pragma once

#include "source/Common/Bindings/SliderBinding.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/Buffs/AllianceWarsUpgradeBuffItemViewModel.h"

namespace Quib {

// A member gives war coins for a buff of his alliance, and sees beforehand how far they take it.
class AllianceWarsUpgradeBuffViewModel : public ViewModelOf<BuffPool> {
 public:
  PropertyBinding<std::string> Title, Subtitle;  // keys
  PropertyBinding<std::string> BuffDescription, BuffLevel;
  PropertyBinding<BuffPaletteLoadData> BuffPalette;
  PropertyBinding<std::vector<UpgradeBuffItem>> BuffItems;

  // ---- The next level: what is paid of it, and with his gift
  PropertyBinding<float> PoolValue, PreviewPoolValue;
  PropertyBinding<std::string> PoolValueText;
  PropertyBinding<bool> ShowPoolSlider, IsFullyUpgraded;

  // ---- His gift
  PropertyBinding<bool> ActiveSliderPanel, ActiveDonateButton;
  PropertyBinding<SliderMinMaxValue> SliderValue;
  PropertyBinding<std::string> SliderRawValue;

  void SetData(const Engine::Any& data) override;  // another context leaves the buff as it is
  void OnShow() override;
  void OnHide() override;
  void OnDonationSliderValueChanged(float value);
  void OnDonatePressed();
  void OnClosePopup();

 private:
  static constexpr int32_t ALLIANCE_WARS_COIN_CAP = 15'000;  // that one gift may have
  int32_t Donation() const { return _step * _sliderAmountByStep; }
  void HandleContribution(const std::string&, bool) { Draw(); }
  void Draw();
  void Preview();

  int32_t _sliderAmountByStep = 10;  // coins
  Engine::Ref<AllianceWarsBuffCentralizerComponent> _centralizer;
  int32_t _step = 0;  // of the slider
  std::optional<int32_t> _centred;
  DESCRIBED(AllianceWarsUpgradeBuffViewModel)
};

}  // namespace Quib
