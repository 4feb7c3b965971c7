// Parsing the server's records of tournaments.
#include <gtest/gtest.h>

#include "protocol/arena_leaderboards.h"
#include "protocol/arena_states.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentThriftParser.h"
#include "source/Features/Arena/SubscriptionRequirements.h"

namespace Quib {
namespace {

using namespace Client;
using Parser = ArenaTournamentThriftParser;

TEST(ArenaParserTest, ATournamentWithConditionsRequiresEnoughCharacters) {
  struct Case {
    std::vector<int32_t> ByRules;
    int32_t Count;
  };
  // The required number is the sum over the rules, but at least 8: 3 + 4 = 7 gives 8, while 5 + 6
  // gives 11. An empty list of rules still gives 8.
  for (const Case& c : {Case{{}, 8}, {{3, 4}, 8}, {{5, 6}, 11}}) {
    ArenaEvaluateResult result;
    result.EventId = "t";
    result.ArenaEvent->SubscriptionRequirements = std::vector<TSubscriptionRequirement>();
    for (int32_t quantity : c.ByRules) {
      auto& requirement = result.ArenaEvent->SubscriptionRequirements.emplace_back();
      requirement.CharacterSubscriptionRequirement->MinQuantity = quantity;
    }
    const auto tournament = Parser::Parse(result);
    // The count requirement is added behind those from the rules, hence one more, found at the
    // back.
    ASSERT_EQ(tournament->Requirements.size(), c.ByRules.size() + 1);
    const auto* last =
        dynamic_cast<const CharacterCountSubscriptionRequirement*>(tournament->Requirements.back().get());
    ASSERT_TRUE(last);
    EXPECT_EQ(last->MinQuantity, c.Count);
  }
  // Without a list, as opposed to an empty one, not even the count requirement is added.
  EXPECT_TRUE(Parser::Parse(ArenaEvaluateResult())->Requirements.empty());
}

TEST(ArenaParserTest, PricesKeepTheServersOrder) {
  ArenaEvaluateResult result;
  // Key 2 is entered before key 1. A map sorted by key would put "ticket" first and lose the
  // server's order.
  result.ArenaEvent->SubscriptionCost[2].ItemId = "gems";
  result.ArenaEvent->SubscriptionCost[1].ItemId = "ticket";
  EXPECT_EQ(Parser::Parse(result)->Costs.begin()->second.ItemId, "gems");
}

TEST(ArenaParserTest, APoolInAnUnknownStateIsIgnored) {
  TArenaEventStatus status;
  status.PoolId = "pool";
  // A state outside 0 to 2 gives a null pool instead of an exception, so callers must check the
  // result.
  for (auto [state, isKnown] : {std::pair(0, true), {2, true}, {3, false}, {-1, false}}) {
    status.EventState = TEArenaEventState(state);
    EXPECT_EQ(Parser::Parse(status) != nullptr, isKnown) << state;
  }
}

}  // namespace
}  // namespace Quib
