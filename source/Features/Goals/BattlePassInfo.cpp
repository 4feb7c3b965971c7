#include "source/Features/Goals/BattlePassInfo.h"

#include "engine/core/Text.h"
#include "protocol/battle_pass.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- Offers

void BattlePassOffer::CopyFrom(const Client::TBattlePassOffer& record) {
  TitleLocalizationKey = record.TitleLocalizationKey;
  DescriptionLocalizationKey = record.DescriptionLocalizationKey;
  ImageUrl = record.ImageUrl;
  _storeOfferEventId = record.StoreOffersLiveOpsEventId;
}

std::shared_ptr<StoreProduct> BattlePassOffer::GetStoreProduct() const {
  if (_storeOfferEventId.empty()) return nullptr;
  return The<StoreFacade>()->GetStoreProductById(_storeOfferEventId);
}

std::shared_ptr<InterstitialOffer> BattlePassOffer::GetInterstitialOffer() const {
  const auto catalogue = The<GameItemFacade>();
  const auto event = catalogue->GetGameItemById<GIStoreOfferEvent>(_storeOfferEventId);
  return event ? event->GetMerchandising<InterstitialOffer>() : nullptr;
}

// ---- The season

// Updates an existing offer in place, so that screens that show it see the change.
static void Refresh(std::shared_ptr<BattlePassOffer>& offer, const Client::Nested<Client::TBattlePassOffer>& record) {
  if (!record.IsSet()) {
    offer = nullptr;
  } else if (offer) {
    offer->CopyFrom(record);
  } else {
    offer = std::make_shared<BattlePassOffer>(record);
  }
}

void BattlePassInfo::CopyFrom(const Client::TBattlePassInfo& record) {
  SeasonTitleLocalizationKey = record.SeasonTitleLocalizationKey;
  SeasonDescriptionLocalizationKey = record.SeasonDescriptionLocalizationKey;
  BannerAssetMap = AssetMap(record.Banner);
  PremiumIconAssetMap = AssetMap(record.PremiumIcon);
  Refresh(FirstOffer, record.FirstOffer);
  Refresh(SecondOffer, record.SecondOffer);
  RibbonColor = Engine::ParseColor(record.RibbonColor).value_or(Engine::Color{0, 0, 0, 0});
}

}  // namespace Quib
