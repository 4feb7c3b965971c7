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
        TRewardItem& rewardItem = info.GuaranteedItems.emplace_back();
        rewardItem.GameItemId = item.ItemIdentifier;
        rewardItem.Min = rewardItem.Max = item.ItemAmount;
        TDiscloseOdds& odds = rewardItem.Odds.emplace_back();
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
