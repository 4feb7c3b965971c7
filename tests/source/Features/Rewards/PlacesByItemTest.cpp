// Tests which stages and towers are listed for an item, while they open and close.
#include "framework/Messaging/MessageRouter.h"
#include "protocol/campaign_progress.h"
#include "protocol/tower_catalogue.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/ResourceSearchCampaignStages.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/ResourceSearchEnduranceTower.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

// Each reward brings the items that its hash names: "iron+wood".
struct Tables : RewardsFacade {
  std::string Requested;
  bool IsDown = false;
  std::vector<std::function<void()>>* Late = nullptr;  // callbacks that the test calls later are stored here
  void ListRewardHashInfo(const Ids& hashes, AllFound found, Failed failed) override {
    if (IsDown) return failed();
    RewardsFacade::Tables tables;
    for (const std::string& hash : hashes) {
      Requested += hash + " ";
      auto table = std::make_shared<RewardInfoList>(hash, "");
      std::istringstream items(hash);
      for (std::string item; std::getline(items, item, '+');) {
        auto drop = std::make_shared<RewardDrop>();
        drop->ItemId = item;
        table->Possible.push_back(std::make_shared<RewardInfoItem>("", "", false, std::move(drop), 1, nullptr));
      }
      tables[hash] = table;
    }
    if (Late) return Late->push_back([tables, found] { found(tables); });
    found(tables);
  }
};

struct Towers : EnduranceTowerFacade {
  std::vector<Event> Open;
  std::vector<Event> GetSortedActiveEventInfos() override { return Open; }
};

struct PlacesByItemTest : OwnedItemsTest {
  Tables* Rewards = nullptr;
  PlacesByItemTest() {
    auto rewards = Engine::MakeOwned<Tables>();
    Rewards = rewards.get();
    Glidan::ServiceFactory::Instance().RegisterSingleton<RewardsFacade>(std::move(rewards));
  }
  static std::shared_ptr<EnduranceTowerEventInfo> Tower(const std::string& id, const std::string& reward,
                                                        const std::string& stash) {
    Client::TEnduranceTower tower;
    auto& stage = tower.Floors.emplace_back().Stages.emplace_back();
    stage.RewardHash = reward;
    stage.StashRewardHash = stash;
    Client::TEnduranceTowerLiveOpsEvent record;
    record.Id = id;
    auto event = MakeItem<EnduranceTowerEventInfo>(record);
    event->EnduranceTower = std::make_shared<EnduranceTowerInfo>(tower);
    return event;
  }
};

TEST_F(PlacesByItemTest, ATowerThatComesBackIsFoundAgain) {
  Towers facade;
  const auto sea = Tower("sea", "iron+wood", "iron"), hill = Tower("hill", "", "wood");
  facade.Open = {sea};
  ResourceSearchEnduranceTower search(facade);
  auto found = [&](const std::string& item) {
    ResourceSearchEnduranceTower::Places towers;
    search.GetEnduranceTowersSources(item, towers);
    std::string ids;
    for (const auto& tower : towers) ids += tower->Id() + " ";
    return ids;
  };
  int32_t refreshed = 0;
  search.OnReverseLookupRefresh.Add([&] { ++refreshed; });
  EXPECT_EQ(found("iron"), "sea ");
  const struct {
    std::vector<EnduranceTowerFacade::Event> Open;
    std::string WithIron, WithWood;
    int32_t Refreshed;
  } cases[] = {{{hill, sea}, "sea ", "hill sea ", 1},
               {{hill}, "", "hill ", 1},
               {{hill}, "", "hill ", 0},
               {{sea}, "sea ", "sea ", 2}};
  for (const auto& one : cases) {
    refreshed = 0;
    facade.Open = one.Open;
    facade.OnEnduranceTowerCacheEvaluationUpdated.Raise();
    EXPECT_EQ(found("iron"), one.WithIron);
    EXPECT_EQ(found("wood"), one.WithWood);
    EXPECT_EQ(refreshed, one.Refreshed);
  }
  EXPECT_EQ(Rewards->Requested, "iron+wood iron wood iron+wood iron ");
}

TEST_F(PlacesByItemTest, AfterAFailureTheNextEvaluationFindsTheTower) {
  Towers facade;
  facade.Open = {Tower("sea", "iron", "")};
  Rewards->IsDown = true;
  ResourceSearchEnduranceTower search(facade);
  Rewards->IsDown = false;
  facade.Open = {Tower("sea", "iron", "")};  // a new record of the same tower
  for (int32_t evaluation = 0; evaluation < 2; ++evaluation) {
    facade.OnEnduranceTowerCacheEvaluationUpdated.Raise();
    ResourceSearchEnduranceTower::Places towers;
    search.GetEnduranceTowersSources("iron", towers);
    ASSERT_EQ(towers.size(), 1u);
    EXPECT_EQ(towers[0], facade.Open[0]);
    facade.Open = {Tower("sea", "iron", "")};
  }
  EXPECT_EQ(Rewards->Requested, "iron ");
}

struct Shelf : PlacesByItem<std::string> {
  void Put(const std::string& place) { Update({{"shelf", {{"iron", {std::make_shared<std::string>(place)}}}}}); }
  std::string Found() const {
    Places places;
    AddPlaces("shelf", "iron", places);
    return places.empty() ? "" : *places[0];
  }
};
TEST_F(PlacesByItemTest, ALateResponseDoesNotReplaceNewerPlaces) {
  std::vector<std::function<void()>> late;
  Rewards->Late = &late;
  Shelf shelf;
  shelf.Put("old");
  shelf.Put("new");
  late[1]();
  late[0]();
  EXPECT_EQ(shelf.Found(), "new");
}

// ---- Campaigns

struct FewCampaigns : CampaignBattleModeFacade {
  std::vector<Campaign> All;
  const std::vector<Campaign>& Campaigns() const override { return All; }
};

struct StagesByItemTest : PlacesByItemTest {
  StagesByItemTest() {
    Glidan::ServiceFactory::Instance().RegisterSingleton<ClientServices>(Engine::Ref<ClientServices>(Services));
    Services.RegisterService<GameItemService>(Engine::MakeOwned<GameItemService>(Services, Features, Campaigns));
    Client::TCampaignV2 campaign;
    campaign.Id = "war";
    campaign.IsAvailable = true;
    AddModel<GICampaign>(campaign);
  }
  template <class T>
  void AddModel(typename T::Source record) {
    Services.Get<GameItemService>()->AddClientSideGameItem(MakeItem<T>(std::move(record)));
  }
  // A chapter for each word; capital letters are locked stages. They all bring iron.
  std::shared_ptr<CampaignInfo> Campaign(const std::vector<std::string>& chapters, int32_t remainingCompletions) {
    Client::TCampaignInfo campaign;
    campaign.CampaignId = "war";
    campaign.Enabled->Enabled = true;
    for (const std::string& stages : chapters) {
      auto& chapter = campaign.ChaptersInfo.emplace_back();
      chapter.ChapterId = "chapter_" + stages;
      chapter.RemainingCompletionsInPeriod = remainingCompletions;
      auto& act = chapter.ActStatus.emplace_back();
      act.ActId = "act_" + stages;
      for (char id : stages) {
        auto& stage = act.StageStatus.emplace_back();
        stage.StageId = std::string(1, id);
        stage.Enabled->Enabled = id >= 'a';
        Client::TStage model;
        model.Id = stage.StageId;
        model.InitialRewardHashReference = "iron+" + std::string(1, id);
        AddModel<GIStage>(model);
      }
    }
    return std::make_shared<CampaignInfo>(campaign, 1);
  }
};

TEST_F(StagesByItemTest, OpenStagesComeFirstThenOneLockedPerChapter) {
  auto facade = Engine::MakeOwned<FewCampaigns>();
  facade->All = {Campaign({"aBC", "dEf"}, -1)};
  ResourceSearchCampaignStages search(facade->All);
  auto found = [&](const std::string& item, ECampaignGroupFlags group) {
    ResourceSearchCampaignStages::Places stages;
    search.GetCampaignStagesSources(item, group, stages);
    std::string ids;
    for (const auto& stage : stages) ids += stage->StageId();
    return ids;
  };
  auto& campaigns = facade->All;
  Glidan::ServiceFactory::Instance().RegisterSingleton<CampaignBattleModeFacade>(std::move(facade));
  EXPECT_EQ(found("iron", ECampaignGroupFlags::Fixed), "adfBE");
  EXPECT_EQ(found("C", ECampaignGroupFlags::Fixed), "C");
  EXPECT_EQ(found("iron", ECampaignGroupFlags::All), "");
  EXPECT_EQ(found("iron", ECampaignGroupFlags::DailyGoals), "");

  campaigns = {Campaign({"aBc"}, 3)};  // a challenge: what follows a locked stage is out of reach
  Morvent::MessageRouter::RaiseMessage(CampaignUpdatedMessage{campaigns[0]});
  EXPECT_EQ(found("iron", ECampaignGroupFlags::Fixed), "a");
}

}  // namespace
}  // namespace Quib
