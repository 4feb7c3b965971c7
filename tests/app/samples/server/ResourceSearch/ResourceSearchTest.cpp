// "Where do I get it?": every place that gives an item is found, and no request to the server is repeated.
#include "app/samples/server/Crates.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Wars.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignsProvider.h"
#include "source/Features/Campaign/ResourceSearchCampaignStages.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/ResourceSearchEnduranceTower.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct ResourceSearchTest : StartedGame {
  Engine::Ref<ResourceSearchFacade> Search;

  void Begin() {
    // An hour in which the seasonal wheel is the southern one.
    Server.SetTime(Server.Time() / 7'200'000 * 7'200'000 + 5'400'000);
    Start();
    ASSERT_TRUE(GoHome());
    Search = ServiceLookup();
    WaitForResponses();
  }
  std::set<std::string> Events;  // events whose ranking gives the item of the last search
  std::string Found(const std::string& itemId) {
    std::string all;
    std::vector<ItemSource> atOnce;
    bool isFinished = false;
    const auto search = Search->GetSources(itemId, atOnce, [&](const auto& handler) {
      for (const ItemSource& source : handler->ItemSources()) {
        all += Engine::EnumName(source.Type) + (source.Source ? " " + source.Source->Id() : "") + ", ";
      }
      isFinished = true;
    });
    Events.clear();
    for (const ItemSource& source : atOnce) Events.insert(source.LeaderboardEventInfo->EventId);
    EXPECT_FALSE(isFinished);  // the caller must get the search object before its result
    EXPECT_TRUE(App->FramesUntil([&] { return isFinished; }));
    return all;
  }
  std::string Stages(const std::string& itemId) {
    const Engine::Ref<CampaignBattleModeFacade> campaigns = ServiceLookup();
    ResourceSearchCampaignStages::Places stages;
    campaigns->ResourceSearchCampaignStages->GetCampaignStagesSources(itemId, ECampaignGroupFlags::Fixed, stages);
    std::string all;
    for (const auto& stage : stages) all += stage->StageId() + " ";
    return all;
  }
  std::string Towers(const std::string& itemId) {
    const Engine::Ref<EnduranceTowerFacade> facade = ServiceLookup();
    ResourceSearchEnduranceTower::Places towers;
    facade->ResourceSearchEnduranceTower->GetEnduranceTowersSources(itemId, towers);
    std::string all;
    for (const auto& tower : towers) all += tower->Id() + " ";
    return all;
  }
  int32_t Requested() {
    return Server.Count("/infobutton/listHashInfo") + Server.Count("/infobutton/listGachaHashInfo") +
           Server.Count("/reverselookup/get");
  }
};

TEST_F(ResourceSearchTest, AllPlacesAreFoundAndNoRequestIsRepeated) {
  {
    const auto player = Server.Player();
    auto& crates = player->Of<Samples::PlayerCrates>().All;
    for (size_t i : {0, 1}) {  // both crates are in the only bank
      crates[i].ItemId = "crate_gold";
      crates[i].CrateState = Client::TECrateState::ASSIGNED;
      crates[i].OwnerInformation->PlayerBankId = "my_bank_1";
    }
    auto& offer =
        player->Of<Samples::Inventory>().Items.PlayerGachaPrioritizationListResponse->PlayerGachaPrioritizationList;
    auto& wheels = offer[0].GachaReferenceGroupList[0].PrioritizedModelReferences;
    auto twin = wheels[0];  // the same wheel in another tab
    twin.Tag = "north_again";
    wheels.push_back(twin);
  }
  Begin();
  const std::string all = "Arena, Crate crate_gold, Gacha gacha_north, ReverseLookupFallback, ";
  EXPECT_EQ(Found("iron"), all);
  EXPECT_TRUE(Events.contains("race"));
  EXPECT_EQ(Stages("iron"), "stage_pier ");
  // At most one locked stage per chapter. The beginners' chapter is permanently locked for this player.
  EXPECT_EQ(Stages("gems"), "stage_pier stage_lighthouse stage_peaks_4 stage_beyond ");
  EXPECT_EQ(Towers("iron"), "climb_1 ");
  const int32_t requestCount = Requested();
  EXPECT_EQ(Found("iron"), all);
  EXPECT_EQ(Requested(), requestCount);
  EXPECT_EQ(Found("gold"), "Arena, Crate crate_gold, ");  // no wheel gives gold
  EXPECT_EQ(Found("nothing"), "");
  EXPECT_EQ(Stages("wood"), "");
}

TEST_F(ResourceSearchTest, AChapterThatDisappearsOnceWonIsNotListed) {
  Begin();
  for (const bool isOpen : {true, false}) {  // the server may send a reason even if it is open
    for (const auto& campaign : CampaignsProvider::GetCampaignList(ECampaignGroupFlags::Fixed)) {
      for (const auto& chapter : campaign->Chapters) {
        chapter->Status.Enabled = isOpen;
        chapter->Status.LockReasons = {ELockReason::DisappearAfterCompletion};
      }
      Morvent::MessageRouter::RaiseMessage(CampaignUpdatedMessage{campaign});
    }
    Wait(1);
    EXPECT_EQ(Stages("gems").empty(), !isOpen);
  }
}

TEST_F(ResourceSearchTest, TheWarIsListedWhileItsScoreIsKnown) {
  {
    auto world = Server.World();
    Samples::BeginWarWithFoxes(*world.operator->(), Server.Channel, Server.Time(), world->Players.begin()->second);
    world->Of<Samples::War>().Offered.AllianceWarConfig->Milestones[0].MilestoneReward = "rewards_pier";
  }
  Begin();
  const Engine::Ref<AllianceWarsFacade> wars = ServiceLookup();
  wars->Evaluate({}, {}, true);
  ASSERT_TRUE(WaitInRealTime([&] { return wars->GetWarGroupStateInfo() != nullptr; }));
  EXPECT_EQ(Found("iron"), "Arena, AllianceWars, Gacha gacha_north, ReverseLookupFallback, ");
  Server.Refuse("/alliancewar/getplayerstate", Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION);
  EXPECT_EQ(Found("iron"), "Arena, Gacha gacha_north, ReverseLookupFallback, ");
}

TEST_F(ResourceSearchTest, ParallelSearchesFinishAndACancelledOneIsSilent) {
  Begin();
  std::string reported;
  std::vector<ItemSource> sources;
  auto sendRequest = [&](const std::string& item) {
    return Search->GetSources(item, sources, [&reported, item](const auto& handler) {
      reported += item + " " + std::to_string(handler->ItemSources().size()) + ", ";
    });
  };
  Server.Refuse("/reverselookup/get", Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION);
  sendRequest("iron");
  sendRequest("wood")->CancelSearch();
  sendRequest("iron");
  WaitForResponses();
  App->Frames(5);
  EXPECT_EQ(reported, "iron 2, iron 3, ");  // the first search lacks what the server refused to return
}

TEST_F(ResourceSearchTest, MissingItemsAreSearchedOnce) {
  Begin();
  auto& ui = Morvent::UIManager::Instance();
  int32_t opened = 0;
  const Engine::Callback<void(const std::string&, const std::string&, int32_t, const Engine::Any&)> count =
      [&](const auto&, const std::string& next, int32_t, const auto&) { opened += next.starts_with("FIND_"); };
  ui.OnBeforeViewStateChange.Add(count);
  Search->FindResources("wood", 20);
  EXPECT_EQ(opened, 0);  // the player has enough wood
  for (int32_t time = 0; time < 2; ++time) Search->FindResources("wood", 21);
  EXPECT_EQ(opened, 1);
  EXPECT_TRUE(Search->IsLookingForItemId("wood"));
  ui.ChangeState("HOME");
  Search->FindResources("wood", 21);
  EXPECT_EQ(opened, 2);

  std::string rows;
  Search->FindResources(std::vector<GIQuantifiedGameItemReference>{{"iron", 6}, {"wood", 21}, {"gold", 1}});
  const Engine::Any context = UIManagerUtils::GetContextForState("FIND_MULTIPLE_RESOURCES_POPUP");
  for (const FindResourceItem& item : context.Get<FindMultipleResourcesPopupContext>().FindResourceItems) {
    rows += item.ItemId + " " + std::to_string(item.CurrentAmount) + "/" + std::to_string(item.NeededAmount) + " " +
            item.ButtonLabel + "; ";
  }
  EXPECT_EQ(rows, "iron 5/6 btn_recycle; wood 20/21 ui_find_resources_find_btn; ");  // iron comes from recycled gadgets
  EXPECT_TRUE(Search->FindResources(EStoreElement::Gem, 7));
  EXPECT_FALSE(Search->FindResources(EStoreElement(9), 7));
}

}  // namespace
}  // namespace Quib
