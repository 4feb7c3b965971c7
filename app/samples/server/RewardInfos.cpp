// What rewards and products may hold, for those who ask before they buy or open them.

#include "app/samples/server/Answer.h"
#include "app/samples/server/Catalogue.h"
#include "protocol/odds_disclosure.h"

namespace Quib::Samples {

using namespace Client;

struct RewardInfos : TListHashInfoResponse {
  RewardInfos() : TListHashInfoResponse(Authored<TListHashInfoResponse>("reward_infos")) {}
};

// ---- By hash

static void List(const TListHashInfoRequest& asked, TListHashInfoResponse& told, Visit& visit) {
  const auto& known = visit.World.Of<RewardInfos>().HashInfoMap;
  for (const std::string& hash : asked.HashIdentifiers) {
    if (const auto info = known.find(hash); info != known.end()) told.HashInfoMap[hash] = info->second;
  }
}
static const Answer _list("/infobutton/listHashInfo", &List);
static const Answer _listWheels("/infobutton/listGachaHashInfo", &List);

static void Tell(const TGetHashInfoRequest& asked, TGetRewardInfoResponse& told, Visit& visit) {
  const auto& known = visit.World.Of<RewardInfos>().HashInfoMap;
  const auto info = known.find(asked.HashIdentifier);
  if (info == known.end()) Visit::Refuse(TECustomErrorType::ERROR_RECIPE_ITEM_NOT_FOUND, asked.HashIdentifier);
  told.Info = info->second;
}
static const Answer _tell("/infobutton/getHashInfo", &Tell);
static const Answer _tellWheel("/infobutton/getGachaHashInfo", &Tell);

// ---- By product: what is bought is sure

static TRewardInfo InfoOf(Visit& visit, const std::string& productId) {
  TRewardInfo info;
  info.RewardId = productId;
  const TListModelsResponse& models = visit.World.Of<Catalogue>().Models;
  const auto look = [&](const auto& products) {
    for (const auto& product : products) {
      if (product.Id != productId) continue;
      for (const auto& item : product.PurchasedItems) {
        TRewardItem& told = info.GuaranteedItems.emplace_back();
        told.GameItemId = item.ItemIdentifier;
        told.Min = told.Max = item.ItemAmount;
      }
    }
  };
  look(models.TransactionProductListResponse->TransactionProductList);
  look(models.ConversionProductListResponse->ConversionProductList);
  return info;
}
static void TellProduct(const TGetProductRewardInfoRequest& asked, TGetProductRewardInfoResponse& told, Visit& visit) {
  told.Info = InfoOf(visit, asked.ProductIdentifier);
}
static const Answer _tellProduct("/infobutton/getProductRewardInfo", &TellProduct);

static void ListProducts(const TListProductRewardInfoRequest& asked, TListRewardInfoResponse& told, Visit& visit) {
  for (const std::string& id : asked.ProductIdentifiers) told.ProductRewardInfos[id] = InfoOf(visit, id);
}
static const Answer _listProducts("/infobutton/listProductRewardInfo", &ListProducts);

}  // namespace Quib::Samples
