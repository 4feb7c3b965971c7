// How the game interprets the server's data about a mission: places, tiers, and the possible rewards of the characters.
#include "source/Features/Missions/IdleMission.h"

#include "protocol/item_drops.h"
#include "protocol/mission_requests.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Missions/MissionsService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

using namespace Client;

// A null group leaves ItemGroupId unset, which isn't the same as an empty text. Drops without a
// group are counted under the item's own id, as with "gold" in the configuration below.
TMissionRewardItem Reward(const std::string& item, const char* group, int32_t min, int32_t max) {
  TMissionRewardItem reward;
  reward.ItemId = item;
  if (group) reward.ItemGroupId = group;
  reward.Min = min;
  reward.Max = max;
  return reward;
}

// Reported is the server's answer in raw form, and Make builds the mission from it. A test changes
// Reported before Make to shape a new mission, or afterwards and passes it to Update to play a
// later response. SetUp has to start the game first, because the mission needs its services.
struct IdleMissionTest : ClockedGame {
  TMissionsEvaluateResponse Reported;
  std::shared_ptr<IdleMission> Mission;

  ~IdleMissionTest() override { Mission = nullptr; }
  // Two characters in an event that restarts once. Only gold and wood are known of the second tier.
  void SetUp() override {
    ASSERT_TRUE(Begin(Midnight));
    // The event began an hour before the game starts, so 47 of its 48 hours are left.
    TIdleMissionConfig& config = *Reported.Config;
    config.EventStartTimestamp = Midnight - Hour;
    config.EventDuration = 2 * Day;
    config.EventResetTime = Day;
    // Pairs of a place and the level that opens it: the third place needs level 99.
    config.IdleSlotsUnlockCurve = {{1, 1}, {2, 1}, {3, 99}};
    config.TierLevelCurve = {{1, 0}, {2, 1000}, {3, 5000}};
    // The same multiplier for these rarities keeps the expected amounts independent of how rare
    // the two characters are.
    config.CharacterRarityMultipliers = {{TEItemRarityQualifier::COMMON, 3},
                                         {TEItemRarityQualifier::UNCOMMON, 3},
                                         {TEItemRarityQualifier::RARE, 3},
                                         {TEItemRarityQualifier::EPIC, 3}};
    config.RewardsItemGroups["pieces"].ItemReferenceListBehaviorType = TEItemReferenceListBehaviorType::CHARACTER_PIECE;
    config.EventMinimumDropsPerReward[1] = {{"pieces", 8}, {"gold", 10}};
    auto& first = config.PossibleRewards[1];
    first[1].PossibleRewards = {Reward("gold", nullptr, 2, 4), Reward("piece_chief", "pieces", 10, 20),
                                Reward("nobody knows this", nullptr, 1, 1)};
    first[2].PossibleRewards = {Reward("piece_judge", "pieces", 10, 20), Reward("gold", nullptr, 1, 3)};
    config.PossibleRewards[2][1].PossibleRewards = {Reward("wood", "materials", 1, 2), Reward("gold", nullptr, 5, 6)};
    TIdleMissionPlayerState& player = *Reported.PlayerIdleState;
    player.HighestCollectionPower = 500;
    player.Seed = 7;
    Place(1, "chief");
    Place(2, "judge");
    Place(3, "sage");  // this place isn't open yet
  }
  // The drops are counted by group where there is one, so the pieces of both characters share the
  // key "pieces". The number may lie beyond the open places, and the mission then has to leave the
  // character out.
  void Place(int32_t number, const std::string& character) {
    TIdleMissionPlayerSlot& slot = Reported.PlayerIdleState->EventSlotRewards[number];
    slot.AssignedToon = character;
    slot.EventActualDropsPerReward = {{"pieces", 9}, {"gold", 15}, {"wood", 3}};
  }
  void Make() { Mission = std::make_shared<IdleMission>(Reported, *Service<MissionsService>()); }

  std::string Rewards(int32_t tier) const {
    // The list starts with one blank entry on purpose: the mission must replace the contents, or
    // the text would begin with an empty reward.
    PossibleReward::List rewards{{}};
    Mission->GetPossibleRewardsForTierNonAlloc(tier, rewards);
    std::string text;
    for (const PossibleReward& reward : rewards) {
      text += Engine::Format("{0}{1} {2}-{3}, ", reward.IsPreview ? "new " : "", reward.ItemId, reward.Min, reward.Max);
    }
    return text;
  }
};

TEST_F(IdleMissionTest, AMissionKnowsItsCharactersAndPossibleRewards) {
  Make();
  EXPECT_EQ(Mission->AssignedToonsIds(), (std::map<int32_t, std::string>{{1, "chief"}, {2, "judge"}}));
  EXPECT_EQ(Mission->GetSelectedCharactersCount(), 2u);
  // Indexes start at 0 although places start at 1, so index 1 is the judge. The sage in the closed
  // third place isn't found at index 2, and -1u is the largest index there is.
  EXPECT_TRUE(Mission->GetCharacterAtIndex(1) && !Mission->GetCharacterAtIndex(2) &&
              !Mission->GetCharacterAtIndex(-1u));
  EXPECT_TRUE(Mission->HasUpdatedSeed);
  // Both places are added up and the result is doubled: gold 2-4 and 1-3 make 3-7 and then 6-14,
  // pieces go from 10-20 to 20-40. The unknown item is left out.
  EXPECT_EQ(Rewards(1), "piece_chief 20-40, piece_judge 20-40, gold 6-14, ");
  // Wood is marked as new because the player, with a power of 500, is in the first tier, which
  // doesn't offer it.
  EXPECT_EQ(Rewards(2), "gold 10-12, new wood 2-4, ");
  EXPECT_EQ(Rewards(9), "");
  EXPECT_EQ(Mission->TierConfig.PossibleRewardsRangeByTier.at(1).at("pieces"), (TierConfig::Range{3, 6}));
}

TEST_F(IdleMissionTest, ListenersToTheSeedFindUpToDateData) {
  Make();
  std::string received;
  // The values are read inside the signal. A mission that raised it before storing the time and
  // the count, or before clearing its mark, would leave older values in the text.
  Mission->OnSeedUpdated.Add([&] {
    received += Engine::Format("{0} {1} {2}; ", Mission->LastInteractionTimestamp(), Mission->QuickClaimCount(),
                               Mission->IsDirty());
  });
  Mission->MarkAsDirty();
  Reported.PlayerIdleState->LastInteractionTimestamp = 5;
  Reported.PlayerIdleState->QuickClaimCount = 2;
  // The signal comes even though the seed itself is still 7.
  Mission->Update(Reported);
  EXPECT_EQ(received, "5 2 False; ");
  Reported.PlayerIdleState->EventSlotRewards = {};
  Mission->Update(Reported);
  EXPECT_EQ(received, "5 2 False; ");  // without characters no rewards are drawn
  EXPECT_FALSE(Mission->HasCharacterSelected());
}

TEST_F(IdleMissionTest, TheVaultIsUpdatedEveryThreeMinutes) {
  Make();
  int32_t count = 0;
  Mission->OnVaultRefresh.Add([&] { ++count; });
  // The refresh must fall between 182 and 184 seconds of play, just after the three minutes.
  Play(182);
  EXPECT_EQ(count, 0);
  Play(2);
  EXPECT_EQ(count, 1);
  EXPECT_NEAR(double(Mission->GetEventRemainingTime()), double(Midnight - Hour + 2 * Day - Server.Time()), Second);
}

TEST_F(IdleMissionTest, ANewLevelOpensAPlaceOnce) {
  Make();
  EXPECT_FALSE(Mission->HasNewSlots());
  Locator().Resolve<InventoryFacade>()->PlayerExperience.Level = 99;
  // The question also changes the mission: it moves the old number of places to PreviousSlots and
  // takes over the new one. Asked again at the same level, it answers no.
  EXPECT_TRUE(Mission->HasNewSlots());
  EXPECT_EQ(Mission->PreviousSlots, 2);
  EXPECT_EQ(Mission->AvailableSlots, 3);
  EXPECT_FALSE(Mission->HasNewSlots());
}

TEST_F(IdleMissionTest, AMissionSurvivesAnIncompleteConfiguration) {
  *Reported.Config = {};
  Reported.Config->IdleSlotsUnlockCurve = {{50, 1}};
  Place(7, "chief");
  Make();
  // The curve speaks of place 50, but the mission stays at six. Places 1 to 3 are therefore open,
  // the sage's included, and the character in place 7 is dropped.
  EXPECT_EQ(Mission->AvailableSlots, 6);
  EXPECT_EQ(Mission->AssignedToonsIds().size(), 3u);
  EXPECT_EQ(Rewards(1), "");
}

TEST_F(IdleMissionTest, TiersBeginAboveTheirThreshold) {
  Make();
  TierConfig& tiers = Mission->TierConfig;
  // A power equal to the threshold still belongs to the tier below: 1000 gives tier 1, and 1001
  // gives tier 2.
  const std::map<int64_t, int32_t> expected{{0, 1}, {1000, 1}, {1001, 2}, {5000, 2}, {5001, 3}};
  for (const auto& [power, tier] : expected) EXPECT_EQ(tiers.GetTier(power), tier) << power;
  EXPECT_EQ(tiers.GetTierProgress(2), (TierConfig::Progress{1000, 5000, 500}));
  // The last tier has no upper threshold, which is reported as -1.
  EXPECT_EQ(tiers.GetTierProgress(3), (TierConfig::Progress{5000, -1, 500}));
  int32_t next = 0;
  EXPECT_TRUE(tiers.TryGetNextTier(next));
  EXPECT_EQ(next, 2);
  tiers.UpdateHighestCollectionPower(5001);
  EXPECT_FALSE(tiers.TryGetNextTier(next));
  // A failed search resets the result, so the 2 found before doesn't remain.
  EXPECT_EQ(next, 0);
}

TEST_F(IdleMissionTest, TheLastQuickClaimPriceAlsoAppliesToFurtherClaims) {
  const auto price = [](int32_t amount) {
    TQuantifiedGameItemReference item;
    item.ItemIdentifier = "gems";
    item.ItemAmount = amount;
    return item;
  };
  // Only the first price of a claim counts, so the 99 is ignored. An empty list means that this
  // claim isn't sold.
  Reported.Config->QuickClaimCostCurve->PaymentItems = {{1, {price(5), price(99)}}, {2, {}}, {3, {price(7)}}};
  Make();
  std::string costs;
  // The number of claims already made: 0 asks for the first price, 5, and 1 for the second, which
  // is missing. From 2 on the third price, 7, applies, also past the end of the curve.
  for (const int32_t count : {0, 1, 2, 3, 7}) {
    GIQuantifiedGameItemReference cost;
    const bool isSold = MissionsHelper::TryGetCurrentQuickClaimCost(Mission->QuickCollectCostCurve, count, cost);
    costs += isSold ? std::to_string(cost.Amount) + " " : "none ";
  }
  EXPECT_EQ(costs, "5 none 7 7 7 ");
}

TEST_F(IdleMissionTest, AMissionIsUpdatedInPlace) {
  std::shared_ptr<IdleMission> mission;
  Service<MissionsService>()->RequestEvaluate([&](const auto& reported) { mission = reported; }, {});
  ASSERT_TRUE(App->FramesUntil([&] { return mission != nullptr; }));
  std::string received;
  mission->OnMissionUpdated.Add([&] { received += "updated"; });
  mission->MarkAsDirty();
  // The caller's own callback runs before the listeners, and both run in the same frame, since the
  // wait ends with the first text received.
  mission->Evaluate([&] { received += "answered, "; });
  EXPECT_TRUE(App->FramesUntil([&] { return !received.empty(); }));
  EXPECT_EQ(received, "answered, updated");
  EXPECT_FALSE(mission->IsDirty());
}

}  // namespace
}  // namespace Quib
