// The requirements in the content that decide when a step of the tutorial can begin.
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Storage/AccountDataProvider.h"
#include "source/Features/Tutorial/ContextualTutorialContextData.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Counters = ContextualTutorialContextData;

bool Holds(const std::string& kind, const std::string& data) {
  return StepRequirement{.FullClassName = "Morvent.Quib.Business.Gameplay.TutorialV2.Recovery.Requirements." + kind,
                         .Data = data}
      .IsSatisfied();
}

struct StepRequirementsTest : StartedGame {
  void SetUp() override {
    EXPECT_FALSE(Holds("MissionsEventConstraint", "{}"));  // before the start there is no data
    Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(WaitForResponses());
  }
};

TEST_F(StepRequirementsTest, EachRequirementUsesThePlayersPresentData) {
  struct Row {
    const char *Kind, *Data;
    bool Holds;
  };
  static constexpr Row rows[] = {
      {"BankStatusConstraint", R"({ "BankName": "bank_1", "Status": 0 })", true},
      {"BankStatusConstraint", R"({ "BankName": "bank_1", "Status": 1 })", false},
      {"BankStatusConstraint", R"({ "BankName": "nowhere", "Status": 0 })", false},
      {"CampaignActConstraint", R"({ "ActId": "act_harbour", "Validation": 1 })", true},
      {"CampaignActConstraint", R"({ "ActId": "act_harbour", "Validation": 0 })", false},
      {"CampaignActConstraint", R"({ "ActId": "nowhere", "Validation": 1 })", false},
      {"CampaignSegmentationConstraint", R"({ "VariantCampaignId": "campaign_north" })", false},
      {"CampaignStageConstraint", R"({ "StageName": "stage_pier", "Validation": 1 })", true},
      {"CampaignStageConstraint", R"({ "StageName": "stage_pier", "Validation": 3 })", false},
      {"CampaignStageConstraint", R"({ "StageName": "stage_lighthouse", "Validation": 0 })", true},
      {"CampaignStageConstraint", R"({ "StageName": "gold", "Validation": 0 })", false},
      {"CharacterConstraint", R"({ "CharacterName": "chief", "Attribute": 0, "Value": 3 })", true},
      {"CharacterConstraint", R"({ "CharacterName": "chief", "Attribute": 2, "Value": 3 })", false},
      {"CharacterConstraint", R"({ "CharacterName": "ember", "Attribute": 0, "Value": 1 })", false},
      {"CharacterMaxedOutConstraint", R"({ "HasMaxedOutCharacter": false })", true},
      {"CrateDeliveryConstraint", R"({ "HasCrate": true })", true},
      {"FeatureConstraint", R"({ "FeatureType": 12 })", true},
      {"FeatureConstraint", R"({ "FeatureType": 9 })", false},
      {"GadgetsConstraint", R"({ "GadgetsMinCount": 1 })", true},
      {"GadgetsConstraint", R"({ "GadgetsMinCount": 99 })", false},
      {"GenericCounterConstraint", R"({ "CounterType": 1, "Counter": 0 })", true},
      {"GenericCounterConstraint", R"({ "CounterType": 1, "Counter": 0, "ComparisonType": 1 })", false},
      {"GenericCounterConstraint", R"({ "CounterType": 2, "Counter": 2 })", true},  // the player's titles
      {"GoalConstraint", R"({ "GoalTitle": "unheard of", "Claimed": true })", true},
      {"GoalConstraint", R"({ "GoalTitle": "unheard of" })", false},
      {"InventoryConstraint", R"({ "ItemName": "gold", "ComparisonType": 1, "Quantity": 4999 })", true},
      {"InventoryConstraint", R"({ "ItemName": "gold", "ComparisonType": 2, "Quantity": 5000 })", false},
      {"InventoryConstraint", R"({ "ItemName": "gold", "ComparisonType": 7, "Quantity": 5000 })", true},
      {"InventoryConstraint", R"({ "ItemName": "unheard of" })", false},
      {"MissionsCollectConstraint", "whatever", false},
      {"MissionsEventConstraint", "whatever", true},
      {"OrphanCrateConstraint", R"({ "HasOrphanCrate": false })", true},
      {"PlayerLevelConstraint", R"({ "Level": 7 })", true},
      {"PlayerLevelConstraint", R"({ "Level": 6, "UpgradeValidation": true })", false},
      {"ShowbizConstraint", R"({ "AllocatedToons": 1, "AllocatedToonsComparator": 2 })", true},
  };
  for (const Row& row : rows) EXPECT_EQ(Holds(row.Kind, row.Data), row.Holds) << row.Kind << " " << row.Data;
}

// A single mistake in the content must not block all other tutorials.
TEST_F(StepRequirementsTest, UnknownRequirementsAreNeverMet) {
  EXPECT_TRUE((StepRequirement{.FullClassName = "", .Data = "{}"}.IsSatisfied()));
  EXPECT_FALSE(Holds("WeatherConstraint", "{}"));
  EXPECT_FALSE(Holds("PlayerLevelConstraint", "null"));
  EXPECT_FALSE(Holds("PlayerLevelConstraint", "<html>"));
  EXPECT_FALSE(Holds("ShowbizConstraint", R"({ "AllocatedToonsComparator": 9 })"));
  EXPECT_FALSE(Holds("GenericCounterConstraint", R"({ "CounterType": 9 })"));
}

StepRecoveryStatement When(const std::string& level, int32_t moment) {
  return {.Requirements = {{.FullClassName = "PlayerLevelConstraint", .Data = "{ \"Level\": " + level + " }"}},
          .Target = StepRecoveryTarget{.Config = moment}};
}

TEST_F(StepRequirementsTest, TheFirstMatchingStatementSetsTheStart) {
  StepRecoveryData data;
  EXPECT_TRUE(data.CanStart());
  data.RecoveryStatements.emplace();
  EXPECT_FALSE(data.CanStart());
  EXPECT_EQ(data.GetValidConfiguration()->Config, 0);
  data.RecoveryStatements = {When("6", 1), When("7", 2), When("7", 3)};
  EXPECT_TRUE(data.CanStart());
  EXPECT_EQ(data.GetValidConfiguration()->Config, 2);
  data.RecoveryStatements = {{.Requirements = {}, .Target = std::nullopt}, When("7", 2)};
  EXPECT_FALSE(data.GetValidConfiguration());
}

TEST_F(StepRequirementsTest, CountersReportChangesAndBelongToTheAccount) {
  int32_t received = 0;
  Morvent::MessageRouter::AddListener<TutorialTriggerInfoUpdatedMessage>([&](const auto&) { ++received; });
  using enum EFtueContextualData;
  Counters::UpdateValue(CompetitivePlays, 0);
  EXPECT_EQ(received, 0);
  Counters::IncrementValue(CompetitivePlays);
  Counters::IncrementValue(CompetitivePlays);
  Counters::DecrementValue(CompetitivePlays);
  EXPECT_EQ(received, 3);
  EXPECT_EQ(Counters::GetValue(CompetitivePlays), 1);
  AccountDataProvider().DeleteAll();
  EXPECT_EQ(Counters::GetValue(CompetitivePlays, 5), 5);
}

}  // namespace
}  // namespace Quib
