// Which act of a chapter the player sees first.
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "protocol/campaign_progress.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"

namespace Quib {
namespace {

struct Choice : CampaignBattleModeFacade {};

// "vv- v- x-": acts of stages that are beaten or not; x: the act is only for lower levels.
std::shared_ptr<CampaignInfo> MakeCampaign(const std::string& acts) {
  Client::TCampaignInfo campaign;
  campaign.CampaignId = "campaign";
  Client::TChapterInfo chapter;
  chapter.ChapterId = "chapter";
  std::istringstream words(acts);
  for (std::string word; words >> word;) {
    Client::TActInfo act;
    // The number is taken before the act is added, so ids count from act1, and the stages of act1
    // are act11, act12 and so on.
    act.ActId = "act" + std::to_string(chapter.ActStatus.size() + 1);
    for (const char mark : word) {
      // An x locks the act and adds no stage, so "x-" is a locked act with one unbeaten stage.
      if (mark == 'x') act.Enabled->LockReasonList = {Client::TELockReason::ABOVE_LEVEL};
      if (mark == 'x') continue;
      Client::TStageInfo stage;
      stage.StageId = std::string(act.ActId) + std::to_string(act.StageStatus.size() + 1);
      // One star is enough for a stage to count as beaten.
      stage.MaximumStarCount = mark == 'v' ? 1 : 0;
      act.StageStatus.push_back(stage);
    }
    chapter.ActStatus.push_back(act);
  }
  campaign.ChaptersInfo.push_back(chapter);
  return std::make_shared<CampaignInfo>(campaign, 0);
}

TEST(ActToShowTest, TheLastChosenOrFirstIncompleteActIsShown) {
  Engine::Application app;
  Morvent::AddFramework();
  app.Start();
  // With "vv v- --" act2 is the first act that isn't complete; when all are complete, the last one
  // is shown. A chosen act wins even if it is complete, but not if it is locked: choosing act1 of
  // "x- v- --" still gives act2. If each act is locked, or there is none, the result is null,
  // written here as "none".
  const struct {
    const char* Acts;
    int32_t Chosen;  // by number; 0: none
    std::string Shown;
  } cases[] = {
      {"vv v- --", 0, "act2"}, {"vv vv vv", 0, "act3"}, {"vv v- --", 1, "act1"}, {"x- v- --", 0, "act2"},
      {"x- v- --", 1, "act2"}, {"x- xv", 0, "none"},    {"", 0, "none"},
  };
  for (const auto& one : cases) {
    const auto campaign = MakeCampaign(one.Acts);
    const ChapterInfo& chapter = *campaign->Chapters[0];
    Choice facade;
    // The check for 0 is needed: size_t(0) - 1 would wrap round to a huge index.
    if (one.Chosen > 0) facade.SelectedAct = chapter.Acts[size_t(one.Chosen) - 1];
    const auto shown = facade.ActToShow(chapter);
    EXPECT_EQ(shown ? shown->ActId() : "none", one.Shown) << one.Acts;
  }
}

TEST(ActToShowTest, AStageKeepsItsCampaignAlive) {
  Engine::Application app;
  Morvent::AddFramework();
  app.Start();
  auto campaign = MakeCampaign("v-");
  // Stages[1] is the unbeaten one of "v-"; what WithCampaign returns is the only thing the test
  // keeps.
  const auto stage = WithCampaign(campaign->Chapters[0]->Acts[0]->Stages[1]);
  campaign = nullptr;  // the server lists it no longer
  // The campaign and the act are reached through the stage alone, so both must have outlived the
  // test's own pointer.
  EXPECT_EQ(CampaignOf(*stage).CampaignId(), "campaign");
  EXPECT_EQ(stage->Act->ActId(), "act1");
}

}  // namespace
}  // namespace Quib
