/*
 * Checks the parser that turns an engine's delimited text message into a dictionary.
 */
#include "sdk/ads/EngineMessageHelper.h"

#include <gtest/gtest.h>

namespace Kestrix::Ads {
namespace {

using Values = std::unordered_map<std::string, std::string>;

TEST(EngineMessageHelperTest, MessagesAreParsedAsFarAsPossible) {
  // "&,&" separates pairs and "&:&" keys from values. Pieces without a key or separator are
  // dropped, third parts ignored, and the last duplicate wins.
  for (const auto& [message, values] :
       {std::pair<std::string, Values>{"", {}},
        {"currencyType&:&coins&,&amount&:&25", {{"currencyType", "coins"}, {"amount", "25"}}},
        {"coins&,&amount&:&", {{"amount", ""}}},
        {"&:&1&,&&,&a&:&1&:&2&,&", {{"a", "1"}}},
        {"a&:&1&,&a&:&2", {{"a", "2"}}}}) {
    EXPECT_EQ(EngineMessageHelper::MessageStringToDictionary(message), values) << message;
  }
}

}  // namespace
}  // namespace Kestrix::Ads
