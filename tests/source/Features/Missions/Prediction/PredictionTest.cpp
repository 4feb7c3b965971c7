// The game must predict the same rewards as the server. The expected numbers were calculated independently of this
// code.

#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "source/Features/Missions/Prediction/GaussianRandom.h"
#include "source/Features/Missions/Prediction/IdleMissionPredictionServiceDebug.h"
#include "source/Features/Missions/Prediction/IdleMissionProgress.h"
#include "source/Features/Missions/Prediction/IdleMissionRewardsFixture.h"

using namespace Quib::Prediction;

namespace {

constexpr int64_t _hour = 3600000;
using Service = IdleMissionPredictionService;
using Tally = std::map<std::string, int32_t>;

// A day's event with a vault of eight hours and two characters, of whom the second came an hour late.
IdleMissionConfigAndState TwoCharacters() {
  return {.EventDuration = 24 * _hour,
          .VaultTime = 8 * _hour,
          .SlotStates = {{.SlotIndex = 0,
                          .CharacterPieceMultiplier = 3,
                          .PossibleRewards = {{"chief_piece", "pieces", 16, 0, 19},
                                              {"gold", std::nullopt, 10000, 0, 15500},
                                              {"wood", "common", 4, 0, 7},
                                              {"iron", std::nullopt, 0, 0, 1}}},
                         {.SlotIndex = 1,
                          .LostTime = _hour,
                          .GrantedRewards = {{"pieces", 2}, {"gold", 3600}, {"iron", 1}},
                          .PossibleRewards = {{"judge_piece", "pieces", 16, 0, 18},
                                              {"gold", std::nullopt, 10000, 0, 12500},
                                              {"wood", "common", 4, 0, 5},
                                              {"iron", std::nullopt, 0, 0, 1}}}}};
}

// One place with one reward, all of whose event is over: what is drawn lies between its bounds.
IdleMissionConfigAndState OneReward(IdleMissionPossibleReward reward, Tally granted = {}) {
  return {
      .EventDuration = _hour,
      .VaultTime = _hour,
      .SlotStates = {{.SlotIndex = 5, .GrantedRewards = std::move(granted), .PossibleRewards = {std::move(reward)}}}};
}

}  // namespace

TEST(PredictionTest, RandomNumbersMatchTheServer) {
  const struct {
    int32_t Seed, First, Second;
  } cases[] = {{0, 1559595546, 1755192844},  {1, 534011718, 237820880},          {42, 1434747710, 302596119},
               {-42, 1434747710, 302596119}, {161803399, 613510103, 1016357251}, {2000000000, 224431583, 2141996799}};
  for (const auto& [seed, first, second] : cases) {
    Engine::SubtractiveRandom random(seed);
    EXPECT_EQ(random.Next(), first) << seed;
    EXPECT_EQ(random.Next(), second) << seed;
  }
  EXPECT_EQ(Engine::SubtractiveRandom(INT32_MIN).Next(), Engine::SubtractiveRandom(INT32_MAX).Next());
}

TEST(PredictionTest, TheContentOfTheVaultIsPredicted) {
  const auto result = Service::GenerateIdleMissionRewards(TwoCharacters(), 12 * _hour, 7, {"pieces"}, "iron");
  using Rewards = std::vector<GeneratedReward>;
  EXPECT_EQ(result.GeneratedRewards.at(0), (Rewards{{"chief_piece", 18}, {"gold", 4675}, {"wood", 1}, {"iron", 0}}));
  EXPECT_EQ(result.GeneratedRewards.at(1), (Rewards{{"judge_piece", 4}, {"gold", 0}, {"wood", 2}, {"iron", 1}}));
  EXPECT_EQ(result.GrantedRewards.at(0), (Tally{{"pieces", 6}, {"gold", 4675}, {"common", 1}, {"iron", 1}}));
  EXPECT_EQ(result.GrantedRewards.at(1), (Tally{{"pieces", 6}, {"gold", 3600}, {"common", 2}, {"iron", 2}}));
  EXPECT_EQ(result.LostTimePerSlot, (std::map<int32_t, int64_t>{{0, 4 * _hour}, {1, 5 * _hour}}));

  const auto again =
      Service::GenerateIdleMissionRewards(TwoCharacters(), 12 * _hour, 7 + (int64_t(1) << 32), {"pieces"}, "iron");
  EXPECT_EQ(again.GeneratedRewards, result.GeneratedRewards);  // only the low half of a seed counts
}

TEST(PredictionTest, AQuickClaimIsPredicted) {
  const auto result = Service::GenerateQuickIdleMissionRewards(TwoCharacters(), 8 * _hour, 7, {"pieces"});
  using Rewards = std::vector<GeneratedReward>;
  EXPECT_EQ(result.GeneratedRewards.at(0), (Rewards{{"chief_piece", 18}, {"gold", 4675}, {"wood", 2}, {"iron", 0}}));
  EXPECT_EQ(result.GeneratedRewards.at(1), (Rewards{{"judge_piece", 6}, {"gold", 3888}, {"wood", 2}, {"iron", 0}}));
  EXPECT_TRUE(result.GrantedRewards.empty() && result.LostTimePerSlot.empty());
}

TEST(PredictionTest, RewardsAreSpreadOverTheEvent) {
  const auto half = RewardSampleData::Create(CustomFloat(43200000) / 86400000, 4, 7, false);
  EXPECT_EQ(half.Min, 2);
  EXPECT_EQ(half.Max, 4);
  EXPECT_EQ(half.ExpectedValue, CustomFloat(275, -2));
  EXPECT_EQ(half.StandardDeviation, CustomFloat::One);
  EXPECT_EQ(RewardSampleData::Create(CustomFloat(3, -1), 4, 7, false).Min, 1);
  EXPECT_EQ(RewardSampleData::Create(CustomFloat(3, -1), 4, 7, true).Min, 2);  // a whole vault rounds up
}

TEST(PredictionTest, GrantedRewardsAreSubtracted) {
  const struct {
    IdleMissionPossibleReward Reward;
    Tally Granted;
    int32_t Amount, Counted;
  } cases[] = {
      {{"wood", "common", 5, 0, 5}, {}, 5, 5},
      {{"wood", "common", 5, 0, 5}, {{"common", 3}}, 2, 5},
      {{"wood", "common", 5, 0, 5}, {{"wood", 3}}, 5, 5},  // its group counts
      {{"wood", "common", 5, 0, 5}, {{"common", 9}}, 0, 9},
      {{"iron", std::nullopt, 5, 0, 5}, {{"iron", 9}}, 1, 10},
      {{"iron", std::nullopt, 0, 0, 0}, {}, 0, 1},
      {{"wood", "common", 6, 0, 2}, {}, 2, 2},  // bounds that are swapped
      {{"wood", "common", 6, 0, 2}, {{"common", 1}}, 5, 6},
  };
  for (const auto& [reward, granted, amount, counted] : cases) {
    const auto result = Service::GenerateIdleMissionRewards(OneReward(reward, granted), _hour, 1, {}, "iron");
    EXPECT_EQ(result.GeneratedRewards.at(5), (std::vector<GeneratedReward>{{reward.ItemId, amount}}));
    EXPECT_EQ(result.GrantedRewards.at(5).at(reward.Key()), counted) << reward.ItemId << " " << amount;
  }
}

// If it is claimed twice a day, the event brings each reward between its bounds, whatever is drawn.
TEST(PredictionTest, AWholeEventGivesThePromisedRewards) {
  for (int64_t seed = 0; seed < 200; ++seed) {
    auto mission = MissionRewardsMock::GetMockedConfigAndState(false, 0);
    for (const int64_t time : {12 * _hour, 24 * _hour}) {
      const auto result = Service::GenerateIdleMissionRewards(mission, time, seed + time, {"character_piece"}, "");
      for (auto& slot : mission.SlotStates) slot.GrantedRewards = result.GrantedRewards.at(slot.SlotIndex);
      mission.LastInteractionTimestamp = time;
    }
    for (const auto& slot : mission.SlotStates) {
      for (const auto& reward : slot.PossibleRewards) {
        const int32_t granted = slot.GrantedRewards.at(reward.Key());
        EXPECT_TRUE(granted >= reward.Min && granted <= reward.Actual) << reward.ItemId << " " << granted;
      }
    }
  }
}

TEST(PredictionTest, InvalidMissionsAreHandled) {
  auto mission = OneReward({"wood", std::nullopt, 5, 0, 5});
  mission.EventDuration = 0;
  mission.VaultTime = 0;
  EXPECT_EQ(Service::GenerateQuickIdleMissionRewards(mission, _hour, 1, {}).GeneratedRewards.at(5)[0].Amount, 0);
  mission.SlotStates[0].PossibleRewards.clear();
  EXPECT_TRUE(Service::GenerateIdleMissionRewards(mission, _hour, 1, {}, "").GeneratedRewards.at(5).empty());

  try {
    Service::GenerateIdleMissionRewards(OneReward({}), _hour, 1, {}, "");
    FAIL();
  } catch (const Engine::ArgumentError& error) {
    EXPECT_STREQ(error.what(), "Possible rewards item and item groups ids are null or empty for slot: 5");
  }
  EXPECT_THROW(Service::GenerateQuickIdleMissionRewards(OneReward({"", "common", 1, 0, 1}), _hour, 1, {}),
               Engine::ArgumentError);
}

TEST(PredictionTest, AVaultCanBeCollectedInItsThirdMinute) {
  EXPECT_FALSE(Service::CanCollect(_hour, _hour + 179000));
  EXPECT_TRUE(Service::CanCollect(_hour, _hour + 179001));
}

TEST(PredictionTest, ASlotLosesTheTimeWithoutACharacter) {
  IdleMissionProgress progress;
  const auto lost = [&](size_t place) { return progress.Slots[place] ? progress.Slots[place]->LostTime : -1; };
  progress.Assign({"chief"}, 2 * _hour, _hour);
  EXPECT_EQ(lost(0), _hour);
  EXPECT_EQ(lost(1), -1);
  progress.Assign({"judge", "chief"}, 3 * _hour, _hour);
  EXPECT_EQ(lost(0), _hour);  // another character has taken over without a pause
  EXPECT_EQ(lost(1), 2 * _hour);
  progress.Assign({"judge"}, 5 * _hour, _hour);
  EXPECT_EQ(progress.Slots[1]->AssignedToon, "");
  progress.Assign({"judge", "mend"}, 9 * _hour, _hour);
  EXPECT_EQ(lost(1), 6 * _hour);
  EXPECT_EQ(progress.Slots[0]->LastAssignedTimestamp, 3 * _hour);
}

TEST(PredictionTest, ACollectedVaultStartsAgain) {
  IdleMissionProgress progress;
  EXPECT_FALSE(progress.CanCollect(_hour));  // no character is there to fill the vault
  progress.Assign({"chief", "", "judge"}, _hour, 0);
  progress.Slots[2]->PossibleRewards = {{"wood", "common", 100, 0, 100}};
  const auto mission = progress.In(0, 10 * _hour, 2 * _hour);
  ASSERT_EQ(mission.SlotStates.size(), 2u);
  progress.Collect(Service::GenerateIdleMissionRewards(mission, 6 * _hour, 1, {}, ""), 6 * _hour);
  EXPECT_EQ(progress.Slots[2]->LostTime, 4 * _hour);  // the vault was full for three of the four hours
  EXPECT_EQ(progress.Slots[2]->GrantedRewards, (Tally{{"common", 20}}));
  EXPECT_FALSE(progress.CanCollect(6 * _hour));
  EXPECT_TRUE(progress.CanCollect(7 * _hour));
}

// The debug service shows developers single draws: they must be the ones that rewards are made of.
TEST(PredictionTest, SingleDrawsMatchTheSequence) {
  using Debug = IdleMissionPredictionServiceDebug;
  const RewardSampleData dice{0, 9, CustomFloat(4.5), CustomFloat(1.5)};
  std::map<int32_t, int32_t> oneByOne;
  for (int32_t i = 0; i < 100; ++i) ++oneByOne[Debug::GenerateSingleReward(dice, 7, 2 * i)];
  EXPECT_EQ(Debug::GenerateRewards(dice, 7, 100), oneByOne);
  EXPECT_TRUE(Debug::GenerateRewards(dice, 7, 0).empty());
}

TEST(PredictionTest, AClaimIsExplained) {
  auto mission = IdleMissionRewardsFixture::GetMockedConfigAndStateWithGrantedRewards();
  mission.SlotStates.resize(1);
  mission.SlotStates[0].PossibleRewards.resize(1);
  IdleMissionPredictionServiceDebug::Amounts granted;
  std::vector<std::string> messages;
  const auto amounts =
      IdleMissionPredictionServiceDebug::GenerateIdleMissionRewards(mission, 12 * _hour, 7, granted, messages);
  const int32_t amount = amounts.at(1).at("chief_piece");
  EXPECT_EQ(messages,
            (std::vector<std::string>{
                "50.00% of event elapsed!", "After discounting 0ms, effective elapsed event is 50.00%",
                "Applied multiplier of 3 in chief_piece!", "Discarded 2 already granted from chief_piece!",
                "Updated granted rewards for item group character_pieces in slot 1 to " + std::to_string(amount + 2)}));
  EXPECT_EQ(granted.at(1).at("character_pieces"), amount + 2);
}
