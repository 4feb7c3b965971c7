#include "source/Features/Store/Cards/StoreCardViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Features/Store/Buy.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreOffers.h"
#include "source/Features/Store/StoreStates.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StoreCardViewModel, InitializableViewModel, Title, GameItemName, UseLegacyLayout, Background,
         HasRoomForRewards, PictureBottom, ShowCharacterModel, ShowMainIcon, ShowLoadingWheel, MainIconSetup,
         MainIconUrl, ShowRewards, ShowMore, IsRewardLoaded, TopRewards, BottomRewards, DescriptionActive, Description,
         RewardActive, RewardIsMaterial, RewardIcon, RewardAmount, PromotionLevel, IsMaxPromotion, Character,
         CostActive, ShowCostAmount, IsTransaction, IsVideoRewardOffer, HasCostIcon, CostIsMaterial, CostIcon,
         CostAmount, OriginalPrice, CostAmountColor, HasOriginalPrice, ShowSpecialButton, BuyButtonInteractive,
         OwnedAmount, HasOwnedAmountText, ShowIgnoreLimitLabel, SoldOut, HasReachedPurchaseLimit, IsLimitedPurchase,
         RemainingPurchases, IsTimedPurchase, ShowBadge, ShowRibbon, IsHighlighted, AnimateHighlight, ShowInfoButton,
         RemainingTime, BadgeAssetPath, BadgeText, RibbonText, NotificationBadge, OnPurchaseClicked, OnInfoClicked,
         _canPurchaseTextColor, _cannotPurchaseTextColor, _figure);

using Ads = AdvertisementManager;
using Items = RewardInfoList::Items;

static bool IsMaterial(const std::shared_ptr<GIBaseItem>& item) {
  return std::dynamic_pointer_cast<GIMaterial>(item) != nullptr;
}

// ---- Lifecycle

void StoreCardViewModel::SetData(const Engine::Any& data) {
  const auto before = _data;
  ViewModelOf::SetData(data);
  if (before && before != _data) before->IsOnScreen = false;
}

void StoreCardViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return ClearBindings();
  _data->OnStoreProductViewDataUpdated.Add(Engine::Bind<&StoreCardViewModel::HandleUpdate>(this));
  The<StoreFacade>()->OnMainRewardsLoaded.Add(Engine::Bind<&StoreCardViewModel::HandleMainRewards>(this));
  Draw();
  if (!std::exchange(_data->IsOnScreen, true) && !IsOnlyUpdated()) Track();
}

// Screens other than the shop update a card by hiding it and showing it again with newer data.
bool StoreCardViewModel::IsOnlyUpdated() const {
  return _hiddenIn == Engine::Time::Frame() && _data->CompareWith(_hidden.get()) != EDataRefreshType::FadeOut;
}

void StoreCardViewModel::OnHide() {
  if (_data) {
    _data->OnStoreProductViewDataUpdated.Remove(Engine::Bind<&StoreCardViewModel::HandleUpdate>(this));
    if (std::exchange(_data->IsOnScreen, false)) {
      _hidden = _data;
      _hiddenIn = Engine::Time::Frame();
    }
  }
  The<StoreFacade>()->OnMainRewardsLoaded.Remove(Engine::Bind<&StoreCardViewModel::HandleMainRewards>(this));
  _rewards.Forget();
  _clock.Clear();
  _offerWall.Hide();
  HideFigure();
  ViewModelOf::OnHide();
}

// Reports to analytics that the card is shown, and to the ad networks if it offers a video or their offer wall.
void StoreCardViewModel::Track() {
  static int32_t _videoOffers = 0;  // since the start of the game
  if (_data->PromotionProduct) return;
  if (_data->ProductType == StoreProductType::OfferwallProduct) {
    ++OfferWallButton::ShownCards;
    OfferWallButton::ReportShownCards();
  }
  if (IsVideoRewardOffer) Ads::SetVideoAdsOpportunity(EAdPlacement::StoreOffer, ++_videoOffers);
  The<ShopFacade>()->TrackStoreProductDisplayEvent(StoreProductViewData::ProductTypeToString(_data->ProductType),
                                                   _data->ProductId, CostAmount, Title,
                                                   IsLimitedPurchase ? RemainingPurchases : 0);
}

// ---- Content

void StoreCardViewModel::Draw() {
  const bool isOfferWall = _data->ProductType == StoreProductType::OfferwallProduct;
  Title = _data->Name;
  GameItemName = _data->ItemName;
  UseLegacyLayout = _data->UseLegacyLayout;
  if (isOfferWall) _offerWall.Show();
  DrawPicture();
  DrawLimits();
  DrawPrice();
  DrawOffer();
  DrawReward();
  ShowInfoButton = !isOfferWall && !SoldOut;
  NotificationBadge = InGameNotificationUtils::FormatSingle(_data->NotificationValue);
  IsHighlighted = _data->IsHighlighted;
  AnimateHighlight = _data->IsHighlighted;
}

static std::string BackgroundOf(const StoreProductViewData& card) {
  if (!card.PromotionProduct) return card.BackgroundAssetPath;
  const int32_t level = card.PromotionProduct->PromotionLevel;
  return std::string("Assets/UI/Materials/Shop_bgs/shop_background_") + (level < 5   ? "orange_03"
                                                                         : level < 7 ? "flames_green_02"
                                                                                     : "flames_purple_02");
}

void StoreCardViewModel::DrawPicture() {
  const auto& promotion = _data->PromotionProduct;
  Background = BackgroundOf(*_data);
  Character = promotion ? promotion->Character : nullptr;
  PromotionLevel = promotion ? promotion->PromotionLevel : 0;
  IsMaxPromotion = PromotionLevel == 7;
  MainIconSetup = promotion ? nullptr : _data;
  MainIconUrl = _data->MainIconUrl;
  const bool hasFigure =
      _figure && !_data->UseLegacyLayout && _data->ShowCharacterModel && !_data->CharacterModelId.empty();
  if (hasFigure) return ShowFigure();
  HideFigure();
  ShowMainIcon = !promotion;
}

void StoreCardViewModel::ShowFigure() {
  if (std::exchange(_hasFigure, true)) return;
  ShowMainIcon = false;
  ShowLoadingWheel = true;
  // Activated now, because only an active figure reacts to the request; so no other card shows the character.
  _figure->SetActive(true);
  The<StoreFacade>()->RequestLoadCharacterRenderTexture(_data->ProductId, _data->CharacterModelId,
                                                        _data->IsSpecialCharacterAnimation,
                                                        _latestFigure.MakeCallback([this](bool isShown) {
                                                          ShowLoadingWheel = false;
                                                          ShowCharacterModel = isShown;
                                                          ShowMainIcon = !isShown;
                                                        }));
}

void StoreCardViewModel::HideFigure() {
  ShowCharacterModel = false;
  if (!std::exchange(_hasFigure, false)) return;
  _latestFigure.Forget();
  ShowLoadingWheel = false;
  The<StoreFacade>()->UnloadCharacterRenderTexture();
  _figure->SetActive(false);
}

static bool CostsSomething(const StoreProductViewData& card) {
  if (card.IsVideoRewardOffer) return !Ads::HasPendingAdDelivery(EAdPlacement::StoreOffer);
  const auto product = card.Product->BaseProduct();
  return product && product->IsForItems() && !The<StoreFacade>()->IsFree(*product, card.Product.get());
}

void StoreCardViewModel::DrawPrice() {
  const auto& drop = _data->DropCost;  // the price of a promotion
  const auto item = drop ? The<GameItemFacade>()->GetGameItemById(drop->ItemId) : _data->CostItem;
  IsTransaction = _data->ProductType == StoreProductType::TransactionProduct;
  IsVideoRewardOffer = _data->IsVideoRewardOffer;
  CostActive = drop || IsTransaction || CostsSomething(*_data);
  ShowCostAmount = !IsVideoRewardOffer;
  CostIsMaterial = IsMaterial(item);
  HasCostIcon = item && !IsTransaction && !IsVideoRewardOffer;
  CostIcon = HasCostIcon ? item : nullptr;
  CostAmount = drop                        ? StringUtils::ToUnitPresentationCommaOnly(drop->Amount)
               : !CostActive               ? ""
               : _data->CostAmount.empty() ? The<StoreFacade>()->GetDefaultBuyButtonText()
                                           : StoreProductViewData::WithCommas(_data->CostAmount);
  const bool canPay = drop ? The<InventoryFacade>()->GetItemQuantity(drop->ItemId) >= drop->Amount
                           : _data->CanPurchaseFunc && _data->CanPurchaseFunc();
  CostAmountColor = canPay ? _canPurchaseTextColor : _cannotPurchaseTextColor;
  HasOriginalPrice = !_data->OriginalPrice.empty();
  OriginalPrice = _data->OriginalPrice;
  ShowSpecialButton = _data->ShowSpecialButton;
  const bool isForSale = drop || !_data->PromotionProduct;  // promotions to some levels can't be bought
  BuyButtonInteractive = isForSale && !SoldOut && !HasReachedPurchaseLimit;
}

void StoreCardViewModel::DrawLimits() {
  SoldOut = _data->PromotionProduct && _data->RemainingPurchases == 0;
  HasReachedPurchaseLimit = StoreOffers::IsSoldOut(*_data->Product);
  IsLimitedPurchase = _data->IsLimitedPurchase;
  RemainingPurchases = _data->RemainingPurchases;
  OwnedAmount = OwnedText();
  HasOwnedAmountText = !OwnedAmount->empty();
  ShowIgnoreLimitLabel = _data->IgnoreQuantityCap;
}

std::string StoreCardViewModel::OwnedText() const {
  const auto& item = _data->RewardItem;
  if (!item || _data->AmountOwned < 0 || !TutorialStatus::IsOnRailsCompleted()) return "";
  const auto type = item->Type();
  if (type == GameItemType::Currency || type == GameItemType::Token) return "";
  const auto shorten = [](int32_t amount) { return StringUtils::ToUnitPresentation(std::to_string(amount)); };
  std::string amount = shorten(_data->AmountOwned);
  if (type == GameItemType::CharacterPiece) {
    if (_data->IsMaxQualityCharacter) return Localized("progress_info_max_rank");
    amount += "/" + shorten(_data->MaxPossibleAmountOwned);
  }
  return Localized("info_detailed_lookup_you_own_text", amount);
}

void StoreCardViewModel::DrawOffer() {
  IsTimedPurchase = _data->DisplayTimer && _data->GetOfferRemainingTimeFunc;
  if (IsTimedPurchase) {
    _clock.Set(The<GlobalTimeFacade>()->ServerTime() + int64_t{1000} * _data->GetOfferRemainingTimeFunc());
  } else {
    _clock.Clear();
    RemainingTime = "";
  }
  BadgeAssetPath = _data->BadgeAssetPath;
  ShowBadge = !_data->BadgeAssetPath.empty();
  BadgeText = _data->BadgeText;
  ShowRibbon = !_data->RibbonAssetPath.empty();
  RibbonText = _data->RibbonText;
}

// Screens other than the shop then look for the next offer. The shop has a timer of its own.
void StoreCardViewModel::HandleEnded() { The<ShopFacade>()->UpdateStoreContext(); }

// ---- What the player gets

void StoreCardViewModel::DrawReward() {
  const bool showsRewards = !_data->UseLegacyLayout && _data->RewardIconRule == ERewardIconRule::ShowRewards;
  DescriptionActive = !showsRewards && !_data->Description.empty();
  Description = DescriptionActive ? _data->Description : "";
  ShowRewards = showsRewards && DrawRewardTable();
  if (!ShowRewards) {
    ShowMore = false;
    TopRewards = Items();
    BottomRewards = Items();
  }
  IsRewardLoaded = true;
  HasRoomForRewards = showsRewards;
  PictureBottom = showsRewards ? 0.58f : 0.27f;
  if (showsRewards && !_data->RewardInfoList) RequestRewards();
  RewardActive = _data->UseLegacyLayout && !DescriptionActive && _data->RewardItem;
  RewardIsMaterial = RewardActive && IsMaterial(_data->RewardItem);
  RewardIcon = RewardActive ? _data->RewardItem : nullptr;
  RewardAmount = RewardActive ? StoreProductViewData::WithCommas(_data->RewardAmount) : "";
}

static bool IsSpecial(const std::shared_ptr<RewardInfoItem>& reward) {
  const auto& promotion = reward->RewardInfoPromotion;
  return (promotion && promotion->IsSpecial()) || (reward->Drop && reward->Drop->IsSpecial);
}

// Returns how many rewards are in the upper of two rows. The mark for further rewards replaces the last one.
static int64_t CountAbove(int64_t count, bool hasMore) {
  if (hasMore) return count < 3 ? 0 : count < 5 ? 2 : 3;
  return count < 4 ? 0 : count < 6 ? 2 : 3;
}

bool StoreCardViewModel::DrawRewardTable() {
  static constexpr int64_t maximum = 6;
  if (!_data->RewardInfoList) return false;
  const auto table = The<RewardInjection>()->GetUpdatedRewards(_data->RewardInfoList->RewardId, _data->RewardInfoList);
  Items sure = table->Guaranteed;
  if (sure.empty()) return false;
  std::ranges::stable_partition(sure, IsSpecial);
  const auto count = int64_t(sure.size());
  ShowMore = count > maximum || !table->Possible.empty() || !table->OneGuaranteed.empty() || !table->Jackpot.empty();
  const auto below = sure.begin() + CountAbove(count, ShowMore);
  TopRewards = Items(sure.begin(), below);
  BottomRewards = Items(below, sure.begin() + std::min(count, ShowMore ? maximum - 1 : maximum));
  return true;
}

void StoreCardViewModel::HandleMainRewards() {
  if (!IsRewardLoaded) RequestRewards();
}

void StoreCardViewModel::RequestRewards() {
  if (_data->IgnoreTryGetProductReward) return;
  IsRewardLoaded = false;
  if (!The<StoreFacade>()->HasLoadedMainRewards()) return;  // HandleMainRewards calls this again when they are loaded
  const auto handleTable = [this](const RewardsFacade::Table& table) {
    IsRewardLoaded = true;
    if (table) _data->UpdateRewardInfoList(table);
  };
  The<RewardsFacade>()->GetProductRewardInfo(_data->ProductId, _rewards.MakeCallback(handleTable),
                                             Engine::Bind(this, [this] { IsRewardLoaded = true; }));
}

// ---- Buttons

void StoreCardViewModel::OnPurchaseClicked() {
  if (!_data) return;
  if (_data->ProductType == StoreProductType::OfferwallProduct) return OfferWallButton::Press();
  const bool canBuySeveral = TutorialStatus::IsCompleted() && The<StoreFacade>()->GetMaxMultiPurchaseAmount(*_data) > 1;
  if (!canBuySeveral) return Buy(_data);
  Morvent::UIManager::Instance().ChangeState(StoreStates::MULTIPLE_PURCHASE_POPUP, _data);
}

void StoreCardViewModel::OnInfoClicked() {
  if (!ShowInfoButton) return;
  if (_data->StoreId != StoreFacade::StaticReatomizerStoreId) NotificationBadge = InGameNotificationUtils::Badge();
  The<ShopFacade>()->TrackShopEvent("shop_info_button_click");
  The<InfoButtonFacade>()->ShowInfoPopup(_data);
}

}  // namespace Quib
