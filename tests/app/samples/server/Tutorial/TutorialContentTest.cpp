// The tutorial's content is in a bundle, without which no new player can begin.
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "source/Features/Tutorial/Unused/LocalTutorialContentManager.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct TutorialContentTest : StartedGame {
  void Begin() {
    Start();
    ASSERT_TRUE(GoHome());
  }
};

TEST_F(TutorialContentTest, MissingTutorialContentIsReported) {
  const std::string bundle = ContentHost::BundleFolder(BundleEntry::Types::FtueBundles, Samples::ContentVersion()) +
                             AssetBundlePaths::FTUE_BUNDLE_PATH;
  Server.Content().Serve(bundle, LoopbackServer::Page{"", 404});
  Start();
  EXPECT_TRUE(App->FramesUntil(
      [frame = 0]() mutable {
        for (const char* yes : {"Agree", "Accept"}) {
          if (++frame % 25 == 0 && CanRead(yes)) Touch(yes);
        }
        return CanRead("The connection was lost.");
      },
      3000));
  Samples::PublishContent(Server.Content());
  EXPECT_TRUE(GoHome());
}

TEST_F(TutorialContentTest, DamagedTutorialContentIsDownloadedAgain) {
  Begin();
  const std::string version = Service<TutorialServiceOnline>()->TutorialVersion();
  LocalTutorialContentManager local;
  local.Initialize();
  EXPECT_EQ(local.TutorialVersion(), version);
  const std::string file = AssetBundlePaths::AssetBundlesDownloadPath() + "/" + AssetBundlePaths::FTUE_BUNDLE_PATH;
  App.reset();
  ASSERT_TRUE(Engine::Files::Exists(file));
  Engine::Files::Write(file, "<html>Welcome to our hotel</html>");
  Begin();
  EXPECT_EQ(Service<TutorialServiceOnline>()->TutorialVersion(), version);

  const std::string list = Engine::Device().DataFolder + "/game_content/tutorial/tutorial.data";
  App.reset();
  std::string text = Engine::Files::ReadText(list);
  text.replace(text.find("LocalPath"), 1, "X");  // the list no longer contains the content's path
  Engine::Files::Write(list, text);
  Begin();
  EXPECT_EQ(Service<TutorialServiceOnline>()->TutorialVersion(), version);
}

}  // namespace
}  // namespace Quib
