// Content that is published during the game is loaded at the next start.
#include "app/samples/game/ModePlayer.h"
#include "engine/core/Json.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Content/OnlineTutorialContentManager.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Features/Start/ContentSteps.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct NewContentTest : StartedGame {
  static constexpr const char *Version = "next", *News = "ftue/news";

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    ContentHost& host = Server.Content();
    host.PublishTexts(Version, AllTexts());
    PublishBundles(host, Version);
    auto list = QuibStaticContentManager::Instance().GetManager<OnlineTutorialContentManager>()->GetContent();
    list.BundleEntryList.push_back(std::make_shared<BundleEntry>(News, 1, 1, ""));
    host.PublishList(ContentHost::Types::FtueBundles, Version, Engine::Json::Write(list));
    Server.AlterResponses([](Client::TBase& record) {
      auto* response = dynamic_cast<Client::TGetGameContentVersionConfigResponse*>(&record);
      if (!response) return;
      for (auto& [type, version] : response->GameContentInfo->GameContentVersion) {
        if (type != Client::TEGameContentType::BATTLE_HISTORY_CDN_PATH) version = Version;
      }
    });
  }
  static bool HasNews() { return AssetBundleManager::Instance().FindInCatalog(News) != nullptr; }
};

TEST_F(NewContentTest, NewContentIsAvailableAfterARestart) {
  EXPECT_FALSE(HasNews());
  Reset();
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(HasNews());
}

TEST_F(NewContentTest, StoredContentLeadsHomeEvenIfTheHostDoesNotRespond) {
  ContentStallSeconds = 600;  // only the test ends the wait, however busy the machine is
  const std::string list = ContentHost::ListPath(ContentHost::Types::AssetBundles, Version);
  const std::string last = "/battle/retry/evaluate";  // home waits for this response
  Server.InjectFault(list, Samples::Fault::Swallowed, 1000);
  for (const std::string& path : {list, std::string("/localization/"), last}) Server.DelayResponses(path, 600'000);
  const auto letGo = [this](const std::string& path) {
    const int32_t held = LoopbackServer::Withheld::Count;
    Server.DelayResponses(path, 0);
    EXPECT_TRUE(WaitInRealTime([held] { return LoopbackServer::Withheld::Count < held; }));
  };
  Reset();
  Wait(30);
  EXPECT_TRUE(UpdateStaticContent::HasContinuedWithoutUpdate());
  letGo(list);  // the connection breaks before the player is home
  Wait(1);
  EXPECT_FALSE(IsHome());
  letGo(last);
  Wait(5);
  EXPECT_TRUE(Shows("HOME")) << Texts();
  Server.ClearFaults();  // the server can't end while it holds back a response
}

// The list of bundles fails to load. The others arrive while the player reads that the start has failed.
TEST_F(NewContentTest, BattlesWorkAfterAStartThatFailedOverNewContent) {
  Server.InjectFault(ContentHost::ListPath(ContentHost::Types::AssetBundles, Version), Samples::Fault::Fails, 1000);
  Server.DelayResponses(ContentHost::ListPath(ContentHost::Types::StatsBundles, Version), 600'000);
  Reset();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("The game needs to restart."); })) << Texts();
  bool haveCome = false;
  QuibStaticContentManager::Instance().UpdateStaticContentFinished.Add([&](auto&, auto&) { haveCome = true; });
  Server.ClearFaults();
  ASSERT_TRUE(WaitInRealTime([&] { return haveCome; }));
  ASSERT_TRUE(GoHome());
  ModePlayer::Begin("campaign");
  EXPECT_TRUE(App->FramesUntil([] { return UIManagerUtils::IsAtUIState(UIStateConstants::END_MATCH_ANY); }, 4000))
      << Texts();
}

}  // namespace
}  // namespace Quib
