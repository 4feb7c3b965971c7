#include "source/Features/Crates/CrateFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Game/Catalogue/FindRecipe.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;

static const InitializeInventoryFacade::Entry<CrateFacade> _entry(37);

CrateFacade::CrateFacade(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<GameItemFacade> gameItemFacade,
                         Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : _inventoryFacade(std::move(inventoryFacade)),
      _gameItemFacade(std::move(gameItemFacade)),
      _globalTimeFacade(std::move(globalTimeFacade)) {
  MessageRouter::AddListener<RewardDropMessage>(Engine::Bind<&CrateFacade::HandleDrops>(this));
  MessageRouter::AddListener<AssignCrateMessage>(Engine::Bind<&CrateFacade::HandleAssigned>(this));
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&CrateFacade::HandleItems>(this));
  MessageRouter::AddListener<CrateBoughtMessage>(Engine::Bind<&CrateFacade::HandleBought>(this));
}

// ---- The player's crates

CrateFacade::Crate CrateFacade::FindOrAdd(const PlayerCrate& crate) {
  Crate& info = _crates[crate->PlayerItemId];
  if (!info || info->PlayerItemCrate != crate) {
    info = std::make_shared<CrateDataInfo>(crate, _inventoryFacade, _globalTimeFacade, _gameItemFacade);
  }
  return info;
}

CrateFacade::Crate CrateFacade::GetPlayerCrateByPlayerItemId(const std::string& playerCrateId) {
  const auto crate = _inventoryFacade->GetItemByPlayerItemId<PlayerItemCrate>(playerCrateId);
  return crate ? FindOrAdd(crate) : nullptr;
}

std::vector<CrateFacade::Crate> CrateFacade::GetAllCrates() {
  std::vector<Crate> crates;
  for (const auto& crate : _inventoryFacade->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate)) {
    crates.push_back(FindOrAdd(crate));
  }
  return crates;
}

// ---- The new crate

CrateFacade::Crate CrateFacade::RegisterNewCrate(const PlayerCrate& crate) {
  IsPostponed = false;
  return NewCrate = FindOrAdd(crate);
}

// Other rewards, for example of a payment, may arrive while a crate opens. Of several new crates, only the first one is
// offered a place; the others wait in the inventory.
void CrateFacade::HandleDrops(const RewardDropMessage& message) {
  if (OpeningCrate && OpeningCrate->PlayerItemId() == message.RewardId) {
    _unseen = {std::exchange(OpeningCrate, nullptr), message.Drops};
  }
  std::unordered_set<std::string> dropped;
  for (const auto& drop : message.Drops) {
    if (_gameItemFacade->GetGameItemById<GICrate>(drop->ItemId)) dropped.insert(drop->ItemId);
  }
  for (const auto& crate : _inventoryFacade->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate)) {
    const bool isNew = crate->State == ECrateState::Unassigned && !_crates.contains(crate->PlayerItemId);
    if (!isNew || !dropped.contains(crate->ItemId)) continue;
    RegisterNewCrate(crate);
    return;
  }
}

void CrateFacade::HandleAssigned(const AssignCrateMessage& message) {  // raised for opened crates, too
  if (NewCrate && NewCrate->PlayerItemId() == message.CratePlayerItem->PlayerItemId) NewCrate = nullptr;
}

// The items are right even if the server's response was lost: the crate may have been opened, or be in a bank.
void CrateFacade::HandleItems(const InventoryItemsMessage& message) {
  for (const std::string& id : message.RemovedItemIds) Forget(id);
  if (!NewCrate || std::ranges::find(message.Items, NewCrate->PlayerItemCrate) == message.Items.end()) return;
  if (NewCrate->State() == ECrateState::Assigned && !NewCrate->PlayerItemCrate->OwnerInfo.PlayerBankId.empty()) {
    NewCrate = nullptr;
  }
}
void CrateFacade::Forget(const std::string& playerCrateId) {
  if (NewCrate && NewCrate->PlayerItemId() == playerCrateId) NewCrate = nullptr;
  _crates.erase(playerCrateId);
}

// The crate disappears only once the server has confirmed that it is thrown away.
void CrateFacade::DiscardCrate(const std::string& playerCrateId, bool onlyLocal) {
  if (onlyLocal) return Forget(playerCrateId);
  _inventoryFacade->RequestDiscardCrate(playerCrateId);
}

// ---- Opening them

bool CrateFacade::OpenCrate(const PlayerBank& bank, const PlayerCrate& crate, const GIRecipe& recipe, Done onSuccess) {
  const bool isInstant = dynamic_cast<const GIRecipeInstantOpenCrate*>(&recipe);
  const bool isPending = OpeningCrate && OpeningCrate->PlayerItemCrate == crate;
  if (isPending || (!isInstant && !bank)) return false;
  OpeningCrate = FindOrAdd(crate);
  const auto request = isInstant ? &InventoryFacade::RequestInstantOpenCrate : &InventoryFacade::RequestOpenCrate;
  auto opened = [this, onSuccess = std::move(onSuccess)] {
    onSuccess();
    OnCrateOpened.Raise(true);
  };
  ((*_inventoryFacade).*request)(bank, crate, recipe.Id(), Engine::Bind(this, std::move(opened)),
                                 Engine::Bind<&CrateFacade::HandleRefusal>(this));
  return true;
}

// A bought crate opens in the shop if that costs no gems. Otherwise it waits for a place in a bank, like any other.
void CrateFacade::HandleBought(const CrateBoughtMessage& message) {
  const PlayerCrate& crate = message.Crate;
  The<UiFlowFacade>()->SetCrateUiState(UiStateHelper::CrateShop);
  const auto isFree = [this](const GIRecipe& recipe) { return GemsOf(recipe, *_inventoryFacade).value_or(0) == 0; };
  const auto recipe = FindRecipe<GIRecipeInstantOpenCrate>(*_gameItemFacade, crate->ItemId, isFree);
  if (recipe) return OpenShopCrate(crate, *recipe, {});
  RegisterNewCrate(crate);
}

void CrateFacade::OpenShopCrate(const PlayerCrate& crate, const GIRecipe& recipe, Done onSuccess) {
  OpeningCrate = FindOrAdd(crate);
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::CRATES_POPUP);
  auto refused = [this, crate] {
    HandleRefusal();
    RegisterNewCrate(crate);
  };
  _inventoryFacade->RequestInstantOpenCrate(nullptr, crate, recipe.Id(), std::move(onSuccess),
                                            Engine::Bind(this, std::move(refused)));
}

void CrateFacade::HandleRefusal() {
  OpeningCrate = nullptr;
  OnCrateOpened.Raise(false);
}

// ---- The price of opening them

std::optional<int32_t> CrateFacade::GemsOf(const GIRecipe& recipe, const InventoryFacade& inventory) {
  const auto price = std::ranges::find(recipe.Ingredients(), inventory.Currency.GemId, &RecipeIngredient::ItemId);
  return price == recipe.Ingredients().end() ? std::nullopt : std::optional(price->Amount);
}

int32_t CrateFacade::GetCrateCostToOpen(const std::string& crateId) const {
  static constexpr int32_t notForGems = 999'999'999;
  const auto recipe = FindRecipe<GIRecipeInstantOpenCrate>(*_gameItemFacade, crateId);
  return recipe ? GemsOf(*recipe, *_inventoryFacade).value_or(notForGems) : notForGems;
}

}  // namespace Quib
