#include "source/Features/LiveOps/Offers/InterstitialOfferViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Features/LiveOps/Offers/InterstitialOfferData.h"
#include "source/Features/Rewards/RewardHelper.h"
#include "source/Features/Store/Buy.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Dialogs/GemConfirmation.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = InterstitialOfferViewModel;
using Morvent::MessageRouter;

DESCRIBE(InterstitialOfferViewModel, ViewModel, VisualType, Title, Description, BadgeDescription, HasBadge, Icon,
         IconUrl, Background, HasBackgroundColors, TopColor, CenterColor, BottomColor, IconSprite, BackgroundSprite,
         IconMaterial, BackgroundMaterial, Rewards, HasLimitedTime, HasPurchaseLimit, RemainingTime,
         TimerBackgroundColor, PurchaseLimitCount, IsFree, HasStriketroughCost, FinalCost, StriketroughCost,
         HasCostItem, CostItem, IconItem, OnClick, Hide, HideRewardPopupBackground);

InterstitialOfferViewModel::InterstitialOfferViewModel() {
  _assets.OnAssetLoaded = Engine::Bind<&Self::ApplyAssets>(this);
}

void InterstitialOfferViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _context = data;
}

void InterstitialOfferViewModel::OnShow() {
  ViewModel::OnShow();
  ClearBindings();
  _offer = InterstitialOfferDataFactory::TryCreate(_context);
  if (!_offer) {  // an offer that can't be bought counts as seen, otherwise the popup would open again and again
    const auto* unsold = _context.As<InterstitialOffer>();
    if (unsold) The<LiveOpsEventFacade>()->ConfirmInterstitialAppearance(*unsold);
    Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&Self::Hide>(this));
    return;
  }
  ShowOffer();
  Report(UIInteraction::Impression);
  The<GameItemService>()->OnGameEnergyUpdated.Add(Engine::Bind<&Self::ShowRewards>(this));
}

void InterstitialOfferViewModel::OnHide() {
  The<GameItemService>()->OnGameEnergyUpdated.Remove(Engine::Bind<&Self::ShowRewards>(this));
  _clock.Clear();
  _warning.Clear();
  _assets.Unload();
  _context = {};
  if (const auto offer = std::exchange(_offer, nullptr)) {
    if (offer->Seen) offer->Seen();
    if (offer->IsSoldOut()) MessageRouter::RaiseMessage(UpdateMerchandisingSlotsMessage{offer->HomeIconId});
  }
  ViewModel::OnHide();
}
void InterstitialOfferViewModel::ResetData(const Engine::Any& data) {
  OnHide();
  SetData(data);
  OnShow();
}
void InterstitialOfferViewModel::Hide() { ClosePopup(*this); }

void InterstitialOfferViewModel::HideRewardPopupBackground() {
  MessageRouter::RaiseMessage(RewardScreenBackgroundClickMessage());
}

// ---- What the popup shows

void InterstitialOfferViewModel::ShowOffer() {
  VisualType = _offer->VisualType;
  Title = _offer->Title;
  Description = _offer->Description;
  HasBadge = _offer->HasBadge;
  BadgeDescription = _offer->BadgeDescription;
  Icon = _offer->IconPath;
  IconUrl = _offer->IconUrl;
  IconItem = _offer->IconItem;
  ShowBackground();
  ShowTime();
  ShowPrice();
  ShowRewards();
  ShowLimit();
}

void InterstitialOfferViewModel::ShowBackground() {
  Background = _offer->BackgroundUrl;
  HasBackgroundColors = _offer->BackgroundColors.has_value();
  TopColor = _offer->BackgroundColors.value_or(BgColorSet()).Top;
  CenterColor = _offer->BackgroundColors.value_or(BgColorSet()).Center;
  BottomColor = _offer->BackgroundColors.value_or(BgColorSet()).Bottom;
  if (!_offer->AssetsPath.empty()) _assets.Load(_offer->AssetsPath);
}
void InterstitialOfferViewModel::ApplyAssets(Engine::Ref<InterstitialOfferAssets> assets) {
  if (!assets) return;
  IconSprite = assets->IconSprite;
  IconMaterial = assets->IconMaterial;
  BackgroundSprite = assets->BackgroundSprite;
  BackgroundMaterial = assets->BackgroundSprite ? nullptr : assets->BackgroundMaterial;
}

// The countdown takes its warning colour a minute before WarningColorDuration begins.
void InterstitialOfferViewModel::ShowTime() {
  static constexpr int64_t minute = 60;
  HasLimitedTime = _offer->EndDate >= 0;
  if (!HasLimitedTime) return;
  _clock.Set(_offer->EndDate);
  if (_offer->WarningColorDuration < 1) return;
  const int64_t stretch = _offer->WarningColorDuration + minute;
  if (_clock.SecondsLeft() <= float(stretch)) return Warn();
  TimerBackgroundColor = _offer->TimerStandardColor;
  _warning.Set(_offer->EndDate - stretch * 1000);
}
void InterstitialOfferViewModel::Warn() { TimerBackgroundColor = _offer->TimerWarningColor; }

void InterstitialOfferViewModel::ShowPrice() {
  _price = 0;
  const auto stores = The<StoreFacade>();
  if (const auto* paid = dynamic_cast<const GITransactionProduct*>(_offer->Product.get())) {
    FinalCost = stores->GetCostLocalized(*paid);
    StriketroughCost = stores->GetStrikethroughCostLocalized(*paid);
    HasStriketroughCost = !StriketroughCost.Value().empty();
    return;
  }
  if (_offer->StoreProduct && _offer->Product->AllowAds()) {
    FinalCost = VideoButtonText();
    return;
  }
  const auto items = stores->GetPaymentItems(*_offer->Product, _offer->StoreProduct.get());
  IsFree = items.empty() || items[0].Amount < 1;
  if (IsFree) return;
  _price = items[0].Amount;
  FinalCost = StringUtils::ToUnitPresentationCommaOnly(_price);
  HasCostItem = true;
  CostItem = The<GameItemFacade>()->GetModelById(items[0].ItemId);
}

void InterstitialOfferViewModel::ShowRewards() {
  RewardHelper::Drops drops;
  RewardHelper::GetRewardDropsNonAlloc(*_offer->Product, drops);
  Rewards = drops;
}
void InterstitialOfferViewModel::ShowLimit() {
  const int64_t left = _offer->RemainingPurchases();
  HasPurchaseLimit = left >= 0;
  PurchaseLimitCount = std::max<int64_t>(left, 0);
}

// ---- The purchase

void InterstitialOfferViewModel::OnClick() {
  if (!_offer) return;
  Report(UIInteraction::Click);  // first, because this popup may close to show where the player gets what is missing
  const auto buy = [this] {
    const auto offer = _offer;  // keeps the offer alive during the call
    if (offer) offer->Buy(Engine::Bind<&Self::HandleBought>(this));
  };
  GemConfirmation::Show(_price, std::dynamic_pointer_cast<GIBaseItem>(CostItem.Value()), "gem_confirmation_store",
                        Engine::Bind(this, buy));
}
void InterstitialOfferViewModel::HandleBought(bool isBought) {
  if (!_offer) return;
  if (isBought && _offer->IsSoldOut()) return Hide();
  ShowLimit();
}

void InterstitialOfferViewModel::Report(const char* interaction) const {
  const bool isForMoney = _offer->Product->IsForMoney();
  const std::string button = isForMoney ? FinalCost.Value() : _price > 0 ? std::to_string(_price) : "free";
  AnalyticsManager::Instance().TrackInterstitialOffer({.InteractionType = interaction,
                                                       .UIState = UIManagerUtils::GetActiveStateOnLayer(0),
                                                       .EntityId = _offer->Id,
                                                       .EntityName = _offer->Name,
                                                       .ButtonId = button,
                                                       .ButtonName = button});
}

}  // namespace Quib
