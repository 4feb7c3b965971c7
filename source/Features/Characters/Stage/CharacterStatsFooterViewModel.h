#pragma once

#include "source/Common/Bindings/LevelProgressModel.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

class CharacterStage;

// What makes the character on the screen stronger: his level and rank, what he needs for the next ones, and the buttons.
class CharacterStatsFooterViewModel : public ViewModel {
 public:
  using Badge = InGameNotificationUtils::Badge;

  PropertyBinding<int32_t> Level;
  PropertyBinding<float> XpProportion;
  PropertyBinding<std::string> XpLabel;
  PropertyBinding<LevelProgressModel> ProgressData;
  PropertyBinding<bool> IsLevelMaxed, LevelUpButtonEnabled;
  PropertyBinding<bool> MultipleLevelUpScreenIsActive;  // the player chooses potions, and nothing else

  PropertyBinding<int32_t> Quality, QualityUpGoldCost;
  PropertyBinding<float> CharacterPiecesProportion;
  PropertyBinding<std::string> CharacterPiecesLabel, UpgradeStateDescription;
  PropertyBinding<bool> CanUpgradeQuality, ShowRankUpOrActivateButton, QualityUpHasGoldCost, CanPromoteCharacter;

  PropertyBinding<bool> IsUnlocked, ShowFooterButtons;
  PropertyBinding<bool> IsCharacterRegionUnlocked;  // or he can be had all the same
  PropertyBinding<std::string> RegionLockedMessage;
  PropertyBinding<Badge> LevelUpNotificationBadge, QualityNotificationBadge, EvolveNotificationBadge;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

  void OnLevelUpButtonClick() { OnMultiLevelUpScreenToggled(true); }
  void OnLevelUpScreenClosed() { OnMultiLevelUpScreenToggled(false); }
  void OnRankUpButtonClick();  // or unlock him
  void OnPromoteButtonClick();
  void OnEvolveButtonClick();
  void OnFindPiecesButtonClick();

 private:
  void OnMultiLevelUpScreenToggled(bool active);
  void UpdateFooterData();
  void UpdateNotificationBadges();

  Engine::Ref<CharacterStage> _stage;
  DESCRIBED(CharacterStatsFooterViewModel)
};

}  // namespace Quib
