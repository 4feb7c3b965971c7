#pragma once

#include <optional>

#include "source/Common/Bindings/LevelProgressModel.h"
#include "source/Common/Components/CustomUiSlider.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/CharacterLevelModel.h"
#include "source/Features/Characters/CharacterXpPotionModel.h"

namespace Quib {

class CharacterStage;
class CharacterStatsFooterViewModel;

// The panel in which the player chooses a level for the character on the screen, or single potions, and sees the new
// stats.
class CharacterStatsPotionAllocationViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> SliderValueText, ScrollMinValue, ScrollMaxValue, CurrentLevel, NextLevel, GoldCost;
  PropertyBinding<bool> IsLevelMaxed, PlusButtonEnabled, MinusButtonEnabled, WillLevelUp, LevelUpButtonIsEnabled;
  PropertyBinding<bool> IsNextLevelTooExpensive;            // the player lacks gold or potions for it
  PropertyBinding<bool> ShowValueBaloon, ForceHideBalloon;  // over the slider's handle; not before a touch
  PropertyBinding<std::string> ProgressBarText;
  PropertyBinding<bool> IsExperienceFull;  // the chosen level is the last one, so there is no text
  PropertyBinding<LevelProgressModel> ProgressBarData;
  PropertyBinding<float> ProgressBarXpProportion;  // before the potions
  PropertyBinding<std::vector<std::shared_ptr<CharacterXpPotionModel>>> AvailableXpPotions;
  PropertyBinding<std::string> Attack, Defense, Health, Speed, NextAttack, NextDefense, NextHealth, NextSpeed;
  PropertyBinding<bool> AttackUp, DefenseUp, HealthUp, SpeedUp;

  Engine::Event<> OnChanged;  // the plan has changed
  bool CanAllocate(const CharacterXpPotionModel& potion) const { return _plan && _plan->CanAllocate(potion); }
  void AllocateOne(CharacterXpPotionModel& potion);

  void HandleCreation() override;
  void OnBackButtonPressed();
  void OnMinusButtonPressed();
  void OnPlusButtonPressed();
  void OnConfirmLevelUpButton();

 private:
  void Open();
  void Close();
  void OnSliderValueChangedCallback(float value);
  void HandleChange();
  void Choose(int32_t level, bool floorLevel);
  void UpdateBindings();
  void ShowGain();

  Engine::Ref<CustomUiSlider> CustomSlider;
  Engine::Ref<CharacterStage> _stage;
  Engine::Ref<CharacterStatsFooterViewModel> _footer;
  std::optional<CharacterLevelModel> _plan;  // while the panel is open
  int32_t _maxPossibleLevel = 0;             // with all potions that the player has
  DESCRIBED(CharacterStatsPotionAllocationViewModel)
};

// A kind of potion on the panel. A tap adds one to the plan.
class CharacterStatsXpPotionViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> AvailableAmount, AmountUsed;
  PropertyBinding<bool> IsAvailable, IsBadgeVisible;
  PropertyBinding<std::string> Name;
  PropertyBinding<std::shared_ptr<GIPotion>> Icon;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a CharacterXpPotionModel
  void AllocateOne();

 private:
  void UpdateData();

  Engine::Ref<CharacterStatsPotionAllocationViewModel> _panel;
  std::shared_ptr<CharacterXpPotionModel> _potion;
  DESCRIBED(CharacterStatsXpPotionViewModel)
};

}  // namespace Quib
