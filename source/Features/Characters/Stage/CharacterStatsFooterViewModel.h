#pragma once

#include "source/Common/Bindings/LevelProgressModel.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

class CharacterStage;

// The character's level and rank, what the next ones take, and the buttons for upgrades.
class CharacterStatsFooterViewModel : public ViewModel {
 public:
  using Badge = InGameNotificationUtils::Badge;

  PropertyBinding<int32_t> Level;
  PropertyBinding<float> XpProportion;
  PropertyBinding<std::string> XpLabel;
  PropertyBinding<LevelProgressModel> ProgressData;
  PropertyBinding<bool> IsLevelMaxed, LevelUpButtonEnabled;
  PropertyBinding<bool> MultipleLevelUpScreenIsActive;  // the panel for potions is open

  PropertyBinding<int32_t> Quality, QualityUpGoldCost;
  PropertyBinding<float> CharacterPiecesProportion;
  PropertyBinding<std::string> CharacterPiecesLabel, UpgradeStateDescription;
  PropertyBinding<bool> CanUpgradeQuality, ShowRankUpOrActivateButton, QualityUpHasGoldCost, CanPromoteCharacter;

  PropertyBinding<bool> IsUnlocked, ShowFooterButtons;
  PropertyBinding<bool> IsCharacterRegionUnlocked;  // also true if the region doesn't matter for the character
  PropertyBinding<std::string> RegionLockedMessage;
  PropertyBinding<Badge> LevelUpNotificationBadge, QualityNotificationBadge, EvolveNotificationBadge;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

  void OnLevelUpButtonClick() { OnMultiLevelUpScreenToggled(true); }
  void OnLevelUpScreenClosed() { OnMultiLevelUpScreenToggled(false); }
  void OnRankUpButtonClick();  // or unlocks the character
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
