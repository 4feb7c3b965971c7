#include "source/Features/Characters/Stage/CharacterStatsFooterViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharacterBadges.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterLevelModel.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Characters/Stage/CharacterStage.h"
#include "source/Features/Gacha/PrizeCharUnlockOrchestrator.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"

namespace Quib {

DESCRIBE(CharacterStatsFooterViewModel, ViewModel, Level, XpProportion, XpLabel, ProgressData, IsLevelMaxed,
         LevelUpButtonEnabled, MultipleLevelUpScreenIsActive, Quality, QualityUpGoldCost, CharacterPiecesProportion,
         CharacterPiecesLabel, UpgradeStateDescription, CanUpgradeQuality, ShowRankUpOrActivateButton,
         QualityUpHasGoldCost, CanPromoteCharacter, IsUnlocked, ShowFooterButtons, IsCharacterRegionUnlocked,
         RegionLockedMessage, LevelUpNotificationBadge, QualityNotificationBadge, EvolveNotificationBadge,
         OnLevelUpButtonClick, OnLevelUpScreenClosed, OnRankUpButtonClick, OnPromoteButtonClick, OnEvolveButtonClick,
         OnFindPiecesButtonClick);

void CharacterStatsFooterViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _stage = Owner().FindAbove<CharacterStage>();
  _stage->OnChanged.Add(Engine::Bind<&CharacterStatsFooterViewModel::UpdateFooterData>(this));
  _stage->IsPlaying.OnPropertyChanged.Add(Engine::Bind(this, [this](const Engine::Any&) {
    if (_stage->IsPlaying) LevelUpButtonEnabled = CanUpgradeQuality = false;
  }));
  NotificationBadgeManager::Instance().Counted.Add(
      Engine::Bind<&CharacterStatsFooterViewModel::UpdateNotificationBadges>(this));
}

void CharacterStatsFooterViewModel::OnShow() {
  ViewModel::OnShow();
  OnMultiLevelUpScreenToggled(false);
  UpdateNotificationBadges();
  InAppMessageInterstitial::Trigger(InAppMessageInterstitial::InAppMessagePlacement::EnterCharacterProfile);
}
void CharacterStatsFooterViewModel::OnHide() {
  OnMultiLevelUpScreenToggled(false);
  ViewModel::OnHide();
}

void CharacterStatsFooterViewModel::OnMultiLevelUpScreenToggled(bool active) {
  if (MultipleLevelUpScreenIsActive != active) MultipleLevelUpScreenIsActive = active;
  ShowFooterButtons = !active;
}

// ---- What the player has and needs

void CharacterStatsFooterViewModel::UpdateFooterData() {
  const auto& character = _stage->Character();
  if (!character) return;
  const CharacterLevelModel level(character);
  Level = level.OriginalLevel();
  XpProportion = level.OriginalLevelXpProportion();
  XpLabel = level.CurrentXpLabel();
  IsLevelMaxed = level.IsCurrentLevelMax();
  ProgressData = LevelProgressModel{.Level = Level, .XpProportion = XpProportion};

  const CharacterQualityModel quality(character);
  Quality = character->Quality();
  CharacterPiecesProportion = quality.CharacterPiecesProportion();
  CharacterPiecesLabel = quality.GetCharacterPiecesLabel();
  UpgradeStateDescription = quality.GetUpgradeStateDescription();
  CanPromoteCharacter = quality.CanPromoteCharacter();
  CanUpgradeQuality = quality.CanUpgradeQuality();
  ShowRankUpOrActivateButton =
      (character->Unlocked() ? quality.CanUpgradeQuality() : character->CanUnlock()) && !CanPromoteCharacter;
  QualityUpGoldCost = quality.QualityUpGoldCost();
  QualityUpHasGoldCost = quality.QualityUpHasGoldCost();

  const auto regions = The<RegionFacade>();
  IsUnlocked = character->Unlocked();
  IsCharacterRegionUnlocked = !character->RegionData || character->Unlocked() || character->CanUnlock() ||
                              regions->IsRegionUnlocked(character->RegionData->Id());
  RegionLockedMessage = character->RegionData ? regions->GetRegionUnlockConditionText(character->RegionData) : "";
  LevelUpButtonEnabled = IsUnlocked;
  UpdateNotificationBadges();
}

void CharacterStatsFooterViewModel::UpdateNotificationBadges() {
  if (!IsShown() || !_stage->Character()) return;
  auto& badges = NotificationBadgeManager::Instance();
  const std::string& id = _stage->Character()->GameItemId();
  const int32_t unlock = badges.GetNotificationValue<CharacterUnlockNotificationBadgeNode>(id);
  const int32_t quality = badges.GetNotificationValue<CharacterQualityNotificationBadgeNode>(id);
  const auto single = &InGameNotificationUtils::FormatSingle;
  QualityNotificationBadge = single(std::max(unlock, quality));
  LevelUpNotificationBadge = single(badges.GetNotificationValue<CharacterLevelUpNotificationBadgeNode>(id));
  EvolveNotificationBadge = single(badges.GetNotificationValue<CharacterEvolutionNotificationBadgeNode>(id));
}

// ---- Buttons

void CharacterStatsFooterViewModel::OnRankUpButtonClick() {
  const auto& character = _stage->Character();
  if (character->Unlocked()) {
    _stage->RankUp();
  } else if (character->CanUnlock()) {
    The<PrizeCharUnlockOrchestrator>()->Unlock(character->GameItemId());
  }
}
void CharacterStatsFooterViewModel::OnPromoteButtonClick() { _stage->Promote(); }
void CharacterStatsFooterViewModel::OnEvolveButtonClick() {
  Morvent::UIManager::Instance().ChangeState(CharactersStates::CHARACTER_EVOLUTION);
}

// Pieces are still useful at the highest rank, though the character itself needs no more.
void CharacterStatsFooterViewModel::OnFindPiecesButtonClick() {
  const auto& character = _stage->Character();
  const auto search = The<ResourceSearchFacade>();
  if (!CharacterQualityModel(character).IsAtMaxQuality()) {
    search->FindResources(*character);
  } else if (character->GICharPieces) {
    search->FindResources(FindResourcesContext{character->GICharPieces->Id()});
  }
}

}  // namespace Quib
