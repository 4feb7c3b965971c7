// From the first frame to home, against a server.
#include <gtest/gtest.h>
#include <malloc.h>

#include "app/samples/game/ContentHost.h"
#include "client/ThriftConvert.h"
#include "engine/Application.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/net/WebRequest.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/account.h"
#include "protocol/geolocation.h"
#include "protocol/profile_requests.h"
#include "source/Common/Content/BundleContentIO.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/BattleData/BattleDataImporter.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Services/BaseLoadingStep.h"
#include "tests/support/GameServer.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

using Client::Answer;

// A small game's whole content.
struct GameContent : ContentHost {
  using Statuses = BundleEntry::Statuses;
  // Declared before Battle, whose initializer already needs the path.
  TestFolder Folder;
  BattleDataImporter::Assets Battle = BattleDataImporter::Import("Assets/Samples/battle", Folder.Path + "/assets");

  GameContent() {
    PublishTexts("1", "bt_agree,Agree\nloadaccount,Who are you?");
    std::string manifest =
        Folder.Write("AssetBundleManifest.asset", R"({ "type": "BundleManifest", "Bundles": { "android": [] } })");
    Publish(Types::AssetBundles, "android", {manifest});
    Publish(Types::SkillsBundles, "staticcontent/skillbundle", Battle.Skills);
    Publish(Types::StatsBundles, "staticcontent/statsbundle", Battle.Stats);
    PublishList(Types::FtueBundles, "1", R"({"BundleEntryList": []})");
  }
  // Packs the assets, serves the bytes under version 1 and publishes a list with one entry for
  // them. Each call packs to the same path in the folder, so the bytes are read back before the
  // next call.
  void Publish(Types type, const std::string& name, const std::vector<std::string>& assets) {
    Engine::Bundle::Pack(Folder.Path + "/bundle", assets);
    std::string bundle = Engine::Files::ReadText(Folder.Path + "/bundle");
    Serve(BundleFolder(type, "1") + name, Page{bundle});
    // The checksum is taken over the packed bytes as they are served, so list and download agree.
    uint32_t check = Engine::Crc32({bundle.begin(), bundle.end()});
    auto entry = std::make_shared<BundleEntry>(name, check, check, "h");
    entry->Status = Statuses::InitialContent;
    entry->Size = int32_t(bundle.size());
    BundleEntryListContainer list;
    list.BundleEntryList.push_back(entry);
    PublishList(type, "1", Engine::Json::Write(list));
  }
};

struct StartTest : testing::Test {
  // The host outlives each application, so its content and counts span several starts in one test.
  // App is declared last and is therefore destroyed first, while the host still exists.
  GameContent Host;
  TestFolder Folder;
  std::optional<Engine::Application> App;

  StartTest() {
    Host.Serve("/version", {"1.0.7"});
    // Must name the version under which GameContent published its bundles.
    Host.Serve("/content/getGameContentVersionConfig", {Answer(Versions("1"))});
    Client::TTermsOfServiceResponse terms;
    terms.TOfSVersion = "3";
    Host.Serve("/tos/version", {Answer(terms)});
    Client::TLoginV2Response login;
    login.AccessToken->Key = "token";
    login.Credentials->Owner = "player-1";
    login.Credentials->Login = "login";
    login.Credentials->Password = "password";
    login.SocialProfile->PlayerName = "Ann";
    Host.Serve("/authentication/v2/login", {Answer(login)});
    Client::TBoolean isValid;
    isValid.Value = true;
    Host.Serve("/authentication/v2/checkAccessTokenExpiration", {Answer(isValid)});
    // 204 means no content: the server has no player to return, and the start has to go on without
    // one.
    Host.Serve("/player/v1/getPlayer", {"", 204});
    Client::TGeolocationIsFromEUResponse place;
    place.IsFromEU = false;
    Host.Serve("/geolocation/isFromEU", {Answer(place)});
  }
  void Start() {
    // The old application has to be gone before the framework is added again; emplace alone would
    // destroy it only after that.
    App.reset();
    Morvent::AddFramework();
    // The data folder is the same for each start, so a second one finds what the first has saved.
    App.emplace(Engine::ApplicationSettings{.Data = Folder.Path, .FirstScene = SceneConstants::SCENE_BOOTSTRAP});
    App->Start();
    // The game's own addresses are led to the test's host before the test runs a frame.
    Engine::WebRequest::Route("http://localhost:8080", Host.Address());
    Engine::WebRequest::Route("https://cdn/", Host.Address() + "/");
  }
  static bool Shows(const std::string& state) {
    const auto states = Morvent::UIManager::Instance().CurrentStates();
    return std::ranges::find(states, state) != states.end();
  }
  bool UntilShown(const std::string& state) {
    return App->FramesUntil([&] { return Shows(state); }, 3000);
  }
  bool UntilHome() {
    // Stricter than UntilShown: the home scene must be loaded and the loading scene gone as well.
    // The scene manager is resolved anew each time, because a reset replaces it and it may be null
    // for a while.
    return App->FramesUntil(
        [&] {
          auto scenes = Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>(true);
          return scenes && scenes->IsSceneLoaded(SceneConstants::SCENE_HOME) && Shows("HOME") &&
                 !scenes->IsSceneLoaded(SceneConstants::SCENE_LOADING);
        },
        3000);
  }
  static void Tap(const std::string& name) {
    for (auto* label : Engine::Scenes::FindAll<Engine::Label>()) {
      // Goes by the name of the label's object, not by its text, and stops at the first match.
      if (label->Owner().Name == name) return Engine::EventSystem::Tap(label->Owner());
    }
    ADD_FAILURE() << "There is no " << name;
  }
};

TEST_F(StartTest, AFirstStartAsksForTheTermsAndALaterOneKnowsThePlayer) {
  Start();
  ASSERT_TRUE(UntilShown("TERMS_OF_SERVICE_POPUP"));
  App->Frames(10);
  Tap("Agree");
  EXPECT_TRUE(UntilShown("HOME"));
  EXPECT_EQ(AccountSystem::Instance().Owner(), "player-1");
  Start();
  EXPECT_TRUE(UntilShown("HOME"));
  // The host counts across both starts, so the second one came home without another login.
  EXPECT_EQ(Host.Count("/authentication/v2/login"), 1);
  EXPECT_EQ(AccountSystem::Instance().Name(), "Ann");
}

// Whatever a start leaves behind would add up.
TEST_F(StartTest, TheGameComesHomeAfterAHundredResetsAndOutOfEachStep) {
  Start();
  UntilShown("TERMS_OF_SERVICE_POPUP");
  App->Frames(10);
  Tap("Agree");
  ASSERT_TRUE(UntilHome());
  std::string stoppedAt;
  int32_t steps = 0;
  size_t memory = 0;
  for (int32_t reset = 0; reset < 100; ++reset) {
    Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>()->ResetGame();
    int32_t passed = 0;
    bool isInterrupted = false;
    App->Frames(2);
    // Round n resets the game again when step n, counted from 0, begins: in round 3, three steps
    // pass and the fourth is cut off, which sets steps to 4. Once n reaches the number of steps,
    // the loading runs through, so steps ends as their count.
    Morvent::MessageRouter::AddListener<LoadingStepStartedMessage>([&](const LoadingStepStartedMessage& message) {
      if (passed++ != reset || isInterrupted) return;
      isInterrupted = true;
      steps = reset + 1;
      stoppedAt = Engine::TypeName(typeid(*message.Step));
      Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>()->ResetGame();
    });
    ASSERT_TRUE(UntilHome()) << "reset " << reset << ", " << stoppedAt;
    // Logged lines would pile up and count as growth.
    Engine::Log::Clear();
    // Measured after round 50, when one-time allocations have had time to happen. Up to the last
    // round, 99, there are 49 more, hence the divisor below.
    if (reset == 50) memory = mallinfo2().uordblks;
  }
  EXPECT_GE(steps, 15);
  EXPECT_LT((mallinfo2().uordblks - memory) / 49, 6000u);  // the server's notes of the requests
}

}  // namespace
}  // namespace Quib
