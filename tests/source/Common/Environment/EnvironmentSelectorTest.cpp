#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Environment/EnvironmentSelectorService.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Debug/Unused/EnvironmentSelectorViewModel.h"
#include "tests/support/TestScene.h"

using namespace Quib;

namespace {
struct EnvironmentSelectorTest : testing::Test, TestScene {
  void AddEnvironment(const std::string& path, const std::string& text) const {
    Folder.Write("BuiltIn/data/Environments/" + path + ".txt", text);
  }
};
}  // namespace

TEST_F(EnvironmentSelectorTest, TheBuildContainsTheEnvironments) {
  AddEnvironment("default/default", "Live\r\nhttps://live.example/api\r\n");
  AddEnvironment("default/empty", "");
  AddEnvironment("default/broken", "only a name");
  AddEnvironment("feature/shop", "Shop\nhttps://shop.example");
  Load("");
  auto selector = Glidan::ServiceFactory::Instance().Resolve<EnvironmentSelectorService>();
  ASSERT_EQ(selector->GetEnvironments().size(), 2u);
  EXPECT_EQ(selector->GetEnvironmentByPrefix("shop")->EnvironmentApiEndpoint, "https://shop.example");
  EXPECT_EQ(selector->GetEnvironmentByPrefix("Shop"), nullptr);
  EXPECT_EQ(selector->GetEnvironmentByName("Live")->ToString(),
            "EnvironmentInfo [EnvironmentName=Live, EnvironmentPrefix=default, "
            "EnvironmentApiEndpoint=https://live.example/api, EnvironmentCheatApiEndpoint=]");
  const auto typed = selector->GetEnvironmentByUrl("http://10.0.0.1:80/x");
  EXPECT_EQ(typed->EnvironmentPrefix, "http1000180x");
  EXPECT_EQ(typed->EnvironmentCheatApiEndpoint, "http://10.0.0.1:80/x/cheat");

  auto& configuration = QuibServiceConfiguration::Instance();
  EXPECT_EQ(configuration.EnvironmentName, "Live");
  EXPECT_EQ(configuration.APIEndpoint, "https://live.example/api");
  configuration.BackendVersion = "7";
  QuibServiceConfiguration::SetNewConfiguration(*typed);
  EXPECT_EQ(QuibServiceConfiguration::Instance().EnvironmentPrefix, "http1000180x");
  EXPECT_EQ(QuibServiceConfiguration::Instance().BackendVersion, "UNKNOWN");
}

TEST_F(EnvironmentSelectorTest, WithoutEnvironmentsAllSettingsAreEmpty) {
  Load("");
  EXPECT_EQ(QuibServiceConfiguration::Instance().EnvironmentPrefix, "");
  EXPECT_EQ(QuibServiceConfiguration::Instance().APIEndpoint, "");
}

TEST_F(EnvironmentSelectorTest, TheDevelopersScreenHasSwitchesAndContinues) {
  AddScene("scene_initialization", R"({ "name": "Game" })");
  Load("");
  App->Frame();
  auto& screen = Engine::SceneObject::Create("Screen").Add<EnvironmentSelectorViewModel>();
  screen.ToggleOfflineTutorial();
  EXPECT_EQ(screen.OfflineTutorialText, "OFFLINE: OFF");
  screen.ToggleOfflineTutorial();
  screen.ToggleLinearTutorialEnabled();
  EXPECT_EQ(screen.OfflineTutorialText, "OFFLINE: ON");
  EXPECT_EQ(screen.RecordTutorialText, "RECORD: OFF");
  EXPECT_EQ(screen.OnRailsTutorialText, "FTUE: ON");
  screen.ToggleHighSpeedDownloads();
  EXPECT_EQ(screen.HighSpeedDownloadsText, "Bundle Download: NORMAL");
  screen.OnShowLocKeysPressed();
  EXPECT_EQ(screen.ShowLocKeysText, "SHOW LOC KEYS: ON");
  EXPECT_TRUE(std::exchange(LocalizationService::ShowLocalizationKeysOnly, false));
  App->Frames(2);
  EXPECT_EQ(Engine::Scenes::Active()->Name, "scene_initialization");
  EXPECT_EQ(Problems(), "");
}
