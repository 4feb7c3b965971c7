#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/LiveOps/InterstitialOfferAssets.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Services/ServerAlarm.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class GIModel;
class RewardDrop;
struct InterstitialOfferData;

// The popup that sells one product: what is in it, the price, how long it is sold, and how often the player may buy it.
class InterstitialOfferViewModel : public ViewModel {
 public:
  PropertyBinding<InterstitialOfferVisualType> VisualType;  // which look the popup has
  PropertyBinding<std::string> Title, Description, BadgeDescription;
  PropertyBinding<bool> HasBadge;
  PropertyBinding<std::string> Icon, IconUrl, Background;  // a path, and two addresses
  PropertyBinding<std::shared_ptr<GIModel>> IconItem;      // in place of a picture
  PropertyBinding<bool> HasBackgroundColors;
  PropertyBinding<Engine::Color> TopColor, CenterColor, BottomColor;
  PropertyBinding<Engine::Ref<Engine::Sprite>> IconSprite, BackgroundSprite;  // of the newer looks
  PropertyBinding<Engine::Ref<Engine::Material>> IconMaterial, BackgroundMaterial;
  PropertyBinding<std::vector<std::shared_ptr<RewardDrop>>> Rewards;
  PropertyBinding<bool> HasLimitedTime, HasPurchaseLimit;
  PropertyBinding<std::string> RemainingTime;
  PropertyBinding<Engine::Color> TimerBackgroundColor;
  PropertyBinding<int64_t> PurchaseLimitCount;
  PropertyBinding<bool> IsFree, HasStriketroughCost;
  PropertyBinding<std::string> FinalCost, StriketroughCost;
  PropertyBinding<bool> HasCostItem;  // false: the price is in money
  PropertyBinding<std::shared_ptr<GIModel>> CostItem;

  InterstitialOfferViewModel();
  void SetData(const Engine::Any& data) override;  // an InterstitialOffer or an InAppMessageData
  void OnShow() override;
  void OnHide() override;
  void ResetData(const Engine::Any& data) override;  // another offer replaces this one
  void OnClick();
  void Hide();
  void HideRewardPopupBackground();

 private:
  void ShowOffer();
  void ShowBackground();
  void ShowTime();
  void ShowPrice();
  void ShowRewards();
  void ShowLimit();
  void Warn();
  void ApplyAssets(Engine::Ref<InterstitialOfferAssets> assets);
  void HandleBought(bool isBought);
  void Report(const char* interaction) const;

  Engine::Any _context;
  std::shared_ptr<const InterstitialOfferData> _offer;  // null if there is none
  int32_t _price = 0;                                   // the number of cost items
  BundleAssetContainer<InterstitialOfferAssets> _assets;
  ServerCountdown _clock{RemainingTime, Engine::Bind<&InterstitialOfferViewModel::Hide>(this)};
  ServerAlarm _warning{Engine::Bind<&InterstitialOfferViewModel::Warn>(this)};
  DESCRIBED(InterstitialOfferViewModel)
};

}  // namespace Quib
