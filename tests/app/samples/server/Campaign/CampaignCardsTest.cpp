// The cards of campaigns, and why some of them are locked.
#include "app/samples/server/Campaigns.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/Chapters/BaseCampaignCardViewModel.h"
#include "source/Features/Campaign/Chapters/BattleEnergyViewModel.h"
#include "source/Features/Campaign/Stages/CampaignResourceGatedButtonViewModel.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Rewards/StageRewards.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

struct Card : BaseCampaignCardViewModel {
  std::shared_ptr<GIBaseItem> Item;
  std::shared_ptr<GIBaseItem> GetAssetMappingSource() const override { return Item; }
};

struct CampaignCardsTest : ClockedGame {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight + Hour)); }
  static const std::vector<std::shared_ptr<CampaignInfo>>& Campaigns() {
    return The<CampaignBattleModeFacade>()->Campaigns();
  }
};

TEST_F(CampaignCardsTest, EachCardShowsItsOwnTitleAndPictureEvenIfRecycled) {
  auto& card = Engine::SceneObject::Create("card").Add<Card>();
  Engine::Ref<Engine::Texture> last;
  for (const auto& campaign : Campaigns()) {
    for (const auto& chapter : campaign->Chapters) {
      card.Item = campaign->GameItem();
      card.OnShow();
      card.Item = chapter->GameItem();  // before the picture of the first one has loaded
      card.OnShow();
      EXPECT_FALSE(card.Ready) << chapter->ChapterId();
      EXPECT_NE(card.Title, "CHAPTER_" + chapter->ChapterId());
      ASSERT_TRUE(App->FramesUntil([&card] { return card.Ready == true; })) << chapter->ChapterId();
      EXPECT_TRUE(card.CardImage.Value() && card.CardBackground.Value() && card.RibbonMaterial.Value());
      EXPECT_NE(card.CardImage.Value(), last) << chapter->ChapterId();
      last = card.CardImage;
    }
  }
  card.OnHide();
  EXPECT_FALSE(card.Ready || card.CardImage.Value());
}

TEST_F(CampaignCardsTest, CampaignsCanBeLockedByDayAndByLevel) {
  const auto north =
      std::ranges::find(Campaigns(), "campaign_north", [](const auto& campaign) { return campaign->CampaignId(); });
  ASSERT_NE(north, Campaigns().end());
  std::string seen;
  for (const auto& campaign : Campaigns()) {
    for (const auto& chapter : campaign->Chapters) {
      for (const ELockReason reason : chapter->Status.LockReasons) seen += std::string(Engine::EnumName(reason)) + " ";
    }
  }
  EXPECT_EQ(seen, "LockedByDay BelowLevel AboveLevel ");  // on each day one of two chapters is open
  EXPECT_FALSE((*north)->Chapters[0]->Acts[1]->Status.Enabled);
}

struct LeagueChapterTest : ClockedGame {};

TEST_F(LeagueChapterTest, AChapterOpensWhenThePlayerReachesItsLeague) {
  {
    const auto campaigns = Server.World().Of<Samples::Campaigns>();
    for (auto& chapter : campaigns->Models.ListChaptersResponse->ChapterList) chapter.RequiredLeague = "silver";
  }
  ASSERT_TRUE(Begin(Midnight + Hour));
  const auto stage = The<CampaignBattleModeFacade>()->GetStageById("stage_pier");
  UnlockStatus& status = stage->Act->Chapter->Status;
  status.Enabled = false;
  LeaguePromotionMessage message;
  message.Info = The<LeaderboardFacade>()->GetLeague("raid_league", "silver");
  Morvent::MessageRouter::RaiseMessage(message);
  EXPECT_TRUE(App->FramesUntil([&status] { return status.Enabled; }));
}

TEST_F(CampaignCardsTest, AnEndedEventCampaignStaysReadableWhileOpen) {
  const auto facade = The<CampaignBattleModeFacade>();
  const auto stage = WithCampaign(facade->GetStageById("stage_snow_1"));
  ASSERT_TRUE(stage);
  EXPECT_TRUE(CampaignInfo::IsAvailableEventCampaign(CampaignOf(*stage), *The<LiveOpsEventFacade>()));
  EXPECT_GT(facade->GetMaxPossibleAutoWins(*stage), 0);  // the player has the event's energy
  Sleep(2 * Day);
  ASSERT_TRUE(App->FramesUntil([&] { return !facade->GetStageById("stage_snow_1"); }));
  EXPECT_EQ(CampaignOf(*stage).CampaignId(), "campaign_snow");
}

TEST_F(CampaignCardsTest, AnActRequestsAllItsRewardsAtOnce) {
  const auto rewards = The<StageRewards>();
  const auto stage = The<CampaignBattleModeFacade>()->GetStageById("stage_peaks_4");
  std::vector<std::string> hashes;
  for (const auto& sibling : stage->Act->Stages) hashes.push_back(sibling->GetRewardHashReference());
  const int32_t before = Server.Count("/infobutton/listHashInfo");
  rewards->Request(hashes);
  std::optional<RewardHelper::Drops> drops = rewards->Find(hashes[3], true, true);
  EXPECT_FALSE(drops);
  ASSERT_TRUE(App->FramesUntil([&] { return (drops = rewards->Find(hashes[3], true, true)).has_value(); }));
  EXPECT_LE(Server.Count("/infobutton/listHashInfo"), before + 1);  // none if the game already knows these rewards
  std::string seen;
  for (const auto& drop : *drops) {
    seen += std::to_string(drop->Max) + " " + drop->ItemId + (drop->IsSpecial ? "! " : " ");
  }
  EXPECT_EQ(seen, "600 gold 10 gems 5 piece_ember! ");
}

TEST_F(CampaignCardsTest, AnEnergyShowsWhenItRefills) {
  auto& energy = Engine::SceneObject::Create("energy").Add<BattleEnergyViewModel>();
  energy.SetData(BattleEnergyData{"ticket"});
  energy.OnShow();
  EXPECT_TRUE(energy.IsOnItsWay);
  EXPECT_NE(energy.RemainingTime, "-");
  energy.OnHide();
  energy.SetData(BattleEnergyData{"wood"});  // isn't refilled over time
  energy.OnShow();
  EXPECT_FALSE(energy.IsOnItsWay);
  EXPECT_EQ(energy.RemainingTime, "-");
  energy.OnHide();
  energy.SetData(BattleEnergyData{"campaign_energy"});
  energy.OnShow();
  const int32_t total = The<InventoryFacade>()->PlayerExperience.CampaignEnergyTotal;
  for (const int32_t amount : {total - 1, total, total - 1}) {
    Service<InventoryService>()->SetItemAmount("campaign_energy", amount);
    EXPECT_EQ(energy.IsOnItsWay, amount < total) << amount;
  }
}

TEST_F(CampaignCardsTest, TheButtonOfAPrizeBattleShowsItsRealPrice) {
  auto& button = Engine::SceneObject::Create("fight").Add<CampaignResourceGatedButtonViewModel>();
  button.SetData({});
  button.OnShow();
  EXPECT_EQ(button.ResourceButtonActivationCost, The<TeamSelectionFacade>()->GetBattleCostQuantity());
  EXPECT_TRUE(button.ResourceButtonInteractive);
}

}  // namespace
}  // namespace Quib
