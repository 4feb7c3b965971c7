#include "source/Game/TopBar/TopBarPreviewFacade.h"

#include <algorithm>
#include <ranges>

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;
using Type = UIRewardType;

static const InitializeInventoryFacade::Entry<TopBarPreviewFacade> _entry(19);

// A counter's value in the inventory: the item, its amount, and the counter.
struct ShownValue {
  Type Kind;
  std::string_view (*ItemId)(const InventoryFacade& inventory);
  int32_t (*Amount)(const InventoryFacade& inventory);
  std::optional<ECurrencyType> Place;  // empty if screens can't request it by its item
};
#define FILTERED(filter, id, amount)                                                        \
  [](const InventoryFacade& inventory) -> std::string_view { return inventory.filter.id; }, \
      [](const InventoryFacade& inventory) { return inventory.filter.amount; }
static const ShownValue _values[] = {
    {Type::Trophy, FILTERED(Currency, TrophyId, Trophy), ECurrencyType::Trophy},
    {Type::Mask, FILTERED(Currency, MaskId, Mask), ECurrencyType::Mask},
    {Type::Gold, FILTERED(Currency, GoldId, Gold), ECurrencyType::Gold},
    {Type::Gem, FILTERED(Currency, GemId, Gem), ECurrencyType::Gem},
    {Type::Ticket, FILTERED(Token, TickedId, Tickets), ECurrencyType::Tickets},
    {Type::GoldenTicket, FILTERED(Token, GoldenTickedId, GoldenTickets), ECurrencyType::GoldenTickets},
    {Type::StatBoostV1Arena, FILTERED(Token, STAT_BOOST_V1_ARENA_MATERIAL_ID, StatBoostV1Arena), {}},
    {Type::StatBoostV2AllianceWars,
     FILTERED(Token, STAT_BOOST_V2_ALLIANCE_WARS_MATERIAL_ID, StatBoostV2AllianceWars),
     {}},
    {Type::WarCoin, FILTERED(Token, WarCoinMaterialId, WarCoin), {}},
    {Type::CampaignEnergy, FILTERED(Token, CampaignEnergyId, CampaignEnergy), ECurrencyType::CampaignEnergy},
    {Type::WarEnergy, FILTERED(Token, WarEnergyId, WarEnergy), ECurrencyType::WarEnergy},
    {Type::PromotionCredits, FILTERED(Token, PROMOTION_CREDIT_ID, PromotionCredit), {}},
    {Type::FinePromotionCredits, FILTERED(Token, FINE_PROMOTION_CREDIT_ID, FinePromotionCredit), {}},
    {Type::SuperiorPromotionCredits, FILTERED(Token, SUPERIOR_PROMOTION_CREDIT_ID, SuperiorPromotionCredit), {}}};
#undef FILTERED

TopBarPreviewFacade::TopBarPreviewFacade(Engine::Ref<InventoryFacade> inventoryFacade)
    : _inventory(std::move(inventoryFacade)) {
  UpdateFromInventory();
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&TopBarPreviewFacade::HandleInventory>(this));
  MessageRouter::AddListener<HUDInfoPreviewMessage>(Engine::Bind<&TopBarPreviewFacade::HandlePreview>(this));
  MessageRouter::AddListener<HUDInfoConfirmationMessage>(Engine::Bind<&TopBarPreviewFacade::HandleConfirmation>(this));
  MessageRouter::AddListener<WarEnergyItemUpdatedMessage>(
      Engine::Bind<&TopBarPreviewFacade::HandleWarEnergyItem>(this));
}

// ---- Values from the inventory

void TopBarPreviewFacade::UpdateFromInventory() {
  for (const ShownValue& value : _values) _shown[size_t(value.Kind)] = value.Amount(*_inventory);
  UpdateTotals();
  UpdateLevel();
}

bool TopBarPreviewFacade::UpdateTotals() {
  const auto& experience = _inventory->PlayerExperience;
  const Totals now{.BattleEnergy = experience.BattleEnergyTotal,
                   .CampaignEnergy = experience.CampaignEnergyTotal,
                   .WarEnergy = _inventory->Token.TotalWarEnergy,
                   .Level = experience.MaxLevel};
  return std::exchange(_totals, now) != now;
}

void TopBarPreviewFacade::UpdateLevel() {
  const auto& experience = _inventory->PlayerExperience;
  _playerLevel = experience.Level;
  _currentXp = experience.CurrentLevelXp;
  const bool isOnTheWay = experience.Level < experience.MaxLevel && experience.TargetLevelXp != 0;
  _levelExperience = isOnTheWay ? float(_currentXp) / float(experience.TargetLevelXp) : 1;
  MessageRouter::RaiseMessage(UpdateLevelExperienceMessage());
}

void TopBarPreviewFacade::HandleInventory(const InventoryItemsMessage& message) {
  std::vector<Type> changed;
  auto follow = [&](Type type) {  // values of rewards on their way change only when those arrive
    if (!IsPreviewModeActive(type)) changed.push_back(type);
    return !IsPreviewModeActive(type);
  };
  for (const auto& item : message.Items) {
    for (const ShownValue& value : _values) {
      const std::string_view id = value.ItemId(*_inventory);
      if (!id.empty() && id == item->ItemId && follow(value.Kind)) {
        _shown[size_t(value.Kind)] = value.Amount(*_inventory);
      }
    }
    if (item->Type == EPlayerItemType::Experience && follow(Type::XP)) UpdateLevel();
    if (item->Type == EPlayerItemType::Material) changed.push_back(Type::Material);
  }
  const bool hasOtherTotals = !message.Items.empty() && UpdateTotals();
  if (hasOtherTotals || !changed.empty()) RaiseUpdate(changed);
}

void TopBarPreviewFacade::RaiseUpdate(const std::vector<Type>& types) {
  OnPreviewChanged.Raise(types);
  MessageRouter::RaiseMessage(PreviewChangedMessage{types});
}

void TopBarPreviewFacade::HandleWarEnergyItem(const WarEnergyItemUpdatedMessage& message) {
  auto energies = Glidan::ServiceFactory::Instance().Resolve<ClientServices>()->Get<GameEnergyService>();
  if (!energies) return;
  // Removed first, so that repeated messages add the listener only once.
  const auto listener = Engine::Bind<&TopBarPreviewFacade::HandleWarEnergy>(this);
  energies->RemoveListenerToEnergyUpdate(message.warEnergyId, listener);
  energies->AddListenerToEnergyUpdate(message.warEnergyId, listener);
}
void TopBarPreviewFacade::HandleWarEnergy() {
  auto energies = Glidan::ServiceFactory::Instance().Resolve<ClientServices>()->Get<GameEnergyService>();
  _shown[size_t(Type::WarEnergy)] = energies->GetEnergyAmount(_inventory->Token.WarEnergyId);
  RaiseUpdate({Type::WarEnergy});
}

// ---- While rewards fly there

bool TopBarPreviewFacade::IsPreviewModeActive(Type type) const {
  const auto preview = _previews.find(type);
  return preview != _previews.end() && preview->second.Pending > 0;
}

void TopBarPreviewFacade::HandlePreview(const HUDInfoPreviewMessage& message) {
  const Type type = message.PreviewType;
  if (type == Type::Unknown) return;
  Preview& preview = _previews[type];
  if (preview.Pending++ > 0) return;
  preview.Start = float(type == Type::XP ? _currentXp : Shown(type));
  preview.Total = 0;
  if (type == Type::XP) _previewTargetXp = _inventory->PlayerExperience.TargetLevelXp;
}

void TopBarPreviewFacade::HandleConfirmation(const HUDInfoConfirmationMessage& message) {
  const Type type = message.PreviewType;
  if (!IsPreviewModeActive(type)) return;
  Preview& preview = _previews[type];
  --preview.Pending;
  preview.Total += float(message.Amount);
  const float value = preview.Start + preview.Total;
  if (type != Type::XP) {
    _shown[size_t(type)] = int32_t(value);
  } else if (_playerLevel >= MaxLevel()) {
    _levelExperience = 1;
  } else {
    _levelExperience = _previewTargetXp == 0 ? 0 : value / float(_previewTargetXp);
    if (preview.Pending == 0) _currentXp = int32_t(value);
  }
  MessageRouter::RaiseMessage(PreviewChangedMessage{{type}});
}

// ---- The counters

SharedGuard TopBarPreviewFacade::Hold(Currencies places, std::vector<DynamicItem> items) {
  std::erase_if(items, [](const DynamicItem& item) { return item.ItemId.empty(); });
  const Engine::Callback<void()> letGo = Engine::Bind<&TopBarPreviewFacade::ShowHeldPlaces>(this);
  const std::shared_ptr<Places> held(new Places{std::move(places), std::move(items)}, [letGo](Places* places) {
    delete places;
    letGo();
  });
  _heldPlaces.push_back(held);
  ShowHeldPlaces();
  return held;
}

std::shared_ptr<const TopBarPreviewFacade::Places> TopBarPreviewFacade::HeldPlaces() const {
  for (const auto& held : std::views::reverse(_heldPlaces)) {
    if (auto places = held.lock()) return places;
  }
  return nullptr;
}

void TopBarPreviewFacade::ShowHeldPlaces() {
  std::erase_if(_heldPlaces, [](const auto& held) { return held.expired(); });
  if (const auto places = HeldPlaces()) {
    OverrideTopBarCurrencies(places->Currencies, places->Items);
  } else {
    ResetTopBarCurrencies();
  }
}

void TopBarPreviewFacade::OverrideTopBarCurrencies(const Currencies& currencies,
                                                   const std::optional<std::vector<std::string>>& itemIds) {
  DynamicItems items;
  if (itemIds) {
    items.emplace();
    for (const std::string& id : *itemIds) items->push_back({id, {}});
  }
  OverrideTopBarCurrencies(currencies, items);
}

std::optional<ECurrencyType> TopBarPreviewFacade::TryGetCurrencyType(const std::string& itemId) const {
  for (const ShownValue& value : _values) {
    if (!itemId.empty() && value.Place && value.ItemId(*_inventory) == itemId) return value.Place;
  }
  return std::nullopt;
}

}  // namespace Quib
