#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Campaign/MultiWinContext.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Engine {
struct Texture;
}

namespace Quib {

class CustomUiSlider;
struct CampaignUpdatedMessage;
struct PeriodicRewardMessage;

// Asks how often the player wants to win a stage at once. It follows changes of what the player can pay.
class MultipleAutoWinPopupViewModel : public ViewModelOf<MultiWinContext> {
 public:
  PropertyBinding<int32_t> SliderValue, TotalMultiWinCost, RemainingAutoWins, MaxPossibleAutoWins;
  // What a win costs: 0 campaign energy, 1 GameEnergy, 2 tries of the chapter.
  PropertyBinding<int32_t> EnergyButtonType;
  PropertyBinding<Engine::Ref<Engine::Texture>> GameEnergy;
  PropertyBinding<bool> PlusButtonEnabled, MinusButtonEnabled;
  PropertyBinding<bool> ShowValueBalloon, ForceHideBalloon;  // over the slider's handle; not before a touch

  MultipleAutoWinPopupViewModel();
  void Initialize() override;
  void HandleDestruction() override;
  void OnShow() override;
  void OnHide() override;
  void OnMinusClick() { Choose(SliderValue - 1); }
  void OnPlusClick() { Choose(SliderValue + 1); }
  void OnConfirmClick();
  void OnCloseClick();

 private:
  std::string CostItemId() const;
  void Choose(int32_t count);
  void Refresh();
  void LoadEnergyIcon();
  void HandleValue(float value);
  void HandleTouch();
  void HandleRelease() { ShowValueBalloon = false; }
  void HandleEnergy(const PeriodicRewardMessage& message);
  void HandleCampaign(const CampaignUpdatedMessage& message);

  Engine::Ref<CustomUiSlider> _customSlider;
  AssetHandleRef _energyIconLoadingHandle;
  ServerAlarm _nextReset;  // there are new tries then
  DESCRIBED(MultipleAutoWinPopupViewModel)
};

}  // namespace Quib
