/*
 * Keeps the state behind the collection's screens: region, order, filters, favourites and the
 * selected character. The list is taken from CharacterFacade, filtered and sorted, and a message
 * then tells listeners that it has changed. The constructor asks the server for the favourites;
 * both an answer and an error lead to Begin, which loads the dismissed popups, starts listening
 * for items and unlocks, and marks the facade as initialized. Character pieces that the player
 * holds or receives can queue a popup offering their character.
 */
#include "source/Features/Collection/CollectionFacade.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/endpoints/player.h"
#include "protocol/profile_settings.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterManualClaimQueueCommand.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::EventProxy;
using Morvent::MessageRouter;
using Preferences = PlayerPrefsPersistenceService;

static const InitializeInventoryFacade::Entry<CollectionFacade> _entry(13);
// The facade is looked up when the condition is called, not while this static is built.
static const InitializeInventoryFacade::Condition _isReady([] { return The<CollectionFacade>()->IsInitialized(); });

static constexpr CallRules _rules{.Priority = RequestQueue::High};

// ---- The start

CollectionFacade::CollectionFacade(ClientServices& services, Engine::Ref<QueueService> queueService,
                                   Engine::Ref<LocalizationService> localizationService,
                                   Engine::Ref<InventoryFacade> inventoryFacade,
                                   Engine::Ref<CharacterFacade> characterFacade,
                                   Engine::Ref<BackButtonFacade> backButtonFacade,
                                   Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade)
    : ServiceCaller(services),
      _queueService(std::move(queueService)),
      _localizationService(std::move(localizationService)),
      _inventoryFacade(std::move(inventoryFacade)),
      _characterFacade(std::move(characterFacade)),
      _backButtonFacade(std::move(backButtonFacade)),
      _liveOpsEventFacade(std::move(liveOpsEventFacade)) {
  // Added before the favourites are known, unlike the listeners in Begin, which wait for the
  // answer.
  Morvent::UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&CollectionFacade::HandleViewState>(this));
  Call<Client::GetFavoriteCharacters>(
      _rules, Engine::Bind<&CollectionFacade::ApplyFavorites>(this),
      Engine::Bind(this, [this](const Client::ErrorResponse& error) {
        QuibDebug::LogError("Error requesting favorite characters: " + DebugLogHelper::FormatErrorResponse(&error));
        // Goes on without favourites. If this call were missing, an error would leave
        // IsInitialized false for good.
        Begin();
      }));
}

void CollectionFacade::ApplyFavorites(const Client::TFavoriteCharactersResponse& response) {
  const std::vector<std::string>& favorites = response.FavoriteCharacters;
  // Both sets start out equal. They differ only while a change by the player awaits its answer.
  _favorites = _confirmedFavorites = {favorites.begin(), favorites.end()};
  Begin();
}

void CollectionFacade::Begin() {
  // Must come before TriggerManualClaim, which would otherwise offer characters that the player
  // has dismissed.
  LoadDismissedUnlockedCharacters();
  TriggerManualClaim();
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&CollectionFacade::HandleItems>(this));
  _characterFacade->OnCharacterUnlocked.Add(Engine::Bind<&CollectionFacade::HandleUnlocked>(this));
  // Added after the dismissed characters are loaded, so that losing the focus early can't
  // overwrite the saved ones with an empty list.
  EventProxy::OnApplicationLostFocus.AddListener(
      Engine::Bind<&CollectionFacade::SaveDismissedUnlockedCharacters>(this));
  // Set before the battle data is read, so nobody who waits for the facade has to wait for the
  // many frames that this takes.
  _isInitialized = true;
  EventProxy::StartCoroutine(ReadBattleData());
}

// Reads one character per frame, because all at once would delay the frame.
Engine::Routine CollectionFacade::ReadBattleData() {
  if (const auto battleData = VadovDataProviderFactory::GetFactory()) {
    // The loop runs over its own list, which lives as long as the loop does, across all the frames
    // between. With 120 characters it takes 120 frames.
    for (const Character& character : GetCollectionList("")) {
      battleData->GetCharacterDataProvider()->Preload(character->GameItemId());
      co_await Engine::NextFrame();
    }
  }
  // The filter sets are first read here, after the last character was preloaded, or at once if
  // there is no battle data.
  ChangeFilters();
  // Added only now: a catalogue read during the loop is already covered by the call above.
  _characterFacade->OnCatalogueRead.Add(Engine::Bind<&CollectionFacade::ChangeFilters>(this));
}
void CollectionFacade::ChangeFilters() {
  RefreshCacheFilterSets();
  OnFiltersRefresh.Raise();
}

// ---- Lists

CollectionFacade::Characters CollectionFacade::GetCollectionList(std::string_view regionId) const {
  Characters characters;
  if (regionId.empty()) {
    _characterFacade->GetAllCharactersListNonAlloc(characters);
  } else {
    _characterFacade->GetCharactersByRegionId(regionId, characters);
    // Only the list of a single region is thinned out here; the list of all regions is passed on
    // as CharacterFacade gives it.
    std::erase_if(characters, [](const Character& character) { return character->IsUncollectableForPlayer(); });
  }
  return characters;
}
CollectionFacade::Characters CollectionFacade::GetCollectableCharactersByGameItemId(const Ids& ids) const {
  Characters characters;
  _characterFacade->GetCharactersByGameItemIdNonAlloc(ids, characters, false);
  return characters;
}
void CollectionFacade::GetUnlockedCollectionListNonAlloc(Characters& characters) const {
  _characterFacade->GetUnlockedCharactersListNonAlloc(characters);
}

void CollectionFacade::SetSortingMode(ESortingCriteria sortingCriteria, bool force) {
  // Choosing the current order again does nothing unless forced, which spares a sort and a message
  // that would send the list back to its top.
  if (_sorting == sortingCriteria && !force) return;
  _sorting = sortingCriteria;
  ApplyFilters();
}
void CollectionFacade::OrderCharacterList(ESortingCriteria sortingCriteria, Characters& source) const {
  CollectionSortingOptions::Order(sortingCriteria, source, _favorites, *_localizationService);
}

// ---- Filters

void CollectionFacade::RefreshCacheFilterSets() { CacheFilterSets(CachedFilterSets, GetCollectionList("")); }
void CollectionFacade::CacheFilterSets(RosterFilterSets& sets, const Characters& characters) const {
  sets.Read(characters, _liveOpsEventFacade);
}

void CollectionFacade::ApplyFilters() {
  // Starts from the full list of the region each time, so loosening a filter brings characters
  // back. The message comes last, because its listeners read the finished list.
  _sortedCharacters = CachedFilterSets.Filter(GetCollectionList(_region), CurrentAppliedFilters);
  OrderCharacterList(_sorting, _sortedCharacters);
  MessageRouter::RaiseMessage(CollectionReordered{});
}

void CollectionFacade::SelectRegion(const std::string& regionId) {
  _region = regionId;
  // The list is rebuilt first, so whoever receives the region message already finds the characters
  // of the new region.
  ApplyFilters();
  MessageRouter::RaiseMessage(
      RegionSelectedMessage{.Origin = RegionSelectedMessage::EOrigin::Collection, .RegionId = regionId});
}

// Leaves the sorted list as it is; the unlocked character takes its new place when ApplyFilters
// runs next.
void CollectionFacade::HandleUnlocked(const Character&) { ShouldReapplyFilters = true; }

// ---- Strength

void CollectionFacade::GetUnlockedCharacters(Strengths& unlockedCharacters) const {
  for (const Character& character : _characterFacade->GetUnlockedCharactersList()) {
    unlockedCharacters.push_back(character->GetAttributes());
  }
}
int64_t CollectionFacade::GetCurrentCollectionPower() const {
  int32_t count = 0, highest = 0;
  std::shared_ptr<GICharacterAttributeData> strongest;
  return GetCurrentCollectionPower(count, highest, strongest);
}
int64_t CollectionFacade::GetCurrentCollectionPower(int32_t& charactersCount, int32_t& highestCharacterPower,
                                                    std::shared_ptr<GICharacterAttributeData>& strongest) const {
  // A fresh list, since GetUnlockedCharacters adds to what it is given.
  Strengths characters;
  GetUnlockedCharacters(characters);
  charactersCount = int32_t(characters.size());
  highestCharacterPower = 0;
  strongest = nullptr;
  // Summed in 64 bits, as the total of many characters can exceed what one 32-bit power can hold.
  int64_t all = 0;
  for (const auto& character : characters) {
    const int32_t power = character->Power();
    all += power;
    // With equal powers the first character wins: 300, 500 and 500 give a total of 1300, a highest
    // power of 500 and the second character as the strongest.
    if (power <= highestCharacterPower) continue;
    highestCharacterPower = power;
    strongest = character;
  }
  return all;
}

// ---- Favourites

void CollectionFacade::UpdateCharacterFavoriteStatus(const std::string& characterId, bool favoriteStatus) {
  // Holds its own copy of the id, because the server's answer arrives after this method has
  // returned and the caller's string may be gone.
  auto mark = [characterId](std::unordered_set<std::string>& favorites, bool isFavorite) {
    if (isFavorite) {
      favorites.insert(characterId);
    } else {
      favorites.erase(characterId);
    }
  };
  // The new mark counts at once for IsCharacterFavorite and for the next sort, while the events
  // wait for the server's answer.
  mark(_favorites, favoriteStatus);

  // Shows the state that the server has confirmed. If the player has changed the mark again meanwhile, the response to
  // that change corrects it.
  auto showConfirmed = [this, characterId, mark] {
    // If the player marks a character and quickly unmarks it, the answer to the first request sets
    // the mark again for a moment and the answer to the second removes it.
    mark(_favorites, _confirmedFavorites.contains(characterId));
    CharacterFavoriteStateChangedEvent.Raise();
    AfterCharacterFavoriteStateChangedEvent.Raise();
  };
  auto accepted = Engine::Bind(this, [=, this] {
    // The confirmed set changes only here, after an acceptance. A refusal leaves it alone, so
    // showConfirmed then restores the former mark.
    mark(_confirmedFavorites, favoriteStatus);
    showConfirmed();
  });
  auto refused = Engine::Bind(this, [=](const Client::ErrorResponse& error) {
    QuibDebug::LogError("Error adding/removing favorite character: " + DebugLogHelper::FormatErrorResponse(&error));
    showConfirmed();
  });
  Client::TFavoriteCharactersRequest request;
  request.CharacterId = characterId;
  if (favoriteStatus) {
    Call<Client::AddFavoriteCharacter>(request, _rules, accepted, refused);
  } else {
    Call<Client::RemoveFavoriteCharacter>(request, _rules, accepted, refused);
  }
}

// ---- The selected character

bool CollectionFacade::SelectCharacter(const std::string& characterGameItemId) {
  // Checks that the character exists; SetSelectedCharacter itself takes any id.
  if (!_characterFacade->GetCharacterByGameItemId(characterGameItemId)) return false;
  SetSelectedCharacter(characterGameItemId);
  return true;
}
void CollectionFacade::SelectCharacterByName(const std::string& charName) {
  const Character character = _characterFacade->GetCharacterByName(charName);
  // An unknown name, for example from a link, leaves the selection as it was.
  if (!character) return;
  SetSelectedCharacter(character->GameItemId());
}
void CollectionFacade::SetSelectedCharacter(const std::string& characterGameItemId) {
  const int32_t frame = Engine::Time::Frame();
  // Only the first selection in a frame saves the former character. With A selected, choosing B
  // and then C in frame 50 leaves A as the former one, not B.
  if (std::exchange(_selectionFrame, frame) != frame) _formerCharacter = _selectedCharacter;
  _selectedCharacter = characterGameItemId;
  MessageRouter::RaiseMessage(CollectionSelectedCharacterChanged{});
}
CollectionFacade::Character CollectionFacade::GetSelectedCharacterInfo() const {
  return _characterFacade->GetCharacterByGameItemId(_selectedCharacter);
}

// The back button returns to the character whose screen the player has left, even if another one is selected by then. A
// tap on another character selects it just before its screen opens, so a selection in this frame is ignored.
void CollectionFacade::HandleViewState(const std::string& previous, const std::string&, int32_t, const Engine::Any&) {
  static constexpr std::string_view screens[] = {
      CharactersStates::COLLECTION_STATS, CharactersStates::CHARACTER_EVOLUTION, GadgetsStates::GADGETS_INVENTORY};
  // A step back adds no listener of its own, or going back would itself create new steps to undo.
  if (_backButtonFacade->IsGoingBack() || std::ranges::find(screens, previous) == std::end(screens)) return;
  const bool isNew = _selectionFrame == Engine::Time::Frame();
  // The id is copied now, as the selection may change before the player goes back. If A was shown
  // and B is tapped in this same frame, A is stored; if B was selected in an earlier frame, B is.
  _backButtonFacade->AddBeforeBackButtonListener(
      Engine::Bind(this, [this, shown = isNew ? _formerCharacter : _selectedCharacter] { SelectCharacter(shown); }));
}

// ---- Characters to unlock

void CollectionFacade::TriggerManualClaim() {
  // Covers pieces that the player already holds at the start; HandleItems covers those that arrive
  // later.
  for (const auto& piece : _inventoryFacade->GetItemsByType(EPlayerItemType::CharacterPiece)) {
    NotifyCharacterUnlocked(piece->ItemId);
  }
}

void CollectionFacade::NotifyCharacterUnlocked(const std::string& characterPieceId) {
  const Character character = _characterFacade->GetCharacterByCharPieceId(characterPieceId);
  if (!character) {
    QuibDebug::LogError("Could not find character info for character piece " + characterPieceId);
    return;
  }
  const bool isDismissed =
      std::ranges::find(_dismissedCharacters, character->GameItemId()) != _dismissedCharacters.end();
  // The insertion comes last because it also records the offer. A character still short of pieces
  // isn't recorded, so a later message can offer it once it can be unlocked; after that, further
  // pieces queue no second popup.
  if (isDismissed || !character->CanUnlock() || !_offeredPieces.insert(characterPieceId).second) return;
  _queueService->Enqueue(std::make_shared<CharacterManualClaimQueueCommand>(characterPieceId));
}

// Pieces can make a character collectable that wasn't before.
void CollectionFacade::HandleItems(const InventoryItemsMessage& message) {
  bool hasNewOne = false;
  for (const auto& item : message.Items) {
    if (item->Type != EPlayerItemType::CharacterPiece) continue;
    NotifyCharacterUnlocked(item->ItemId);
    const Character character = _characterFacade->GetCharacterByCharPieceId(item->ItemId);
    // Looked up again because NotifyCharacterUnlocked doesn't return the character, and tested for
    // null because a piece may have none.
    hasNewOne |= character && character->GameItem->IsUncollectable() && !character->Unlocked();
  }
  // Done once after the loop, as it reads all characters again, however many pieces the message
  // holds.
  if (hasNewOne) RefreshCacheFilterSets();
}

// Used for both saving and loading. An id that contained this character would come back as two.
static constexpr char _separator = '|';

void CollectionFacade::DismissManualClaimForCharacter(const std::string& itemId) {
  // Takes the character's own item id, not that of its piece, since NotifyCharacterUnlocked
  // compares it with GameItemId.
  _dismissedCharacters.push_back(itemId);
  SaveDismissedUnlockedCharacters();
}
void CollectionFacade::SaveDismissedUnlockedCharacters() {
  std::string ids;
  // The separator goes only between ids: a, b and c become a|b|c.
  for (const std::string& id : _dismissedCharacters) ids += (ids.empty() ? "" : std::string(1, _separator)) + id;
  Preferences::SetString(EPersistentDataKey::DismissedManualClaimCharacters, ids);
}
void CollectionFacade::LoadDismissedUnlockedCharacters() {
  _dismissedCharacters = Preferences::GetStringArray(EPersistentDataKey::DismissedManualClaimCharacters, _separator);
  // Unlocked characters need no popup any more, so their ids are dropped here and vanish from the
  // stored text with the next save.
  std::erase_if(_dismissedCharacters,
                [this](const std::string& id) { return _characterFacade->IsCharacterUnlocked(id); });
}

}  // namespace Quib
