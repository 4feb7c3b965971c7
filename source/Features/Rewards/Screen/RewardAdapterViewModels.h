#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class CharacterPieceRewardViewModel;
class DefaultRewardViewModel;
class GadgetRewardViewModel;
class PromotionRewardViewModel;

// A cell of the reward screen. It has a widget for each kind of reward, and shows the one that fits.
class RewardAdapterViewModel : public InitializableViewModel {
 public:
  void SetData(const Engine::Any& data) override;
  void OnHide() override;

 protected:
  virtual Engine::Ref<ViewModel> WidgetFor(const Engine::Any& data) const = 0;  // none: there is no widget for it
  static void SwitchOff(const Engine::Ref<ViewModel>& widget);

 private:
  Engine::Ref<ViewModel> _lastUsedViewmodel;
  DESCRIBED(RewardAdapterViewModel)
};

class TazoRewardAdapterViewModel : public RewardAdapterViewModel {
 public:
  void Initialize() override;

 private:
  Engine::Ref<ViewModel> WidgetFor(const Engine::Any& data) const override;

  Engine::Ref<CharacterPieceRewardViewModel> _characterPieceViewModel;
  Engine::Ref<PromotionRewardViewModel> _promotionRewardViewModel;
  DESCRIBED(TazoRewardAdapterViewModel)
};

class CommonRewardAdapterViewModel : public RewardAdapterViewModel {
 public:
  void Initialize() override;

 private:
  Engine::Ref<ViewModel> WidgetFor(const Engine::Any& data) const override;

  Engine::Ref<DefaultRewardViewModel> _defaultViewModel;
  Engine::Ref<GadgetRewardViewModel> _gadgetViewModel;
  DESCRIBED(CommonRewardAdapterViewModel)
};

}  // namespace Quib
