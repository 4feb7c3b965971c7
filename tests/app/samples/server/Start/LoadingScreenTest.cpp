// The screens that are shown while the game starts, and while it loads a battle.
#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/ui/Hits.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/home_screen.h"
#include "source/Common/Components/DeactivateMainCamera.h"
#include "source/Features/Start/Loading/LoadingScreen.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Scenes/LoadingScreenFadeOutMessage.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct LoadingScreenTest : StartedGame {
  int32_t FadedOut = 0;
  std::string Camera;  // the events about the camera
  void Listen() {      // until the next reset
    Morvent::MessageRouter::AddListener<LoadingScreenFadeOutMessage>(
        [this](const LoadingScreenFadeOutMessage&) { ++FadedOut; });
    Morvent::MessageRouter::AddListener<MainCameraActiveValueChanged>(
        [this](const MainCameraActiveValueChanged& message) { Camera += message.ActiveValue ? "on " : "off "; });
  }

  void SetUp() override {
    Start();
    Listen();
    ASSERT_TRUE(GoHome());
  }
};

TEST_F(LoadingScreenTest, TheMainCameraIsOffWhileThePictureCoversIt) {
  EXPECT_TRUE(Camera.starts_with("off ") && Camera.ends_with("on ")) << Camera;
}

TEST_F(LoadingScreenTest, PicturesAlternateInTheServersOrder) {
  auto catalogue = Service<GameItemService>();
  std::vector<Client::TLoadingScreen> screens;
  for (auto [id, file, priority] :
       {std::tuple("c", "c.png", 3), {"a", "a.PNG", 1}, {"text", "b.txt", 0}, {"b", "b.png", 2}}) {
    Client::TAsset asset;
    asset.Id = asset.Name = id;
    asset.EnginePath = "Assets/" + std::string(file);
    catalogue->AddClientSideGameItem(MakeItem<GIAsset>(asset));
    auto& screen = screens.emplace_back();
    screen.AssetId = id;
    screen.Priority = priority;
  }
  auto pictures = Locator().Resolve<LoadingScreenSO>(true);
  pictures->SetupLoadingScreen(screens);
  std::string shown;
  for (int32_t i = 0; i < 4; ++i) {
    shown += pictures->GetCurrentImagePath() + " ";
    pictures->RefreshLoadingScreenImage();
  }
  EXPECT_EQ(shown, "Assets/a.PNG Assets/b.png Assets/c.png Assets/a.PNG ");
  screens.resize(2);  // only c and a are left
  pictures->SetupLoadingScreen(screens);
  pictures->RefreshLoadingScreenImage();
  EXPECT_EQ(pictures->GetCurrentImagePath(), "Assets/c.png");
  pictures->RefreshLoadingScreenImage();
  EXPECT_EQ(pictures->GetCurrentImagePath(), "Assets/a.PNG");
}

TEST_F(LoadingScreenTest, TheServersPictureReplacesTheBuiltInOne) {
  Client::TAsset asset;
  asset.Id = asset.Name = "snow";
  asset.EnginePath = "Assets/scenes/vadov/north_back.png";
  Service<GameItemService>()->AddClientSideGameItem(MakeItem<GIAsset>(asset));
  Client::TLoadingScreen screen;
  screen.AssetId = "snow";
  const auto pictures = Locator().Resolve<LoadingScreenSO>(true);
  for (const bool hasOwn : {false, true}) {
    pictures->SetupLoadingScreen(hasOwn ? std::vector{screen} : std::vector<Client::TLoadingScreen>());
    EXPECT_TRUE(App->FramesUntil([&] { return bool(pictures->GetCurrentImage()) == hasOwn; }));
    Morvent::UIManager::Instance().ChangeState("LOADING_01");
    Wait();
    const auto picture = Engine::Scenes::FindObject("ServersPicture");
    EXPECT_EQ(picture && picture->IsActiveInScene(), hasOwn);
    if (hasOwn) EXPECT_TRUE(picture->Find<Engine::Image>()->Sprite);
    Morvent::UIManager::Instance().DisableLayer(2);
    Wait();
  }
}

TEST_F(LoadingScreenTest, TheFuseWaitsForTheStartAndItsExplosionRevealsHome) {
  const auto picture = [] { return Engine::Scenes::FindObject("loading_animation"); };
  const auto burnt = [&] { return picture()->Find<Engine::Animator>()->State().NormalizedTime; };
  Wait();
  EXPECT_EQ(FadedOut, 1);
  EXPECT_FALSE(picture());  // a picture that stays would cover home
  std::filesystem::remove_all(Folder.Path);
  Start();
  Listen();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("TERMS_OF_SERVICE_POPUP"); }));
  Wait(10);
  const float before = burnt();
  EXPECT_GT(before, 0.1f);
  EXPECT_LT(before, 0.5f);
  Wait(10);
  EXPECT_EQ(burnt(), before);
  ASSERT_TRUE(GoHome());
  Wait();
  EXPECT_EQ(FadedOut, 2);
  Reset();
  ASSERT_TRUE(App->FramesUntil([] { return !IsHome(); }));
  Listen();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("LOADING_INTRO"); }));
  const auto bomb = Engine::Scenes::FindObject("Bomb");
  const auto seen = [place = Engine::EventSystem::MiddleOf(*bomb->Find<Engine::UiRect>())](size_t depth) {
    return Engine::GraphicsAt(place).at(depth).Object;
  };
  EXPECT_EQ(seen(1), bomb.Get());  // also while the town appears; only its flash covers it
  Morvent::UIManager::Instance().ChangeState("NON_CRITICAL_ERROR");
  App->Frame();
  EXPECT_EQ(seen(2), bomb.Get()) << "only the message and its background may cover it";
  ASSERT_TRUE(GoHome());
  Wait();
  EXPECT_EQ(FadedOut, 3);
  EXPECT_FALSE(picture());
}

TEST_F(LoadingScreenTest, TheEndOfTheScreenIsReportedAroundBattlesToo) {
  Wait();
  for (const int32_t earlier : {1, 2}) {
    Morvent::UIManager::Instance().ChangeState("LOADING_01");
    Wait();
    EXPECT_EQ(FadedOut, earlier);
    Morvent::UIManager::Instance().ChangeState("HOME");
    Morvent::UIManager::Instance().DisableLayer(UILayerConstants::LOADING_01_LAYER);
    Wait();
    EXPECT_EQ(FadedOut, earlier + 1);
  }
}

TEST_F(LoadingScreenTest, ATipAppearsWithTheScreenAndIsReplacedByOthers) {
  Morvent::UIManager::Instance().ChangeState("LOADING_01", Engine::Any(true));
  const auto text = [] { return Engine::Scenes::FindObject("Tip")->Find<Engine::Label>()->PlainText(); };
  EXPECT_TRUE(App->FramesUntil([&] { return !text().empty(); }, 20));
  for (int i = 0; i < 200; ++i) {
    const std::string last = text();
    Engine::Scenes::FindObject("Tip")->Find<LoadingScreenTipsViewModel>()->OnClick();
    ASSERT_NE(text(), last);
    ASSERT_FALSE(text().starts_with("LOADING_SCREEN_TIP")) << "No text: " << text();
  }
}

}  // namespace
}  // namespace Quib
