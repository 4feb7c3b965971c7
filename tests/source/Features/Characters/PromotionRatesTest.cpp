#include <gtest/gtest.h>

#include "protocol/promotion_config.h"
#include "source/Features/Characters/CharacterPromotionRatesConfig.h"

namespace Quib {
namespace {

TEST(PromotionRatesTest, AProductsRatesReplaceAllDefaultRates) {
  Client::TCharacterPromotionConfig record;
  for (int32_t level : {1, 2, 4, 9}) record.DefaultDuplicationRate[level].ItemAmount = level * 10;
  auto& own = record.ContextualDuplicationPromotionRates.emplace_back();
  own.AffectedProducts = {"bundle"};
  own.DefaultDuplicationRate[1].ItemAmount = 77;
  const CharacterPromotionRatesConfig rates(record);

  const auto amount = [&](const char* product, int32_t level) {
    const auto rate = rates.GetDefaultRate(product, level);
    return rate ? rate->Amount : -1;
  };
  EXPECT_EQ(amount("", 4), 40);
  EXPECT_EQ(amount("bundle", 1), 77);
  EXPECT_EQ(amount("bundle", 4), -1);
  for (int32_t level : {0, 3, 8, 9}) EXPECT_EQ(amount("", level), -1) << level;
  EXPECT_FALSE(rates.GetRotationStoreRate(99));
}

}  // namespace
}  // namespace Quib
