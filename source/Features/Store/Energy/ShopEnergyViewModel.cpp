#include "source/Features/Store/Energy/ShopEnergyViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIPeriodicReward.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/BattleEnergiesManager.h"

namespace Quib {

DESCRIBE(ShopEnergyViewModel, InitializableViewModel, Title, EnergyIcon, HasRefill, RefillText, RemainingTime, HasOffer,
         Amount, Cost, BuyEnergyText, BuyButtonText, BuyButtonCostColor, ShowGemCostIcon, MaterialCostIcon,
         BuyEnergyInteractive, BuyEnergyTokens, ClosePopup, _affordableColor, _unaffordableColor);

void ShopEnergyViewModel::Initialize() {
  ListenWhileShown<&ShopEnergyViewModel::HandleItems, &ShopEnergyViewModel::HandleReward>(this);
}

void ShopEnergyViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return ClosePopup();  // opened by a link, which names no energy
  EnergyIcon = The<GameItemFacade>()->GetModelById(_data->CostItemId);
  ChooseOffer();
  ShowRefill();
  BuyEnergyInteractive = true;
  ListenToEnergy(true);
  // The player may have bought some on another device, which raises the price.
  The<InventoryService>()->UpdatePaymentCounters(Engine::Bind(this, [this] {
    if (IsShown() && _data) ChooseOffer();
  }));
}
void ShopEnergyViewModel::OnHide() {
  if (_data) ListenToEnergy(false);
  _clock.Clear();
  _newPrice.Clear();
  ViewModelOf::OnHide();
}

void ShopEnergyViewModel::ResetData(const Engine::Any& data) {
  const auto* energy = data.As<ShopEnergyData>();
  if (!energy || (_data && *energy == *_data)) return;
  OnHide();
  SetData(data);
  OnShow();
}

void ShopEnergyViewModel::ListenToEnergy(bool listens) {
  if (_data->EnergyType != EEnergyPopupType::CustomEnergy) return;
  const auto energies = The<GameEnergyService>();
  const auto changed = Engine::Bind<&ShopEnergyViewModel::HandleEnergy>(this);
  listens ? energies->AddListenerToEnergyUpdate(_data->CostItemId, changed)
          : energies->RemoveListenerToEnergyUpdate(_data->CostItemId, changed);
}
void ShopEnergyViewModel::HandleEnergy() {
  ShowOffer();
  ShowRefill();
}

void ShopEnergyViewModel::ClosePopup() { Quib::ClosePopup(*this); }

void ShopEnergyViewModel::BuyEnergyTokens() {
  if (!_product) return;
  if (ShowGemCostIcon && The<InventoryFacade>()->Currency.Gem < Cost) {
    return The<StoreLinkFacade>()->LinkToStore(EStoreElement::Gem, 0);
  }
  // The player can't pay, or another purchase is under way.
  if (!The<StoreFacade>()->PurchaseGIConversionProduct(_product)) return;
  BuyEnergyInteractive = false;
  ClosePopup();
}

// ---- The offer

void ShopEnergyViewModel::ChooseOffer() {
  ChooseProduct();
  ShowOffer();
  WaitForPrice();
}

std::optional<GIQuantifiedGameItemReference> ShopEnergyViewModel::PriceOf(const GIConversionProduct& product) const {
  const auto items = The<StoreFacade>()->GetPaymentItems(product, nullptr);
  return items.empty() ? std::nullopt : std::optional(items[0]);
}
bool ShopEnergyViewModel::IsPaidWithMaterial(const GIQuantifiedGameItemReference& price) const {
  const auto item = The<InventoryFacade>()->GetItem(price.ItemId);
  return item && item->Type == EPlayerItemType::Material && item->Quantity >= price.Amount;
}

// Prefers a product that the player can pay with an item to one that costs gems.
void ShopEnergyViewModel::ChooseProduct() {
  _isPaidWithMaterial = false;
  _product = _data->ConversionProduct;
  if (_product) return;
  for (const auto& item : The<GameItemFacade>()->GetGameItemsByType(GameItemType::ConversionProduct)) {
    const auto product = std::dynamic_pointer_cast<GIConversionProduct>(item);
    if (!product || product->PurchasedItems().empty()) continue;
    const auto price = PriceOf(*product);
    if (!price || product->PurchasedItems()[0].ItemId != _data->CostItemId) continue;
    _isPaidWithMaterial = IsPaidWithMaterial(*price);
    if (_isPaidWithMaterial || price->ItemId == The<InventoryFacade>()->Currency.GemId) _product = product;
    if (_isPaidWithMaterial) return;
  }
}

void ShopEnergyViewModel::ShowOffer() {
  const auto inventory = The<InventoryFacade>();
  const bool hasTooLittle = inventory->GetItemQuantity(_data->CostItemId) < _data->CostQuantity;
  Title = Localized(hasTooLittle ? "shop_energy_title_not_enough_energy" : "shop_energy_title_regular");
  const auto price = _product ? PriceOf(*_product) : std::nullopt;
  HasOffer = price.has_value();
  if (!price) return;
  const auto& bought = _product->PurchasedItems();
  Cost = price->Amount;
  Amount = bought.empty() ? 0 : bought[0].Amount;
  BuyButtonCostColor = inventory->GetItemQuantity(price->ItemId) < Cost ? _unaffordableColor : _affordableColor;
  BuyEnergyText = Localized(_isPaidWithMaterial ? "shop_energy_use_refill" : "shop_energy_buy_energy", Amount.Value());
  BuyButtonText = Localized(_isPaidWithMaterial ? "ui_bt_use_refill" : "ui_bt_buy_now");
  ShowGemCostIcon = price->ItemId == inventory->Currency.GemId;
  MaterialCostIcon = ShowGemCostIcon ? nullptr : The<GameItemFacade>()->GetModelById(price->ItemId);
}

// The price rises with each purchase until the counter's time is over. The popup has to show the new price then.
void ShopEnergyViewModel::WaitForPrice() {
  if (!_product) return;
  const auto counter =
      std::dynamic_pointer_cast<PlayerItemPaymentCounter>(The<InventoryFacade>()->GetItem(_product->Id()));
  if (counter && counter->CounterNextReset > 0) _newPrice.Set(counter->CounterNextReset + 1);
}

// ---- Free energy

ShopEnergyViewModel::Stock ShopEnergyViewModel::EnergyStock() const {
  const auto inventory = The<InventoryFacade>();
  if (_data->EnergyType == EEnergyPopupType::CampaignEnergy) {
    return {inventory->Token.CampaignEnergy, inventory->PlayerExperience.CampaignEnergyTotal};
  }
  const auto energies = The<GameEnergyService>();
  return {energies->GetEnergyAmount(_data->CostItemId), energies->GetEnergyCap(_data->CostItemId)};
}

std::optional<ShopEnergyViewModel::Refill> ShopEnergyViewModel::FindRefill() const {
  if (_data->EnergyType == EEnergyPopupType::CustomEnergy) {
    const auto energies = The<GameEnergyService>();
    const auto period = int64_t(energies->GetEnergyRewardInterval(_data->CostItemId));
    if (period <= 0) return std::nullopt;
    return Refill{period, energies->GetLastEnergyUpdateTime(_data->CostItemId)};
  }
  const auto periodic = BattleEnergiesManager::GetPeriodicByRewardId(_data->CostItemId);
  const auto reward = periodic ? periodic->GetGameItem<GIPeriodicReward>() : nullptr;
  return reward ? std::optional(Refill{reward->RewardPeriod(), periodic->LastUpdate}) : std::nullopt;
}

void ShopEnergyViewModel::ShowRefill() {
  const auto refill = FindRefill();
  const Stock stock = EnergyStock();
  const double minutes = refill ? double(refill->Period) / 60'000 : 0;
  HasRefill = refill.has_value();
  RefillText = refill ? Localized("shop_energy_refill", minutes) : "";
  if (!refill || stock.Amount >= stock.Cap) return ShowFull();
  _clock.Set(refill->Last + refill->Period);
}
void ShopEnergyViewModel::ShowFull() {
  _clock.Clear();
  RemainingTime = "-";
}

}  // namespace Quib
