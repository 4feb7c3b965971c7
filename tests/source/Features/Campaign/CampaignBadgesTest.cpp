// The badges of campaigns, and the links that lead there.
#include "framework/UI/UIManager.h"
#include "protocol/campaign_progress.h"
#include "protocol/campaigns.h"
#include "source/Features/Campaign/CampaignBadges.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

// One campaign with an act of two stages and one without any.
std::shared_ptr<CampaignInfo> MakeCampaign(const std::string& id, bool isOpen) {
  Client::TCampaignInfo campaign;
  campaign.CampaignId = id;
  campaign.Enabled->Enabled = isOpen;
  // The act without stages must never add to a badge count.
  Client::TActInfo first, empty;
  for (const char* stage : {"-1", "-2"}) {
    Client::TStageInfo info;
    // Ids are built from the campaign's, such as "north-1", which is how the test asks for the
    // badge of a single stage.
    info.StageId = id + stage;
    info.Enabled->Enabled = isOpen;
    first.StageStatus.push_back(info);
  }
  first.ActId = id + "-first";
  empty.ActId = id + "-empty";
  Client::TChapterInfo chapter;
  chapter.ChapterId = id + "-chapter";
  chapter.ActStatus = {first, empty};
  campaign.ChaptersInfo.push_back(chapter);
  return std::make_shared<CampaignInfo>(campaign, 0);
}

// Stands in for the facade with fixed campaigns, north open and south closed, and records the id
// of the campaign that was selected last, so that a link's effect can be read.
struct PlayedCampaigns : CampaignBattleModeFacade {
  std::vector<std::shared_ptr<CampaignInfo>> All{MakeCampaign("north", true), MakeCampaign("south", false)};
  std::string Selected;
  const std::vector<std::shared_ptr<CampaignInfo>>& Campaigns() const override { return All; }
  void SelectCampaign(const std::shared_ptr<CampaignInfo>& campaign) override { Selected = campaign->CampaignId(); }
};
struct CampaignBadgesTest : OwnedItemsTest {
  Engine::Ref<PlayedCampaigns> Facade;
  CampaignBadgesTest() {
    auto& locator = Glidan::ServiceFactory::Instance();
    locator.RegisterSingleton<ClientServices>(Engine::Ref<ClientServices>(Services));
    // The item service must be registered before the loop below, which fetches it to add the
    // catalogue entries.
    Services.RegisterService<GameItemService>(Engine::MakeOwned<GameItemService>(Services, Features, Campaigns));
    for (const char* name : {"north", "south"}) {
      Client::TCampaignV2 campaign;
      // Links look for a campaign by name, so the name is set along with the id.
      campaign.Id = campaign.Name = name;
      Services.Get<GameItemService>()->AddClientSideGameItem(MakeItem<GICampaign>(campaign));
    }
    // The locator owns the facade; the fixture keeps a reference to change its campaigns during a
    // test.
    Facade = locator.RegisterSingleton<CampaignBattleModeFacade>(Engine::MakeOwned<PlayedCampaigns>());
  }
  int32_t Count() {
    auto& badges = NotificationBadgeManager::Instance();
    // Stages are changed directly here, with nothing to tell the badges, so they are marked dirty
    // and given a few frames before the count is read.
    badges.SetDirty();
    App.Frames(3);
    return badges.GetNotificationValue<BattleModesNotificationBadgeNode>();
  }
};

TEST_F(CampaignBadgesTest, AnActHasABadgeUntilItsFirstStageIsSeenOrWon) {
  auto& badges = NotificationBadgeManager::Instance();
  badges.Initialize();
  // North has two open stages but counts once, for its act; south is closed and counts nothing.
  EXPECT_EQ(Count(), 1);
  StageInfo& south = *Facade->All[1]->Chapters[0]->Acts[0]->Stages[0];
  // Opening the stage is enough for a second badge, though the campaign around it is still
  // disabled.
  south.Status.Enabled = true;
  EXPECT_EQ(Count(), 2);
  south.MaximumStarCount = 1;
  EXPECT_EQ(Count(), 1);
  // Asking for the badge of north-1 returns 1 and also marks the stage as seen, so the next count
  // is 0. The second stage, still open and not won, doesn't keep the act's badge alive.
  EXPECT_EQ(badges.GetNotificationValue<StageNotificationBadgeNode>("north-1"), 1);
  EXPECT_EQ(Count(), 0);
  for (int32_t start = 0; start < 2; ++start) {  // the second time, the game ends before the badges are counted
    // What was seen must survive being saved and read twice, also when the second save comes
    // before anything was counted again.
    badges.GetNode<HomeScreenNotificationBadgeNode>()->Save();
    badges.Initialize();
  }
  EXPECT_EQ(Count(), 0);
}

TEST_F(CampaignBadgesTest, ALinkOpensItsCampaignOrAnAvailableOne) {
  Morvent::UIManager::Instance().RegisterState(0, "HOME");
  Morvent::UIManager::Instance().ChangeState("HOME");
  DeepLinkManager::Instance().Initialize();
  // Names match regardless of case. West doesn't exist, so the fallback is taken, and a link
  // without a name leads to north, the open campaign. South is closed, yet a link that names it
  // still selects it.
  const std::pair<std::string, std::string> cases[] = {
      {"?name=SOUTH", "south"}, {"?name=west&fallback=south", "south"}, {"", "north"}};
  for (const auto& [query, campaign] : cases) {
    DeepLinkManager::Instance().OpenUri("fablorn://gamemodes/campaign" + query);
    EXPECT_EQ(Facade->Selected, campaign) << query;
  }
}

}  // namespace
}  // namespace Quib
