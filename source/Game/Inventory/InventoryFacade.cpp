#include "source/Game/Inventory/InventoryFacade.h"

#include "engine/core/Log.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAccountExperience.h"
#include "source/Game/Catalogue/Models/GIExperience.h"
#include "source/Game/Catalogue/Models/GILevelCurve.h"
#include "source/Game/Catalogue/Models/GIPlayerProgression.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;

static const InitializeInventoryFacade::Entry<InventoryFacade> _entry(2);
static const InitializeInventoryFacade::Step _begin(2, [] {
  Glidan::ServiceFactory::Instance().Resolve<InventoryFacade>()->Initialize();
});

InventoryFacade::InventoryFacade(Engine::Ref<InventoryService> inventoryService,
                                 Engine::Ref<GameItemFacade> gameItemFacade,
                                 Engine::Ref<FeatureItemService> featureItemService)
    : _inventoryService(std::move(inventoryService)),
      _gameItemFacade(std::move(gameItemFacade)),
      _featureItemService(std::move(featureItemService)) {}

void InventoryFacade::Initialize() {
  ReadCatalogue();
  _gameItemFacade->AddListModelsReceivedListener(Engine::Bind<&InventoryFacade::ReadCatalogue>(this));
  _inventoryService->ExperienceFilter = PlayerExperience;
  InventoryItemsMessage all = _inventoryService->GetAllItems();
  OnInventoryItemsMessage(all);
  _inventoryService->InventoryListeners.Add(Engine::Bind<&InventoryFacade::OnInventoryItemsMessage>(this));
  _inventoryService->PurchaseListeners.Add(Engine::Bind<&InventoryFacade::OnPurchasedItemsMessage>(this));
  The<ClientServices>()->ChangesLost.Add(Engine::Bind<&InventoryFacade::AllowAnotherRise>(this));
  MessageRouter::AddListener<WarEnergyItemUpdatedMessage>(Engine::Bind<&InventoryFacade::OnWarEnergy>(this));
  MessageRouter::AddListener<EnergyCacheReadyMessage>(Engine::Bind<&InventoryFacade::OnEnergies>(this));
}

// ---- Values that are kept ready

void InventoryFacade::ReadCatalogue() {
  std::map<CurrencyBehaviour, std::string> earlier;  // the last currency of each kind counts
  for (const auto& currency : _gameItemFacade->GetGameItemsByType<GICurrency>()) {
    const std::string other = std::exchange(earlier[currency->Behaviour()], currency->Id());
    if (!other.empty() && currency->Behaviour() != CurrencyBehaviour::WebPortal) {
      Engine::Log::Warning("The currency " + currency->Id() + " replaces " + other + ": both are the " +
                           Engine::EnumName(currency->Behaviour()) + ". All but four have to be WEBPORTAL currencies.");
    }
    switch (currency->Behaviour()) {
      case CurrencyBehaviour::SoftCurrency:
        Currency.GoldId = currency->Id();
        break;
      case CurrencyBehaviour::HardCurrency:
        Currency.GemId = currency->Id();
        break;
      case CurrencyBehaviour::Trophy:
        Currency.TrophyId = currency->Id();
        break;
      case CurrencyBehaviour::Mask:
        Currency.MaskId = currency->Id();
        break;
      default:
        break;
    }
  }
  for (const auto& token : _gameItemFacade->GetGameItemsByType<GIToken>()) {
    if (token->Behaviour() == TokenBehaviour::SpinRefill) Token.TickedId = token->Id();
    if (token->Behaviour() == TokenBehaviour::PremiumSpinRefill) Token.GoldenTickedId = token->Id();
    if (token->Behaviour() == TokenBehaviour::PvE) Token.CampaignEnergyId = token->Id();
  }
  if (auto experience = _gameItemFacade->GetFirstOrDefaultItemByType<GIAccountExperience>()) {
    PlayerExperience.AccountExpId = experience->Id();
  }
  if (auto progression = _gameItemFacade->GetFirstOrDefaultItemByType<GIPlayerProgression>()) {
    PlayerExperience.ProgressionItemId = progression->Id();
    PlayerExperience.EnergyPerLevel =
        _gameItemFacade->GetGameItemById<GILevelCurve>(progression->CampaignEnergyReference());
    PlayerExperience.Experience =
        _gameItemFacade->GetGameItemByName<GIExperience>("level_curve_player", GameItemType::Experience);
  }
  if (PlayerExperience.Experience) PlayerExperience.MaxLevel = PlayerExperience.Experience->MaxLevel();
  UpdateFilters(GetAllItems());
}

void InventoryFacade::UpdateFilters(const Items& items) {
  Currency.Update(items);
  Token.Update(items);
  PlayerExperience.Update(items);
}

void InventoryFacade::CurrencyFilter::Update(const Items& items) {
  for (auto [id, amount] : {std::pair(&GoldId, &Gold), {&TrophyId, &Trophy}, {&GemId, &Gem}, {&MaskId, &Mask}}) {
    auto found = std::ranges::find_if(items, [id](const Item& item) { return !id->empty() && item->ItemId == *id; });
    if (found != items.end()) *amount = (*found)->Quantity;
  }
}

int32_t InventoryFacade::CurrencyFilter::GetCurrencyAmountById(std::string_view currencyId) const {
  for (auto [id, amount] : {std::pair(&GoldId, Gold), {&GemId, Gem}, {&TrophyId, Trophy}, {&MaskId, Mask}}) {
    if (*id == currencyId) return amount;
  }
  return 0;
}

void InventoryFacade::TokenFilter::Update(const Items& items) {
  const std::pair<std::string_view, int32_t*> amounts[] = {
      {TickedId, &Tickets},
      {GoldenTickedId, &GoldenTickets},
      {CampaignEnergyId, &CampaignEnergy},
      {STAT_BOOST_V1_ARENA_MATERIAL_ID, &StatBoostV1Arena},
      {STAT_BOOST_V2_ALLIANCE_WARS_MATERIAL_ID, &StatBoostV2AllianceWars},
      {PROMOTION_CREDIT_ID, &PromotionCredit},
      {FINE_PROMOTION_CREDIT_ID, &FinePromotionCredit},
      {SUPERIOR_PROMOTION_CREDIT_ID, &SuperiorPromotionCredit},
      {WarCoinMaterialId, &WarCoin},
      {WarEnergyId, &WarEnergy}};
  for (const Item& item : items) {
    if (item->ItemId.empty()) continue;
    for (const auto& [id, amount] : amounts) {
      if (id == item->ItemId) *amount = item->Quantity;
    }
    auto energy = dynamic_cast<const PlayerItemGameEnergy*>(item.get());
    if (energy && energy->ItemId == WarEnergyId) TotalWarEnergy = energy->CapOverride;
  }
}

void InventoryFacade::PlayerExperienceFilter::Update(const Items& items) {
  auto found = std::ranges::find(items, EPlayerItemType::Experience, [](const Item& item) { return item->Type; });
  auto progress = found == items.end() ? nullptr : dynamic_cast<const PlayerItemExperience*>(found->get());
  if (!progress) return;
  CurrentLevelXp = progress->CurrentLevelExperience;
  TotalXp = progress->TotalExperience;
  Level = progress->Level;
  const std::vector<int32_t> curve = Experience ? Experience->ExperiencePerLevel() : std::vector<int32_t>();
  TargetLevelXp = size_t(Level) < curve.size() ? curve[size_t(Level)] : 0;
  CampaignEnergyTotal = EnergyPerLevel ? EnergyPerLevel->LevelCurve(Level) : 0;
}

// ---- Changes

// Called recursively when a level-up takes its price.
void InventoryFacade::OnInventoryItemsMessage(InventoryItemsMessage& message) {
  for (const Item& item : message.Items) _spentTickets.erase(item->ItemId);
  UpdateFilters(message.Items);
  CheckAutoClaimedItems(message.Items);
  CheckCharacterLevelUp(message.Items);
  _featureItemService->UpdatePlayerFeatures(message);
  MessageRouter::RaiseMessage(message);
}

void InventoryFacade::OnPurchasedItemsMessage(const PurchasedItemMessage& message) {
  if (message.NewItem->Type == EPlayerItemType::Character) {
    MessageRouter::RaiseMessage(NewCharacterUnlockedMessage{message});
  }
}

void InventoryFacade::OnWarEnergy(const WarEnergyItemUpdatedMessage& message) {
  const bool isOther = std::exchange(Token.WarEnergyId, message.warEnergyId) != message.warEnergyId;
  if (isOther) OnEnergies({});  // its amount may have arrived before it was known to be the war's energy
}

void InventoryFacade::OnEnergies(const EnergyCacheReadyMessage&) {
  const InventoryItemsMessage energies{.Items = GetItemsByType(EPlayerItemType::GameEnergy), .RemovedItemIds = {}};
  Token.Update(energies.Items);
  MessageRouter::RaiseMessage(energies);
}

// ---- What the player has

InventoryFacade::Item InventoryFacade::GetItem(std::string_view gameItemId) const {
  return _inventoryService->GetItemByItemId(gameItemId);
}
InventoryFacade::Items InventoryFacade::GetItems(const std::unordered_set<std::string>& gameItemIds) const {
  return _inventoryService->GetItemsByItemId(gameItemIds);
}
InventoryFacade::Item InventoryFacade::GetItemByPlayerItemId(std::string_view playerItemId) const {
  return _inventoryService->GetItemByPlayerItemId(playerItemId);
}
const InventoryFacade::Items& InventoryFacade::GetItemsByType(EPlayerItemType type) const {
  return _inventoryService->GetItemsByType(type);
}
InventoryFacade::Items InventoryFacade::GetAllItems() const { return _inventoryService->GetAllItems().Items; }
int32_t InventoryFacade::GetItemQuantity(const std::string& gameItemId) const {
  Item item = GetItem(gameItemId);
  return item ? item->Quantity : 0;
}
InventoryFacade::Item InventoryFacade::GetRemovedItemsByType(EPlayerItemType type) const {
  const Items removed = _inventoryService->GetRemovedItemsByType(type);
  return removed.empty() ? nullptr : removed[0];
}
void InventoryFacade::RefreshRemovePlayerItemList(const PlayerItem& removedItem) {
  _inventoryService->RefreshRemovePlayerItemList(removedItem);
}
bool InventoryFacade::IsPlayerFeatureAvailable(PlayerFeatureType feature) const {
  return _featureItemService->IsPlayerFeatureAvailable(feature);
}
PlayerFeatureType InventoryFacade::GetFeatureTypeFromPlayerItemType(EPlayerItemType type) const {
  return FeatureItemService::GetFeatureTypeFromPlayerItemType(type);
}
bool InventoryFacade::HasFtueCompletedItem() const { return _inventoryService->HasFtueCompletedItem; }
InventoryFacade::ModelOverrides& InventoryFacade::GetGameItemOverrides() const {
  return _inventoryService->GetGameItemOverrides();
}
Engine::Event<const std::string&>& InventoryFacade::OnGameItemOverridesForCharacterUpdated() const {
  return _inventoryService->OnGameItemOverridesUpdatedForCharacter;
}
std::string InventoryFacade::GetFormattedAmount(int32_t quantity, const std::shared_ptr<GIBaseItem>& gameItem) const {
  std::string amount = std::to_string(quantity);
  auto capped = std::dynamic_pointer_cast<GIBaseCappedItem>(gameItem);
  return capped ? capped->GetFormattedAmount(quantity, std::move(amount)) : amount;
}

// ---- Requests to the server

void InventoryFacade::RefreshItemByUniqueId(const std::string& itemId, Engine::Callback<void(const Items&)> callback) {
  _inventoryService->RefreshItemByUniqueId({itemId}, std::move(callback));
}
void InventoryFacade::RequestLiveOpsEventsUpdate(Done callback) {
  _inventoryService->RequestLiveOpsEventsUpdate(std::move(callback));
}
void InventoryFacade::UpdateSharedModels(Done onUpdate) { _inventoryService->UpdateSharedModels(std::move(onUpdate)); }
void InventoryFacade::UpdatePlayerModels(Done onUpdate) { _inventoryService->UpdatePlayerModels(std::move(onUpdate)); }
void InventoryFacade::ClearCachedData() { _inventoryService->ClearCachedData(); }

}  // namespace Quib
