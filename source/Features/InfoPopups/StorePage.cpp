// The page of a product, before the player buys it.

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Features/InfoPopups/InfoPage.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Store/Buy.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/ProductPicture.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreOffers.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Card = StoreFacade::Card;

// A promotion comes with no other rewards, and is guaranteed.
static std::shared_ptr<RewardInfoList> TableOf(const PromotionStoreProduct& offer) {
  const auto promotion =
      std::make_shared<RewardInfoPromotion>(RewardInfoPromotion{offer.PromotionLevel, false, 100, offer.Character});
  const auto item = std::make_shared<RewardInfoItem>("", "", false, nullptr, 0, promotion);
  auto table = std::make_shared<RewardInfoList>();
  table->Guaranteed = {item};
  table->GuaranteedOdds.Odds = {std::make_shared<RewardInfoChance>(RewardInfoChance{1, 1, promotion->Chance, item})};
  return table;
}

class StoreInfoPopupStrategy : public InfoPopupStrategy {
 public:
  explicit StoreInfoPopupStrategy(const std::shared_ptr<StoreProduct>& product)
      : StoreInfoPopupStrategy(The<StoreFacade>()->FromStoreProduct(product)) {}
  explicit StoreInfoPopupStrategy(Card card) : _card(std::move(card)) {
    if (_card && _card->PromotionProduct) _promotion = TableOf(*_card->PromotionProduct);
  }

  InfoPage CreatePage() override {
    if (!_card || (!_promotion && !_card->Product->BaseProduct())) return {.IsOver = true};  // no store has it now
    InfoPage page = _promotion ? CreatePromotionPage() : CreateProductPage();
    if (_card->RemainingPurchases > 0) {
      page.Limit =
          Localized("ui_info_button_purchase_limit_multipurchase") + " " + std::to_string(_card->RemainingPurchases);
    }
    return page;
  }
  void OnClose() override {
    if (_card) Track(NameOf(*_card), "store_item", false);
  }

 private:
  static std::string NameOf(const StoreProductViewData& card) {
    const auto& store = The<ShopFacade>()->CurrentStore();
    return (store ? AnalyticsManager::ToStoreAction(store->StoreIdentifier) : "") + " " + card.Product->Tag;
  }

  InfoPage CreatePromotionPage() {
    const auto& offer = _card->PromotionProduct;
    InfoPage page{.Title = Engine::ToUpper(_promotion->Guaranteed[0]->RewardInfoPromotion->GetTitle()),
                  .Promotion = offer};
    if (const auto& price = _card->DropCost) {  // without a price that level isn't on sale now
      page.Buttons = {PaidWith(The<GameItemFacade>()->GetGameItemById(price->ItemId), price->Amount)};
    }
    AddTime(page, The<CharacterPromotionFacade>()->GetRemainingTimeUntilRefresh());
    page.RewardTable = _promotion;
    return page;
  }

  InfoPage CreateProductPage() {
    const auto product = _card->Product->BaseProduct();
    InfoPage page{.Title = Engine::ToUpper(_card->Name), .Text = InfoPage::TextAbout(*product)};
    if (page.Text.empty()) page.Text = _card->Description;
    page.ImageUrl = _card->MainIconUrl;
    if (product->AssetsMap().contains(EAssetType::Icon)) page.ImagePath = _card->MainIconAssetPath;
    if (page.ImagePath.empty() && page.ImageUrl.empty()) page.ImageItem = FirstGoodOf(*_card);
    page.Buttons = {ButtonFor(*product)};
    if (page.Buttons[0].CostItem) page.MaxAtOnce = The<StoreFacade>()->GetMaxMultiPurchaseAmount(*_card);
    AddTime(page, _card->GetOfferRemainingTimeFunc ? _card->GetOfferRemainingTimeFunc() : 0);
    page.Rewards = EInfoRewards::Product;
    page.RewardId = product->Id();
    return page;
  }

  void AddTime(InfoPage& page, int32_t secondsLeft) {
    if (secondsLeft > 0) {
      page.TimeLabel = Localized("store_tag_limited_time");
      page.SecondsLeft = secondsLeft;
      _hadTime = true;
    } else {
      page.IsOver = _hadTime;  // an offer without an end has no time left either
    }
  }

  // ---- Buying it

  InfoButton ButtonFor(const GIBaseProduct& product) const {
    if (StoreOffers::IsSoldOut(*_card->Product)) return {.Text = Localized("store_card_sold_out"), .IsActive = false};
    if (_card->IsVideoRewardOffer) return {.Text = VideoButtonText(), .Press = BuyIt()};
    if (!product.IsForItems()) return {.Kind = EInfoButton::Pay, .MoneyPrice = _card->CostAmount, .Press = BuyIt()};
    if (The<StoreFacade>()->IsFree(product, _card->Product.get())) {
      return {.Text = Localized("storelink_free_buy_button"), .Press = BuyIt()};
    }
    const auto price = The<StoreFacade>()->GetPaymentItems(product, _card->Product.get());
    return PaidWith(The<GameItemFacade>()->GetGameItemById(price[0].ItemId), price[0].Amount);
  }
  InfoButton PaidWith(const std::shared_ptr<GIBaseItem>& item, int32_t amount) const {
    return {.Kind = EInfoButton::Pay,
            .CostItem = item,
            .Cost = amount,
            .CanPay = item && The<InventoryFacade>()->GetItemQuantity(item->Id()) >= amount,
            .Press = BuyIt()};
  }
  Engine::Callback<void(int32_t)> BuyIt() const {
    return [card = _card](int32_t amount) {
      Buy(card, amount, [card](bool hasBegun) { Track(NameOf(*card), "store_item", hasBegun); });
    };
  }

  Card _card;                                  // null: the product isn't available now
  std::shared_ptr<RewardInfoList> _promotion;  // null: the product is no promotion
  bool _hadTime = false;                       // the popup has shown a countdown
};
static const InfoPopupStrategy::Kind<StoreProduct, StoreInfoPopupStrategy> _products;
static const InfoPopupStrategy::Kind<StoreProductViewData, StoreInfoPopupStrategy> _cards;

}  // namespace Quib
