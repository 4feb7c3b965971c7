// The catalogue: how it gets from the server to the code that uses its models.
#include "app/samples/server/Catalogue.h"

#include "client/QuibPlatformFacade.h"
#include "protocol/consumables.h"
#include "protocol/values.h"
#include "source/Features/BattleModes/TotemInfo.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GIFeatureUnlockers.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/GameServer.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct CatalogueTest : StartedGame {
  static Engine::Ref<GameItemService> Models() { return Service<GameItemService>(); }
  static std::shared_ptr<GIRegion> Region() { return Models()->GetGameItemById<GIRegion>("region_north"); }
  int32_t ListRequests() const {  // the calls for models and for campaigns, whatever their version
    return int32_t(std::ranges::count_if(Server.RequestedPaths(), [](const std::string& path) {
      return path.starts_with("/model/listModels") || path.starts_with("/model/listFixedCampaignModels");
    }));
  }
  static std::string Everything() {  // the catalogue's content, whichever response arrived first
    std::multiset<std::string> models;
    for (const auto& model : Models()->GetGameItemsByType(GameItemType::Unknown)) models.insert(model->ToString());
    std::string all;
    for (const std::string& model : models) all += model + "\n";
    return all;
  }
  void Rename(const std::string& name) {  // publishes a new catalogue at the server
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    catalogue->Models.RegionListResponse->RegionList[0].Name = name;
    catalogue->Publish();
  }
  std::string Stored() const { return Folder.Path + "/data/dataModels"; }
};

TEST_F(CatalogueTest, ASecondStartDownloadsNothingTwice) {
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(ListRequests(), 2);
  const std::string first = Everything();
  EXPECT_NE(first.find("Id=region_north"), std::string::npos) << first;
  auto facade = Locator().Resolve<GameItemFacade>();
  EXPECT_EQ(facade->GetGameItemsByType<GIRegion>().size(), 2u);
  EXPECT_EQ(facade->GetFirstOrDefaultItemByType<GIGadgetsUnlocker>()->RequiredPlayerLevel(), 5);

  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(ListRequests(), 2);
  EXPECT_EQ(Everything(), first);

  Rename("arctic");
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(ListRequests(), 4);
  EXPECT_EQ(Region()->Name(), "arctic");
}

TEST_F(CatalogueTest, ModelsReferToEachOther) {
  Start();
  ASSERT_TRUE(GoHome());
  auto facade = Locator().Resolve<GameItemFacade>();
  const auto crates = facade->GetGameItemById<GIAllianceEvent>("alliance_crates")->Rewards();
  ASSERT_EQ(crates.size(), 2u);  // of three: the catalogue lacks one
  EXPECT_EQ(crates.at(100)->HasTotem() || crates.at(100)->HasRestrictedToons(), false);

  const auto& crate = crates.at(500);
  EXPECT_EQ(crate->TierLocKey(), "crate_tier_2");
  EXPECT_EQ(StageRestrictions::Of(crate->AttackerRestrictions())->SlotRules.at(0).RequiredCharacters,
            std::vector<std::string>{"chief"});
  EXPECT_EQ(StageRestrictions::Of(crate->DefenderRestrictions()), nullptr);
  const auto totem = InjectedSkillsTotemInfo::Of(crate->Totem());
  EXPECT_EQ(totem->Title, "lion_totem");
  EXPECT_EQ(totem->AttackerInjectedSkills, std::vector<std::string>{"drum_1_overture"});
  totem->LoadAssetPaths(*facade);
  EXPECT_EQ(totem->TotemAssetPath, "Assets/Battle/Totems/lion.template");
  EXPECT_EQ(totem->ImagePath, "");

  EXPECT_EQ(Models()->GetCachedOffersByItemId("ticket").at(0).OfferId, "offer_tickets");
}

TEST_F(CatalogueTest, AModelInUseGetsItsNewValues) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto region = Region();
  Rename("arctic");
  Models()->ListGameEnergies();  // the server refuses any call with the old catalogue's version
  ASSERT_TRUE(App->FramesUntil([&] { return region->Name() == "arctic"; }, 1000));
  EXPECT_EQ(region, Region());
  EXPECT_EQ(Models()->GetModelByName("arctic", GameItemType::Region), region);
  EXPECT_EQ(Models()->GetModelByName("north", GameItemType::Unknown), nullptr);
  ASSERT_TRUE(App->FramesUntil([&] { return ListRequests() == 4; }, 1000));  // includes the campaigns
}

TEST_F(CatalogueTest, CampaignsOfAnOldCatalogueAreNotUsedWithANewOne) {
  Start();
  ASSERT_TRUE(GoHome());
  const int32_t requestCount = ListRequests();
  auto campaigns = Service<FixedCampaignModelsService>();
  campaigns->InitializeRequests("newer");  // the known campaigns belong to an older catalogue
  EXPECT_TRUE(App->FramesUntil([&] { return ListRequests() == requestCount + 1; }));
}

TEST_F(CatalogueTest, DamagedFilesAreDownloadedAgain) {
  Start();
  ASSERT_TRUE(GoHome());
  const std::string whole = Engine::Files::ReadText(Stored());
  int32_t requestCount = ListRequests();
  for (const std::string& damaged : {whole.substr(0, whole.size() / 2), std::string(),
                                     std::string(whole).replace(whole.find("north"), 5, "south")}) {
    Engine::Files::Write(Stored(), damaged);
    Start();
    ASSERT_TRUE(GoHome());
    EXPECT_EQ(ListRequests(), ++requestCount);
    EXPECT_EQ(Region()->Name(), "north");
    EXPECT_EQ(Engine::Files::ReadText(Stored()), whole);
  }
}

TEST_F(CatalogueTest, AnEmptyResponseDoesNotRemoveTheCampaigns) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto paths = Server.RequestedPaths();
  const std::string path = *std::ranges::find_if(
      paths, [](const std::string& path) { return path.starts_with("/model/listFixedCampaignModels"); });
  Engine::Files::Delete(Folder.Path + "/data/fixedCampaignModels");
  Server.Content().Serve(path, LoopbackServer::Page{Client::ResponseBody(Client::TListFixedCampaignModelsResponse())});
  Start();
  EXPECT_TRUE(GoHome());
  EXPECT_TRUE(Models()->HasType(GameItemType::Campaign));  // the models of the listed campaigns were requested
  Server.Content().Remove(path);
  const int32_t lists = ListRequests();
  Start();
  EXPECT_TRUE(GoHome());
  EXPECT_EQ(ListRequests(), lists + 1);  // the empty one wasn't stored
}

TEST_F(CatalogueTest, AFailedCatalogueCanBeRequestedAgain) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  for (Samples::Fault fault :
       {Samples::Fault::Fails, Samples::Fault::Garbled, Samples::Fault::Broken, Samples::Fault::Silence}) {
    Server.World()->Of<Samples::Catalogue>().Publish();
    Server.InjectFault("/model/listModels/", fault, 2);
    Start();
    EXPECT_TRUE(GoHome(8000)) << Engine::EnumName(fault);
    Server.ClearFaults();
  }
}

TEST_F(CatalogueTest, TheGameDoesNotStartWithAnEmptyCatalogue) {
  const auto whole = Server.World()->Of<Samples::Catalogue>().Models;
  Server.World()->Of<Samples::Catalogue>().Models = {};
  Start();
  EXPECT_FALSE(GoHome(1000));
  EXPECT_FALSE(std::filesystem::exists(Stored()));
  Server.World()->Of<Samples::Catalogue>().Models = whole;
  EXPECT_TRUE(GoHome());
}

TEST_F(CatalogueTest, ACallIsAnsweredEvenIfTheUpdateItTriggersFails) {
  Start();
  ASSERT_TRUE(GoHome());
  for (const char* path :
       {"/model/getBackendModelVersion", "/model/listModels/", "/model/listFixedCampaignModelsV2/"}) {
    App->FramesUntil([] { return false; }, 500);  // until all other calls have ended
    Rename(path);
    Server.InjectFault(path, Samples::Fault::Fails, 100);
    auto hasResponse = std::make_shared<bool>();
    Models()->ListGameEnergies([hasResponse] { *hasResponse = true; });
    EXPECT_TRUE(App->FramesUntil([&] { return *hasResponse; }, 2000)) << path;
    Server.ClearFaults();
    Models()->ListGameEnergies();  // a refused call tells the game about the newer catalogue again
    EXPECT_TRUE(App->FramesUntil([&] { return Region()->Name() == path; }, 2000)) << path;
  }
}

TEST_F(CatalogueTest, ARefusedUpdateIsRepeatedOnce) {
  Start();
  ASSERT_TRUE(GoHome());
  Rename("arctic");
  // As if an even newer catalogue had been published.
  Server.Refuse("/model/listModels/", Client::TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH);
  Models()->ListGameEnergies();
  EXPECT_TRUE(App->FramesUntil([] { return Region()->Name() == "arctic"; }, 2000));
}

// The server is just changing its catalogue: it already refuses the old one, but still sends it.
TEST_F(CatalogueTest, AnUnchangedCatalogueIsNotRequestedAgainAtOnce) {
  const auto countModels = [this] {
    return std::ranges::count_if(Server.RequestedPaths(),
                                 [](const auto& path) { return path.starts_with("/model/listModels"); });
  };
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* models = dynamic_cast<Client::TListModelsResponse*>(&record)) models->DataModelVersion = "11;7";
  });
  Start();
  EXPECT_FALSE(GoHome(50));
  ASSERT_TRUE(App->FramesUntil([&] { return countModels() == 2; }));
  Play(12);
  EXPECT_EQ(countModels(), 2);
  Server.AlterResponses(nullptr);
  EXPECT_TRUE(GoHome());
  EXPECT_EQ(countModels(), 3);
  EXPECT_EQ(std::ranges::count(Server.RequestedPaths(), "/version"), 1);  // the game continues without a restart
}

// One of the server's machines returns a version that the others don't know yet.
TEST_F(CatalogueTest, ARefusedVersionIsRequestedRarely) {
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* version = dynamic_cast<Client::TString*>(&record)) version->Value = "13;0;1";
  });
  Start();
  GoHome(500);
  const int32_t before = Server.Count();
  constexpr int32_t seconds = 60;
  Play(seconds);
  EXPECT_LT(Server.Count() - before, 2 * seconds);
  Server.AlterResponses(nullptr);
  EXPECT_TRUE(GoHome());
}

}  // namespace
}  // namespace Quib
