#include "source/Features/Collection/Characters/CollectionItemViewModel.h"

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterBadges.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CollectionItemViewModel, CharacterTazoViewModel, GadgetSetToggleState, ShowGadgetSetIcon, ShowMinGadgetLevel,
         ShowGadgetSlot, MinGadgetLevelValue, GadgetSetSprite, CanUnlock, CanRankUp, CanPromote, IsFavorite,
         IsStarsVisible, ShowBlockedToonIcon, CharacterName, PiecesDescription, PiecesDescriptionColor, PiecesProgress,
         CanUpgradeNotification, HasArchetype, RegionIcon, ArchetypeIcon, showArchetypeOnTazo, charScreenRankMax,
         defaultPiecesDescriptionColor, highlightPiecesDescriptionColor);

void CollectionItemViewModel::HandleCreation() {
  CharacterTazoViewModel::HandleCreation();
  The<CollectionFacade>()->CharacterFavoriteStateChangedEvent.Add(
      Engine::Bind<&CollectionItemViewModel::UpdateFavoriteFlag>(this));
}

void CollectionItemViewModel::SetData(const Engine::Any& data) {
  CharacterTazoViewModel::SetData(data);
  // Sets each binding only once, so that an unchanged picture isn't loaded again.
  if (_characterDataInfo) return Describe();
  HideGadgets();
  ClearBindings();
}
void CollectionItemViewModel::OnHide() {
  HideGadgets();
  CharacterTazoViewModel::OnHide();
}

void CollectionItemViewModel::UpdateFavoriteFlag() {
  IsFavorite = _characterDataInfo && The<CollectionFacade>()->IsCharacterFavorite(_characterDataInfo->GameItemId());
}

void CollectionItemViewModel::Describe() {
  const CharacterDataInfo& character = *_characterDataInfo;
  const std::string& id = character.GameItemId();
  const CharacterQualityModel quality(_characterDataInfo);
  const bool isOwned = character.Unlocked();
  CharacterName = GetLocalizedCharacterName(character.GameItem->Name());
  UpdateFavoriteFlag();
  IsStarsVisible = character.Quality() >= 1 || character.PromotionOwned() > 0;
  CanUnlock = !isOwned && character.CanUnlock();
  CanRankUp = isOwned && quality.CanUpgradeQuality();
  CanPromote = character.CanPromoteCharacter();
  PiecesDescription = GetDescription();
  PiecesDescriptionColor =
      quality.HasEnoughCharacterPieces() ? highlightPiecesDescriptionColor : defaultPiecesDescriptionColor;
  PiecesProgress = quality.CharacterPiecesProportion();
  auto& badges = NotificationBadgeManager::Instance();
  CanUpgradeNotification = InGameNotificationUtils::FormatSingle(
      isOwned || CanUnlock ? badges.GetNotificationValue<CharacterNotificationBadgeNode>(id) : 0);

  const auto& data = VadovDataProviderFactory::GetFactory()->GetCharacterDataProvider()->GetCharacterData(id);
  RegionIcon = CharacterUtils::GetCharacterRegionTag(data->CombatTags);
  ArchetypeIcon = showArchetypeOnTazo ? CharacterUtils::GetCharacterArchetypeTag(data->CombatTags) : "";
  HasArchetype = !ArchetypeIcon.Value().empty();

  ShowGadgets(id, isOwned);
  ShowBlockedToonIcon = The<GadgetService>()->IsBlockedToon(id);
}

std::string CollectionItemViewModel::GetPiecesText() const {
  const CharacterQualityModel quality(_characterDataInfo);
  if (quality.IsAtMaxQuality()) return Localized(charScreenRankMax);
  return Engine::Format("{0}/{1}", quality.CharacterPiecesOwned(), quality.CharacterPiecesNeeded());
}

std::string CollectionItemViewModel::GetDescription() const {
  const auto number = [](const char* key, int32_t value) {
    return Engine::Format("{0} {1:N0}", Localized(key), value);
  };
  switch (The<CollectionFacade>()->CurrentSorting()) {
    case ESortingCriteria::Power:
      return _characterDataInfo->Unlocked() ? number("roster_filter_sorting_power", Power) : GetPiecesText();
    case ESortingCriteria::MaxPower:
      return number("roster_filter_max_power", _characterDataInfo->GetAttributes()->MaxPower());
    case ESortingCriteria::Alphanumeric:
      return CharacterName;
    default:
      return GetPiecesText();
  }
}

}  // namespace Quib
