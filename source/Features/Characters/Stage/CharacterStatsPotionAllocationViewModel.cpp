/*
 * Plans a level-up in a panel that opens and closes with the footer's
 * MultipleLevelUpScreenIsActive property. The slider and the plus and minus buttons go through
 * Choose, while a tap on a potion goes through AllocateOne. Both change _plan and then call
 * UpdateBindings, which copies the plan into the bound properties and raises OnChanged, so that
 * the potion items refresh themselves. The plan exists only while the panel is open, and input
 * that arrives without one is ignored. Confirming hands the planned potions to the stage.
 */
#include "source/Features/Characters/Stage/CharacterStatsPotionAllocationViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/CharacterStatValuesModel.h"
#include "source/Features/Characters/Stage/CharacterStage.h"
#include "source/Features/Characters/Stage/CharacterStatsFooterViewModel.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(CharacterStatsPotionAllocationViewModel, ViewModel, SliderValueText, ScrollMinValue, ScrollMaxValue,
         CurrentLevel, NextLevel, GoldCost, IsLevelMaxed, PlusButtonEnabled, MinusButtonEnabled,
         IsNextLevelTooExpensive, WillLevelUp, LevelUpButtonIsEnabled, ShowValueBaloon, ForceHideBalloon,
         ProgressBarText, IsExperienceFull, ProgressBarData, ProgressBarXpProportion, AvailableXpPotions, Attack,
         Defense, Health, Speed, NextAttack, NextDefense, NextHealth, NextSpeed, AttackUp, DefenseUp, HealthUp, SpeedUp,
         CustomSlider, OnBackButtonPressed, OnMinusButtonPressed, OnPlusButtonPressed, OnConfirmLevelUpButton);
DESCRIBE(CharacterStatsXpPotionViewModel, ViewModel, AvailableAmount, AmountUsed, IsAvailable, IsBadgeVisible, Name,
         Icon, AllocateOne);

void CharacterStatsPotionAllocationViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _stage = Owner().FindAbove<CharacterStage>();
  _footer = Owner().FindAbove<CharacterStatsFooterViewModel>();
  _stage->OnChanged.Add(Engine::Bind<&CharacterStatsPotionAllocationViewModel::HandleChange>(this));
  _footer->MultipleLevelUpScreenIsActive.OnPropertyChanged.Add(
      Engine::Bind(this, [this](const Engine::Any&) { _footer->MultipleLevelUpScreenIsActive ? Open() : Close(); }));
  CustomSlider->Changed.Add(Engine::Bind<&CharacterStatsPotionAllocationViewModel::OnSliderValueChangedCallback>(this));
  // Open forces the balloon hidden, so the first touch must lift that as well as show it.
  // Releasing the slider only clears ShowValueBaloon.
  CustomSlider->PointerDownEvent.Add(Engine::Bind(this, [this] {
    ForceHideBalloon = false;
    ShowValueBaloon = true;
  }));
  CustomSlider->PointerUpEvent.Add(Engine::Bind(this, [this] { ShowValueBaloon = false; }));
}

void CharacterStatsPotionAllocationViewModel::Open() {
  const auto& character = _stage->Character();
  if (!character) return;
  _plan.reset();  // the slider's event must not change it when the limits move
  ScrollMinValue = character->Level();
  ScrollMaxValue = character->CharacterMaxLevel();
  CustomSlider->SetMin(float(ScrollMinValue));
  CustomSlider->SetMax(float(ScrollMaxValue));
  _plan.emplace(character);
  AvailableXpPotions = _plan->AvailableXpPotions();
  ForceHideBalloon = true;
  ShowValueBaloon = false;
  _maxPossibleLevel = _plan->MaxLevelPossible();
  // Starts from the highest level as the wish. What the panel then shows is the plan's
  // PreviewLevel, not this argument.
  Choose(character->CharacterMaxLevel(), false);
}
void CharacterStatsPotionAllocationViewModel::Close() {
  const bool wasOpen = _plan.has_value();
  _plan.reset();
  AvailableXpPotions = {};
  // The footer's property can report false when no plan was made, for example because there was no
  // character. No message is sent then.
  if (wasOpen) MessageRouter::RaiseMessage(CharacterStatsAvailablePotions());
}
// Only tells the footer. The plan is dropped in Close, which runs when the footer's property
// changes to false.
void CharacterStatsPotionAllocationViewModel::OnBackButtonPressed() { _footer->OnLevelUpScreenClosed(); }

// Resets the choice if the character has another level, or if the player can pay for a level only now.
void CharacterStatsPotionAllocationViewModel::HandleChange() {
  if (!_plan) return;
  // The old limit is compared with a fresh one: at level 10 with a stored limit of 10, a new limit
  // of 12 reopens the panel, but going from 11 to 12 does not.
  const bool hadNone = _maxPossibleLevel <= ScrollMinValue && _plan->MaxLevelPossible() > ScrollMinValue;
  if (hadNone || ScrollMinValue != _plan->OriginalLevel()) return Open();
  _maxPossibleLevel = _plan->MaxLevelPossible();
  // A plan that is still covered is only redrawn, so potions tapped one by one stay as chosen.
  // Otherwise potions are fetched again for the level last shown.
  if (!_plan->IsCovered()) return Choose(NextLevel, false);
  UpdateBindings();
}

// ---- The plan

void CharacterStatsPotionAllocationViewModel::OnSliderValueChangedCallback(float value) {
  Choose(int32_t(value), false);
}
void CharacterStatsPotionAllocationViewModel::OnMinusButtonPressed() {
  // Stops at the character's own level: with a minimum of 10, both 11 and 10 lead to 10. This is
  // the only caller that passes true for floorLevel.
  Choose(std::max<int32_t>(ScrollMinValue, NextLevel - 1), true);
}
void CharacterStatsPotionAllocationViewModel::OnPlusButtonPressed() {
  Choose(std::min<int32_t>(ScrollMaxValue, NextLevel + 1), false);
}

void CharacterStatsPotionAllocationViewModel::Choose(int32_t level, bool floorLevel) {
  if (!_plan) return;
  _plan->FetchPotionsForDesiredLevel(level, floorLevel);
  UpdateBindings();
  // Compares the level asked for, not the one the plan reached, so going back to the original
  // level sends no message.
  if (level > _plan->OriginalLevel()) MessageRouter::RaiseMessage(CharacterStatsAllocatePotion());
}
void CharacterStatsPotionAllocationViewModel::AllocateOne(CharacterXpPotionModel& potion) {
  if (!CanAllocate(potion)) return;  // for example, another finger has closed the panel
  _plan->AllocateOne(potion);
  UpdateBindings();
  MessageRouter::RaiseMessage(CharacterStatsAllocatePotion{.SingleAllocation = true});
}

void CharacterStatsPotionAllocationViewModel::UpdateBindings() {
  const int32_t level = _plan->OriginalLevel(), next = _plan->PreviewLevel();
  CustomSlider->SetValue(float(next), true);
  SliderValueText = NextLevel = next;
  CurrentLevel = level;
  WillLevelUp = _plan->WillLevelUp();
  MinusButtonEnabled = level < next;
  // With a possible limit of 12 and a slider end of 20, level 11 enables plus. Level 12 disables
  // it and counts the next level as too expensive. At level 20 with a limit of 20, plus is also
  // off, but nothing is too expensive, as there is no next level on the slider.
  PlusButtonEnabled = next < _maxPossibleLevel;
  IsNextLevelTooExpensive = !PlusButtonEnabled && next < ScrollMaxValue;
  LevelUpButtonIsEnabled = _plan->CanDoLevelUp();
  GoldCost = _plan->LevelUpGoldCost();
  IsLevelMaxed = _plan->IsCurrentLevelMax();
  ProgressBarXpProportion = _plan->OriginalLevelXpProportion();
  ProgressBarText = _plan->PreviewXpLabel();
  // Reads back the text set just above, so the two lines must keep this order.
  IsExperienceFull = ProgressBarText->empty();
  ProgressBarData =
      LevelProgressModel{.Level = next, .XpProportion = _plan->PreviewLevelXpProportion(), .ForceFromLevel = next};
  // Needs the NextLevel assigned above. OnChanged comes last, so that listeners find the plan and
  // the bindings in step.
  ShowGain();
  OnChanged.Raise();
}

void CharacterStatsPotionAllocationViewModel::ShowGain() {
  CharacterStatValuesModel now, then;
  // A copy, so that raising the level for the preview leaves the stage's own progress alone. The
  // lambda holds it by reference, so its second call sees the new level while quality, evolution
  // and promotion stay equal.
  CharacterProgress progress = _stage->Shown();
  const auto show = [&](CharacterStatValuesModel& texts) {
    const auto strength = _stage->Character()->CreateCharacterAttributeData(
        progress.Level, progress.Quality, progress.Evolution, progress.ActivePromotion, progress.PromotionOwned);
    texts.UpdateValues(*strength, false);
  };
  show(now);
  progress.Level = NextLevel;
  show(then);
  ShowStatGain(*this, now, then);
}

void CharacterStatsPotionAllocationViewModel::OnConfirmLevelUpButton() {
  if (!_plan) return;
  const auto potions = _plan->PlannedPotions();
  if (!potions.empty()) MessageRouter::RaiseMessage(OnCharacterXpPotUsed{potions[0]->Id()});
  // The callback owns the lock, which thus lasts at least as long as the callback. It ignores the
  // result and closes the screen either way.
  _stage->LevelUp(potions, Engine::Bind(this, [this, lock = UIManagerUtils::Lock(true)](bool) {
                    _footer->OnLevelUpScreenClosed();
                  }));
}

// ---- A potion

void CharacterStatsXpPotionViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _panel = Owner().FindAbove<CharacterStatsPotionAllocationViewModel>();
  _panel->OnChanged.Add(Engine::Bind<&CharacterStatsXpPotionViewModel::UpdateData>(this));
}
void CharacterStatsXpPotionViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  ClearBindings();
  // Null if the data is of another kind. The item then stays cleared, and later panel events pass
  // it by in UpdateData.
  _potion = data.TryShare<CharacterXpPotionModel>();
  if (!_potion) return;
  Icon = _potion->GameItem;
  Name = Localized(_potion->GameItem->Name() + "_name");
  UpdateData();
}
void CharacterStatsXpPotionViewModel::UpdateData() {
  if (!_potion) return;
  AvailableAmount = _potion->AvailableAmount();
  AmountUsed = _potion->AllocatedAmount;
  IsBadgeVisible = _potion->AllocatedAmount > 0;
  IsAvailable = _panel->CanAllocate(*_potion);
}
void CharacterStatsXpPotionViewModel::AllocateOne() {
  // No refresh is needed here: the panel checks the potion, changes the plan and raises OnChanged,
  // which leads back to UpdateData.
  if (_potion) _panel->AllocateOne(*_potion);
}

}  // namespace Quib
