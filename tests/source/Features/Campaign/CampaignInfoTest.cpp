/*
 * Feeds campaign records, as the server would send them, into CampaignInfo and checks what its
 * chapters, acts and stages make of them. The fixture puts an item service into the locator, and
 * AddModel fills it with catalogue models. Records and models meet only through their ids ("war",
 * "one", "act", "a"), so a test that needs a model must use the same id in both. Later records go
 * in through Update, which changes the existing objects instead of building new ones.
 */
#include "source/Features/Campaign/CampaignInfo.h"

#include "engine/core/Log.h"
#include "protocol/campaign_progress.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using namespace Client;

struct CampaignInfoTest : OwnedItemsTest {
  CampaignInfoTest() {
    auto services = Engine::Ref<ClientServices>(Services);
    Glidan::ServiceFactory::Instance().RegisterSingleton<ClientServices>(services);
    Services.RegisterService<GameItemService>(Engine::MakeOwned<GameItemService>(Services, Features, Campaigns));
  }
  template <class T>
  void AddModel(typename T::Source record) {
    // Adding a model with an id that is already there replaces the earlier one; the test of daily
    // campaigns relies on this.
    Services.Get<GameItemService>()->AddClientSideGameItem(MakeItem<T>(std::move(record)));
  }
  static TStageInfo Stage(const std::string& id, int32_t stars) {
    TStageInfo stage;
    stage.StageId = id;
    stage.MaximumStarCount = stars;
    return stage;
  }
  // One chapter with one act.
  static TCampaignInfo Campaign(const std::vector<TStageInfo>& stages) {
    TCampaignInfo campaign;
    campaign.CampaignId = "war";
    // The double braces make one default chapter, so that index 0 below exists.
    campaign.ChaptersInfo = {{}};
    campaign.ChaptersInfo[0].ChapterId = "one";
    // -1 stands for a chapter without a limit on completions; 0 is a real limit, with none left.
    campaign.ChaptersInfo[0].RemainingCompletionsInPeriod = -1;
    campaign.ChaptersInfo[0].ActStatus = {{}};
    campaign.ChaptersInfo[0].ActStatus[0].ActId = "act";
    campaign.ChaptersInfo[0].ActStatus[0].StageStatus = stages;
    return campaign;
  }
};

TEST_F(CampaignInfoTest, UpdatesKeepStageObjectsAndAddNewStages) {
  TAct act;
  act.Id = "act";
  act.Stages = {{}};
  // The act's model names a stage that the first record lacks, so its weight can only show up once
  // an update brings that stage.
  act.Stages[0].ModelReference = "late";
  act.Stages[0].Weight = 7;
  AddModel<GIAct>(act);
  CampaignInfo campaign(Campaign({Stage("a", 0), Stage("b", 0)}), 3);
  // This is a reference to the act's own list, so it sees stages added later, while a and b are
  // copies of the pointers and show whether the objects stay the same.
  auto& stages = campaign.Chapters[0]->Acts[0]->Stages;
  const auto a = stages[0], b = stages[1];
  EXPECT_EQ(a->GetEndMatchUIState(), "END_MATCH_CAMPAIGN");

  // The update puts "late" first and leaves out "a". Known stages still keep their places, the new
  // one goes to the end, and "a" isn't removed.
  TCampaignInfo update = Campaign({Stage("late", 1), Stage("b", 2)});
  update.ChaptersInfo[0].RemainingCompletionsInPeriod = 0;
  campaign.Update(update);
  ASSERT_EQ(stages.size(), 3u);
  EXPECT_EQ(stages[0], a);
  EXPECT_EQ(stages[1], b);
  EXPECT_EQ(b->MaximumStarCount, 2);
  EXPECT_EQ(stages[2]->StageId(), "late");
  EXPECT_EQ(stages[2]->Priority, 7);
  // Stage "a" still has no stars, so the act stays incomplete although the other two stages have
  // some.
  EXPECT_FALSE(campaign.Chapters[0]->Acts[0]->IsCompleted());
  // The old stage object reads the limit from its updated chapter, though the update didn't
  // mention the stage itself.
  EXPECT_EQ(a->GetEndMatchUIState(), "END_MATCH_DAILY_CHALLENGES");
}

TEST_F(CampaignInfoTest, UnlockedCampaignsAreNewUntilShown) {
  TCampaignInfo record = Campaign({});
  const auto setStatus = [&](bool enabled, std::vector<TELockReason> reasons) {
    record.Enabled->Enabled = enabled;
    record.Enabled->LockReasonList = reasons;
    // The chapter gets the same status as the campaign, so that differences below come from how
    // each of them reads it.
    record.ChaptersInfo[0].Enabled = *record.Enabled;
  };
  setStatus(false, {TELockReason::DISAPPEAR_AFTER_COMPLETION, TELockReason::LOCKED_BY_RECURRENCE});
  CampaignInfo campaign(record, 1);
  EXPECT_FALSE(campaign.JustUnlocked);
  EXPECT_TRUE(campaign.DisabledByCompletion);
  EXPECT_TRUE(campaign.Chapters[0]->DisabledByCompletion);
  // LOCKED_BY_RECURRENCE has no counterpart in the game and becomes None, but keeps its place in
  // the list.
  EXPECT_EQ(campaign.Status.LockReasons[1], ELockReason::None);
  // The reason stays while the status turns to enabled: for the campaign the reason alone is
  // enough, while the chapter must be disabled too.
  setStatus(true, {TELockReason::DISAPPEAR_AFTER_COMPLETION});
  campaign.Update(record);
  EXPECT_TRUE(campaign.DisabledByCompletion);
  EXPECT_FALSE(campaign.Chapters[0]->DisabledByCompletion);
  // Being disabled, with no reason given, doesn't rule out the flag: it is set after this update.
  setStatus(false, {});
  campaign.Update(record);
  EXPECT_TRUE(campaign.JustUnlocked);
  campaign.ResetJustUnlockedFlag();
  // The same status once more must not raise the flag again after it was reset.
  campaign.Update(record);
  EXPECT_FALSE(campaign.JustUnlocked);
}

TEST_F(CampaignInfoTest, AWonStageHasItsRepeatReward) {
  CampaignInfo campaign(Campaign({Stage("a", 0)}), 1);
  StageInfo& stage = *campaign.Chapters[0]->Acts[0]->Stages[0];
  // Clearing the log first makes the count below cover only this stage's calls.
  Engine::Log::Clear();
  stage.BeginBattle();
  EXPECT_TRUE(stage.GetRewardsHashReference(1).empty());
  EXPECT_TRUE(stage.GetAttackerInjectedSkills().empty());
  EXPECT_EQ(Engine::Log::Lines().size(), 1u);  // the missing stage is logged once, not at each call

  TStage model;
  model.Id = "a";
  model.InitialRewardHashReference = "first";
  model.SubsequentHashReference = "later";
  model.InjectedSkill = "shield";
  AddModel<GIStage>(model);
  // The battle has to begin again for the stage to pick up the model that was added after the
  // first attempt.
  stage.BeginBattle();
  EXPECT_EQ(stage.GetAttackerInjectedSkills(), std::vector<std::string>{"shield"});
  stage.Update(Stage("a", 1));  // the server knows of the victory before the player is shown its rewards
  // The reward depends on the stars at BeginBattle, which were 0, so it is still the initial one.
  // Only the next BeginBattle sees the star and switches to the repeat reward.
  EXPECT_EQ(stage.GetRewardsHashReference(1), std::vector<std::string>{"first"});
  stage.BeginBattle();
  EXPECT_EQ(stage.GetRewardsHashReference(1), std::vector<std::string>{"later"});
}

TEST_F(CampaignInfoTest, TheFirstChapterDecidesWhetherACampaignIsDaily) {
  TCampaignV2 model;
  model.Id = "war";
  model.IsAvailable = true;
  TChapter chapter;
  chapter.Id = "one";
  AddModel<GICampaign>(model);
  AddModel<GIChapter>(chapter);
  TCampaignInfo record = Campaign({});
  CampaignInfo campaign(record, 1);
  EXPECT_TRUE(CampaignInfo::IsAvailableFixedCampaign(campaign));
  EXPECT_FALSE(CampaignInfo::IsAvailableDailyCampaign(campaign));
  chapter.DaysAvailable = {TEWeekDays::MONDAY};
  // Only the catalogue changes here, not the CampaignInfo, so the chapter's days must be looked up
  // at each question and not kept from construction.
  AddModel<GIChapter>(chapter);
  EXPECT_FALSE(CampaignInfo::IsAvailableFixedCampaign(campaign));
  EXPECT_TRUE(CampaignInfo::IsAvailableDailyCampaign(campaign));
  // A campaign locked by level isn't available, whatever days its chapter has.
  record.Enabled->LockReasonList = {TELockReason::ABOVE_LEVEL};
  campaign.Update(record);
  EXPECT_FALSE(CampaignInfo::IsAvailableDailyCampaign(campaign));
}

}  // namespace
}  // namespace Quib
