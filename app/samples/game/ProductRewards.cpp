#include "app/samples/game/ProductRewards.h"

#include "protocol/game_models.h"

namespace Quib::Samples {

using namespace Client;

std::map<std::string, TRewardInfo> ProductRewards(const TListModelsResponse& catalogue) {
  std::map<std::string, TRewardInfo> rewards;
  const auto add = [&rewards](const auto& products) {
    for (const auto& product : products) {
      TRewardInfo& info = rewards[product.Id];
      info.RewardId = product.Id;
      for (const auto& item : product.PurchasedItems) {
        TRewardItem& told = info.GuaranteedItems.emplace_back();
        told.GameItemId = item.ItemIdentifier;
        told.Min = told.Max = item.ItemAmount;
        TDiscloseOdds& odds = told.Odds.emplace_back();
        odds.Min = odds.Max = item.ItemAmount;
        odds.Chance = 100;
      }
    }
  };
  add(catalogue.TransactionProductListResponse->TransactionProductList);
  add(catalogue.ConversionProductListResponse->ConversionProductList);
  return rewards;
}

}  // namespace Quib::Samples
