#include "source/Features/Collection/Filters/CollectionSorterViewModel.h"

#include "engine/core/Text.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Criteria = ESortingCriteria;

DESCRIBE(CollectionSorterViewModel, InitializableViewModel, SelectedFilter, DropDownIsActive,
         IsPromotionFeatureUnlocked, ToggleMenu, HideMenu, SortByDefault, SortByPower, SortByRank, SortByLevelUp,
         SortByTuneUp, SortByRarity, SortByName, SortByMaxPower, SortByRankUpProgress, SortByCharacterPromotion);

void CollectionSorterViewModel::Initialize() {
  The<CollectionFacade>()->AfterCharacterFavoriteStateChangedEvent.Add(
      Engine::Bind<&CollectionSorterViewModel::HandleFavorite>(this));
  Morvent::MessageRouter::AddListener<RosterFilterToggleMessage>(
      Engine::Bind<&CollectionSorterViewModel::HandleFilters>(this));
}

void CollectionSorterViewModel::OnShow() {
  InitializableViewModel::OnShow();
  SortCollection(false);
  IsPromotionFeatureUnlocked = The<InventoryFacade>()->IsPlayerFeatureAvailable(PlayerFeatureType::CharacterPromotion);
}

void CollectionSorterViewModel::OnHide() {
  HideMenu();
  InitializableViewModel::OnHide();
}

void CollectionSorterViewModel::HandleFilters(const RosterFilterToggleMessage& message) {
  if (message.toggleValue) HideMenu();  // the filters open in its place
}

void CollectionSorterViewModel::SortCollection(bool force) {
  SortByCriteria(The<CollectionFacade>()->CurrentSorting(), force);
}

void CollectionSorterViewModel::SortByCriteria(Criteria criteria, bool force) {
  const std::string key = "roster_filter_sorting_" + Engine::ToLower(Engine::EnumName(criteria));
  SelectedFilter = Localized(key);
  HideMenu();
  The<CollectionFacade>()->SetSortingMode(criteria, force);
  AnalyticsManager::Instance().TrackRosterSortInteraction(key, CollectionStates::COLLECTION);
}

void CollectionSorterViewModel::SortByDefault() { SortByCriteria(Criteria::Default); }
void CollectionSorterViewModel::SortByPower() { SortByCriteria(Criteria::Power); }
void CollectionSorterViewModel::SortByRank() { SortByCriteria(Criteria::Rank); }
void CollectionSorterViewModel::SortByLevelUp() { SortByCriteria(Criteria::LevelUp); }
void CollectionSorterViewModel::SortByTuneUp() { SortByCriteria(Criteria::TuneUp); }
void CollectionSorterViewModel::SortByRarity() { SortByCriteria(Criteria::Rarity); }
void CollectionSorterViewModel::SortByName() { SortByCriteria(Criteria::Alphanumeric); }
void CollectionSorterViewModel::SortByMaxPower() { SortByCriteria(Criteria::MaxPower); }
void CollectionSorterViewModel::SortByRankUpProgress() { SortByCriteria(Criteria::RankUpProgress); }
void CollectionSorterViewModel::SortByCharacterPromotion() { SortByCriteria(Criteria::CharacterPromotion); }

}  // namespace Quib
