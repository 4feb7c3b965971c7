#pragma once

#include <optional>

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Store/ShopEnergyData.h"
#include "source/Game/Services/ServerAlarm.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class GIModel;
struct GIQuantifiedGameItemReference;
struct InventoryItemsMessage;
struct PeriodicRewardMessage;

// Sells an energy for gems or for an item that refills it, and says when the next free energy comes.
class ShopEnergyViewModel : public ViewModelOf<ShopEnergyData> {
 public:
  PropertyBinding<std::string> Title;
  PropertyBinding<std::shared_ptr<GIModel>> EnergyIcon;  // the energy
  PropertyBinding<bool> HasRefill;                       // the energy also comes by itself
  PropertyBinding<std::string> RefillText;               // "One more every 5 minutes"
  PropertyBinding<std::string> RemainingTime;            // "-": the player has the maximum that refills by itself

  // ---- The offer
  PropertyBinding<bool> HasOffer;
  PropertyBinding<int32_t> Amount, Cost;
  PropertyBinding<std::string> BuyEnergyText, BuyButtonText;
  PropertyBinding<Engine::Color> BuyButtonCostColor;
  PropertyBinding<bool> ShowGemCostIcon;                       // false: it is paid with an item that refills the energy
  PropertyBinding<std::shared_ptr<GIModel>> MaterialCostIcon;  // that item
  PropertyBinding<bool> BuyEnergyInteractive;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void ResetData(const Engine::Any& data) override;  // another energy replaces this one
  void BuyEnergyTokens();
  void ClosePopup();

 private:
  using Product = std::shared_ptr<GIConversionProduct>;
  struct Stock {
    int32_t Amount = 0, Cap = 0;
  };
  struct Refill {
    int64_t Period = 0, Last = 0;  // milliseconds; Last is server time
  };

  void HandleItems(const InventoryItemsMessage&) {
    if (_data) HandleEnergy();
  }
  void HandleReward(const PeriodicRewardMessage&) {
    if (_data) ShowRefill();
  }
  void HandleEnergy();
  void ListenToEnergy(bool listens);

  void ChooseOffer();
  void ChooseProduct();
  // Returns nothing if the product has no price.
  std::optional<GIQuantifiedGameItemReference> PriceOf(const GIConversionProduct& product) const;
  // True only if the player has enough of it.
  bool IsPaidWithMaterial(const GIQuantifiedGameItemReference& price) const;
  void ShowOffer();
  void WaitForPrice();

  Stock EnergyStock() const;
  std::optional<Refill> FindRefill() const;  // empty if the energy doesn't refill by itself
  void ShowRefill();
  void ShowFull();

  Engine::Color _affordableColor{1, 1, 1, 1}, _unaffordableColor{1, 0, 0, 1};
  Product _product;  // null: there is nothing to buy
  bool _isPaidWithMaterial = false;
  ServerCountdown _clock{RemainingTime, Engine::Bind<&ShopEnergyViewModel::ShowFull>(this)};
  ServerAlarm _newPrice{Engine::Bind<&ShopEnergyViewModel::ShowOffer>(this)};
  DESCRIBED(ShopEnergyViewModel)
};

}  // namespace Quib
