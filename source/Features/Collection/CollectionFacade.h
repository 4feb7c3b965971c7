#pragma once

#include <unordered_set>

#include "source/Features/Collection/CollectionSortingOptions.h"
#include "source/Features/Collection/RosterFilterSets.h"
#include "source/Game/Services/ServiceCaller.h"

namespace Quib {

namespace Client {
struct TFavoriteCharactersResponse;
}
class BackButtonFacade;
class CharacterFacade;
class GICharacterAttributeData;
class InventoryFacade;
class QueueService;
struct InventoryItemsMessage;

// The characters on the collection's screens: their order, the filters and the player's favourites.
class CollectionFacade : public ServiceCaller {
 public:
  using Character = std::shared_ptr<CharacterDataInfo>;
  using Characters = std::vector<Character>;
  using Ids = std::vector<std::string>;
  using Strengths = std::vector<std::shared_ptr<GICharacterAttributeData>>;

  CollectionFacade(ClientServices& services, Engine::Ref<QueueService> queueService,
                   Engine::Ref<LocalizationService> localizationService, Engine::Ref<InventoryFacade> inventoryFacade,
                   Engine::Ref<CharacterFacade> characterFacade, Engine::Ref<BackButtonFacade> backButtonFacade,
                   Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade);
  bool IsInitialized() const { return _isInitialized; }  // the favourites are known, or could not be loaded

  // ---- Lists, without characters that can't be collected

  Characters GetCollectionList(std::string_view regionId) const;  // "": of all regions
  Characters GetCollectableCharactersByGameItemId(const Ids& ids) const;
  void GetUnlockedCollectionListNonAlloc(Characters& characters) const;               // adds them
  const Characters& SortedCharactersCollection() const { return _sortedCharacters; }  // what the screen shows
  ESortingCriteria CurrentSorting() const { return _sorting; }
  void SetSortingMode(ESortingCriteria sortingCriteria, bool force);
  void OrderCharacterList(ESortingCriteria sortingCriteria, Characters& source) const;

  // ---- Filters

  RosterFilterSets CachedFilterSets;
  RosterFilterSets::Selection CurrentAppliedFilters;  // on the collection's screen
  bool ShouldReapplyFilters = false;                  // a character has been unlocked since they were applied
  Engine::Event<> OnFiltersRefresh;                   // there are other filters to choose from
  void RefreshCacheFilterSets();
  void CacheFilterSets(RosterFilterSets& sets, const Characters& characters) const;  // for other lists
  void ApplyFilters();                                   // updates the list by filters and order
  const std::string& Region() const { return _region; }  // the one selected; "": all
  void SelectRegion(const std::string& regionId);

  // ---- Strength

  void GetUnlockedCharacters(Strengths& unlockedCharacters) const;  // adds them
  int64_t GetCurrentCollectionPower() const;
  // `strongest` is null if the player has no characters.
  int64_t GetCurrentCollectionPower(int32_t& charactersCount, int32_t& highestCharacterPower,
                                    std::shared_ptr<GICharacterAttributeData>& strongest) const;

  // ---- Favourites

  const std::unordered_set<std::string>& GetFavoriteCharacters() const { return _favorites; }
  bool IsCharacterFavorite(const std::string& characterId) const { return _favorites.contains(characterId); }
  void UpdateCharacterFavoriteStatus(const std::string& characterId, bool favoriteStatus);
  // Raised when the server has accepted a change, or when it has refused one and the former state is restored.
  Engine::Event<> CharacterFavoriteStateChangedEvent, AfterCharacterFavoriteStateChangedEvent;

  // ---- The selected character

  bool SelectCharacter(const std::string& characterGameItemId);  // false: there is no such character
  void SelectCharacterByName(const std::string& charName);
  void SetSelectedCharacter(const std::string& characterGameItemId);
  Character GetSelectedCharacterInfo() const;  // none: no character is selected

  // ---- Popups that offer a character whose pieces are complete, once each time the game runs

  void TriggerManualClaim();
  void NotifyCharacterUnlocked(const std::string& characterPieceId);
  void DismissManualClaimForCharacter(const std::string& itemId);  // the popup for it never comes back

 private:
  void ApplyFavorites(const Client::TFavoriteCharactersResponse& response);
  void Begin();
  Engine::Routine ReadBattleData();
  void ChangeFilters();
  void HandleUnlocked(const Character& character);
  void HandleItems(const InventoryItemsMessage& message);
  void HandleViewState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void LoadDismissedUnlockedCharacters();
  void SaveDismissedUnlockedCharacters();

  Engine::Ref<QueueService> _queueService;
  Engine::Ref<LocalizationService> _localizationService;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<CharacterFacade> _characterFacade;
  Engine::Ref<BackButtonFacade> _backButtonFacade;
  Engine::Ref<LiveOpsEventFacade> _liveOpsEventFacade;

  ESortingCriteria _sorting = ESortingCriteria::Default;
  Characters _sortedCharacters;
  std::string _region, _selectedCharacter;
  std::string _formerCharacter;  // who was selected before the frame of the last selection
  int32_t _selectionFrame = -1;
  // As the player has marked them; as the server knows them.
  std::unordered_set<std::string> _favorites, _confirmedFavorites;
  std::unordered_set<std::string> _offeredPieces;  // their characters were already offered in a popup
  Ids _dismissedCharacters;
  bool _isInitialized = false;
};

}  // namespace Quib
