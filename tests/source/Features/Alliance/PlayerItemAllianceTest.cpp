#include "source/Features/Alliance/PlayerItemAlliance.h"

#include "protocol/player_alliances.h"
#include "protocol/player_live_ops.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using namespace Client;

struct PlayerItemAllianceTest : OwnedItemsTest {
  static constexpr int32_t Leads = 0, Member = 2;
  static TAlliancePlayer Player(const std::string& id, int32_t role, int32_t level) {
    TAlliancePlayer player;
    player.Id = id;
    player.Name = id;
    player.Role = role;
    player.Level = level;
    return player;
  }
  static TAllianceEvent Event(const std::string& id, std::initializer_list<std::pair<const char*, int32_t>> scores) {
    TAllianceEvent event;
    event.LiveOpsEventIdentifier = id;
    for (auto [player, points] : scores) {
      TPlayerScore score;
      score.Id = player;
      score.Score = points;
      event.PlayersScore.push_back(score);
    }
    return event;
  }
  static std::string Shown(const PlayerItemAlliance& alliance) {
    std::string all;
    for (const auto& player : alliance.Players) {
      all += player->Id + std::to_string(player->ContributionsRank) + ":" +
             std::to_string(player->CurrentEventContribution) + " ";
    }
    return all;
  }
};

TEST_F(PlayerItemAllianceTest, MembersAreRankedByPointsInTheFirstEvent) {
  TPlayerAlliance record;
  record.Players = {Player("a", Member, 9), Player("B", Member, 5), Player("c", Leads, 7), Player("d", Member, 5),
                    Player("a", Member, 1)};  // doubled: the first counts
  record.AllianceEvents = {Event("crate", {{"a", 10}, {"c", 30}, {"a", 99}}), Event("other", {{"B", 1000}})};
  const PlayerItemAlliance alliance(record);
  EXPECT_EQ(Shown(alliance), "c0:30 B2:0 d3:0 a1:10 ");
  EXPECT_EQ(alliance.Leader, alliance.Players[0]);
  record.AllianceEvents = {};
  EXPECT_EQ(Shown(PlayerItemAlliance(record)), "c2:0 B1:0 d3:0 a0:0 ");
}

TEST_F(PlayerItemAllianceTest, UpdatesKeepTheObjectsOfMembers) {
  TPlayerAlliance record;
  record.Players = {Player("a", Leads, 9), Player("b", Member, 5), Player("c", Member, 7)};
  PlayerItemAlliance alliance(record);
  const auto c = alliance.GetAlliancePlayer("c");
  int32_t calls = 0;
  c->AlliancePlayerUpdated.Add([&](AlliancePlayer&) { ++calls; });
  c->CollectionPower = 800;

  record.Players = {Player("a", Member, 9), Player("c", Leads, 8), Player("d", Member, 1)};
  record.Name = "Bees";
  alliance.Copy(PlayerItemAlliance(record));
  EXPECT_EQ(Shown(alliance), "a0:0 c1:0 d2:0 ");
  EXPECT_EQ(alliance.ItemName(), "Bees");
  EXPECT_EQ(alliance.GetAlliancePlayer("b"), nullptr);
  EXPECT_EQ(alliance.GetAlliancePlayer("c"), c);
  EXPECT_EQ(alliance.Leader, c);
  EXPECT_EQ(c->Level, 8);
  EXPECT_EQ(c->CollectionPower, 800);
  EXPECT_EQ(calls, 0);
  c->SetIsOnline(false);
  EXPECT_EQ(calls, 1);
}

TEST_F(PlayerItemAllianceTest, TheStateOfACrateEventFollowsTheAlliance) {
  TCrate crate;
  crate.Id = "gold";
  AddModel<GICrate>(crate);
  TAllianceCrateLiveOpsEvent model;
  model.Id = "crate";
  model.RewardCrateReferences[100] = "gold";
  model.RewardCrateReferences[50] = "gold";
  AddModel<GIAllianceEvent>(model);

  using Received = TELiveOpsEventState;
  using Shown = ELiveOpsEventState;
  const auto stateOf = [](Received received, bool hasClaimed, bool claimsNow = false) {
    TPlayerAllianceCrateLiveOpsEvent record;
    record.LiveopsEventId = "crate";
    record.State = received;
    record.ClaimState = hasClaimed ? TEAllianceCrateClaimState::CLAIMED : TEAllianceCrateClaimState::UNCLAIMED;
    PlayerItemAllianceEvent event(record);
    if (claimsNow) event.ForceClaimedState();
    return event.GetCurrentState();
  };
  EXPECT_EQ(stateOf(Received::PREVIEW, false), Shown::End);  // the player has no alliance yet

  TPlayerAlliance record;
  record.Id = "mine";
  const auto alliance = std::make_shared<PlayerItemAlliance>(record);
  Inventory.CacheUpdate({alliance}, {}, false);
  EXPECT_EQ(stateOf(Received::PREVIEW, false), Shown::Preview);
  EXPECT_EQ(stateOf(Received::STARTED, false), Shown::End);
  alliance->Events = {std::make_shared<SharedItemAllianceEvent>(Event("crate", {{"a", 60}, {"b", 39}}))};
  EXPECT_EQ(stateOf(Received::STARTED, false), Shown::Started);
  EXPECT_EQ(stateOf(Received::CLAIM, false), Shown::Claim);
  alliance->Events[0]->TotalScore = 100;
  EXPECT_EQ(stateOf(Received::STARTED, false), Shown::Claim);
  EXPECT_EQ(stateOf(Received::STARTED, true), Shown::End);
  EXPECT_EQ(stateOf(Received::STARTED, false, true), Shown::End);
}

}  // namespace
}  // namespace Quib
