#pragma once

#include <memory>

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "source/Game/Catalogue/Models/AssetMap.h"

namespace Quib {

namespace Client {
struct TBattlePassInfo;
struct TBattlePassOffer;
}  // namespace Client
class InterstitialOffer;
class StoreProduct;

// An offer for the premium battle pass. Texts are keys.
class BattlePassOffer : public Engine::Object {
 public:
  std::string TitleLocalizationKey, DescriptionLocalizationKey, ImageUrl;

  explicit BattlePassOffer(const Client::TBattlePassOffer& record) { CopyFrom(record); }
  void CopyFrom(const Client::TBattlePassOffer& record);
  std::shared_ptr<StoreProduct> GetStoreProduct() const;  // null: not on sale now
  std::shared_ptr<InterstitialOffer> GetInterstitialOffer() const;

 private:
  std::string _storeOfferEventId;  // empty: nothing is on sale
};

// How a season of the battle pass looks. Texts are keys.
class BattlePassInfo : public Engine::Object {
 public:
  std::shared_ptr<BattlePassOffer> FirstOffer, SecondOffer;
  Engine::Color RibbonColor;
  std::string SeasonTitleLocalizationKey, SeasonDescriptionLocalizationKey;
  AssetMap BannerAssetMap, PremiumIconAssetMap;

  explicit BattlePassInfo(const Client::TBattlePassInfo& record) { CopyFrom(record); }
  void CopyFrom(const Client::TBattlePassInfo& record);
};

}  // namespace Quib
