#include "source/Features/ResourceSearch/ResourceSearchFacade.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsUIHelper.h"
#include "source/Features/Raids/RaidsStates.h"
#include "source/Features/ResourceSearch/ResourceSearchStates.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;

static const InitializeInventoryFacade::Entry<ResourceSearchFacade> _entry(6);

ResourceSearchFacade::ResourceSearchFacade(Engine::Ref<InventoryFacade> inventoryFacade,
                                           Engine::Ref<GameItemFacade> gameItemFacade)
    : _inventoryFacade(std::move(inventoryFacade)), _gameItemFacade(std::move(gameItemFacade)) {
  UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&ResourceSearchFacade::HandleState>(this));
}

// ---- Missing items

void ResourceSearchFacade::FindResources(const std::string& itemId, int32_t amount) {
  if (_gameItemFacade->GetGameItemById<GIGadgetDrop>(itemId)) return SearchItems({{itemId, 0}});
  SearchItems(RecipeChecker::GetInsufficientResources(itemId, amount));
}
void ResourceSearchFacade::FindResources(const std::vector<GIQuantifiedGameItemReference>& items) {
  SearchItems(RecipeChecker::GetInsufficientResources(items));
}
void ResourceSearchFacade::FindResources(const CharacterDataInfo& character) {
  if (!character.GICharPieces) return;
  SearchItems({{character.GICharPieces->Id(),
                character.Unlocked() ? character.PiecesToUpgradeQuality() : character.PiecesToUnlock()}});
}

void ResourceSearchFacade::FindResourcesForGadgetSet(const std::string& gadgetSetId) {
  const auto gadgets = The<GadgetService>();
  std::vector<SearchingItem> items;
  for (const auto& drop : gadgets->GetAllDropsList()) {
    if (drop->SetId() == gadgetSetId) items.push_back({drop->Id(), 0});
  }
  SearchItems(items);
}

bool ResourceSearchFacade::FindResources(EStoreElement storeElement, int32_t neededAmount) {
  const auto& money = _inventoryFacade->Currency;
  const auto& tokens = _inventoryFacade->Token;
  const std::string* itemId = storeElement == EStoreElement::Gold           ? &money.GoldId
                              : storeElement == EStoreElement::Gem          ? &money.GemId
                              : storeElement == EStoreElement::NormalTicket ? &tokens.TickedId
                              : storeElement == EStoreElement::GoldenTicket ? &tokens.GoldenTickedId
                                                                            : nullptr;
  if (!itemId || itemId->empty()) return false;
  OpenOne({*itemId, neededAmount});
  return true;
}

// ---- The popups

void ResourceSearchFacade::SearchItems(const std::vector<SearchingItem>& missing) {
  std::vector<SearchingItem> items;  // without those that the catalogue lacks, since there is nothing to show for them
  std::ranges::copy_if(missing, std::back_inserter(items), [this](const SearchingItem& item) {
    return _gameItemFacade->GetModelById(item.ItemId) != nullptr;
  });
  if (items.empty()) return;
  if (items.size() == 1) return OpenOne({items[0].ItemId, items[0].AmountNeeded});
  FindMultipleResourcesPopupContext context;
  for (const SearchingItem& item : items) {
    context.FindResourceItems.push_back({item.ItemId, _inventoryFacade->GetItemQuantity(item.ItemId), item.AmountNeeded,
                                         IsScrapMaterial(item.ItemId) ? "btn_recycle" : "ui_find_resources_find_btn"});
  }
  UIManager::Instance().ChangeState(ResourceSearchStates::FIND_MULTIPLE_RESOURCES_POPUP, context);
}

void ResourceSearchFacade::OpenOne(const FindResourcesContext& context) {
  if (!IsLookingForItemId(context.ItemId)) FindResources(context);
}

// Scrap comes only from recycling, so that screen opens instead.
void ResourceSearchFacade::FindResources(const FindResourcesContext& context) {
  UIManager& ui = UIManager::Instance();
  if (!IsScrapMaterial(context.ItemId)) {
    _lastPlaces.erase(context.ItemId);
    ui.ChangeState(ResourceSearchStates::FIND_RESOURCES, context);
    for (const int32_t popup : {1, 2}) ui.DisableLayer(popup);
    return;
  }
  GadgetsUIHelper::OpenRecycleScreen();
}
bool ResourceSearchFacade::IsScrapMaterial(const std::string& itemId) const {
  const auto gadgets = The<GadgetService>();
  return gadgets && gadgets->ScrapMaterialCached && gadgets->ScrapMaterialCached->ItemId == itemId;
}

// ---- What the player is looking for

void ResourceSearchFacade::HandleState(const std::string&, const std::string& next, int32_t,
                                       const Engine::Any& context) {
  if (next != ResourceSearchStates::FIND_RESOURCES && next != ResourceSearchStates::FIND_MULTIPLE_RESOURCES_POPUP)
    return;
  if (const auto* search = context.As<FindResourcesContext>()) _lastSearchContext = *search;
}

int32_t ResourceSearchFacade::GetLastFocusedItemIndex(const std::string& itemId) const {
  const auto place = _lastPlaces.find(itemId);
  return place == _lastPlaces.end() ? 0 : place->second;
}

bool ResourceSearchFacade::IsInFindResourcesOrEndBattleState() const {
  return UIManagerUtils::IsAtOneOfTheseStates({ResourceSearchStates::FIND_RESOURCES, State::END_MATCH_CAMPAIGN,
                                               RaidsStates::END_MATCH_COMPETITIVE,
                                               CampaignStates::END_MATCH_DAILY_CHALLENGES, ZaphStates::END_MATCH_ZAPH});
}
bool ResourceSearchFacade::IsLookingForItemId(const std::string& itemId) const {
  return !itemId.empty() && _lastSearchContext && _lastSearchContext->ItemId == itemId &&
         IsInFindResourcesOrEndBattleState();
}
bool ResourceSearchFacade::IsLookingForCharacter(const GICharacter& character) const {
  const auto characters = The<CharacterFacade>();
  const auto info = characters->GetCharacterByGameItemId(character.Id());
  return info && info->GICharPieces && IsLookingForItemId(info->GICharPieces->Id());
}

// ---- Places

std::shared_ptr<IResourceSearchHandler> ResourceSearchFacade::GetSources(const std::string& itemId,
                                                                         std::vector<ItemSource>& sources,
                                                                         IResourceSearchHandler::Finished found) {
  const auto item = _gameItemFacade->GetModelById(itemId);
  _resourceSearch.FindLocalResource(item, sources);
  return found ? _resourceSearch.FindRemoteResource(item, std::move(found)) : nullptr;
}

}  // namespace Quib
