// Tests the settings of a run on a test farm, and the addresses of the tool's services.
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "engine/device/Bridge.h"
#include "sdk/qa/AutomationConfigProvider.h"
#include "sdk/qa/PandrelSettings.h"
#include "tests/support/TestFolder.h"

namespace Kestrix::Pandrel {

using Engine::Bridge;

// App is declared last and so destroyed first, while the folder with its assets still exists.
struct AutomationConfigTest : testing::Test {
  AutomationConfigTest() {
    Folder.Write("BuiltIn/Glimmet Settings.asset",
                 R"({ "type": "PandrelSettings", "_defaultPandrelServicesApiRoot": "https://qa.test/" })");
    App.emplace(Engine::ApplicationSettings{.Assets = Folder.Path});
    App->Start();
    // Holds a pointer to Extras, not a copy, so a test can change the intent after the app has
    // started. A missing name gives an empty value, while "deviceUdid" throws.
    Bridge::SetResponder("Activity.getIntent.getStringExtra", [extras = &Extras](const Engine::BridgeCall& call) {
      const std::string name = call.Arguments[0].ToText();
      if (name == "deviceUdid") throw Engine::Error("no intent");
      return extras->contains(name) ? Engine::Any(extras->at(name)) : Engine::Any();
    });
  }
  std::map<std::string, std::string> Extras;
  TestFolder Folder;
  std::optional<Engine::Application> App;
};

TEST_F(AutomationConfigTest, TheTestFarmConfiguresTheAppByItsStartIntent) {
  // The run id holds a backslash before each space, as a shell would need it; RunId removes them.
  // The address gets its missing slash at the end.
  Extras = {{"automationRunNumber", "3"}, {"runId", "a\\ long\\ run"}, {"glimmetBaseUrl", "https://farm.test"}};
  MobileAutomationConfigProvider provider;
  EXPECT_EQ(provider.AutomationRunNumber(), 3);
  EXPECT_EQ(provider.RunId(), "a long run");
  EXPECT_EQ(provider.GlimmetBaseUrl(), "https://farm.test/");
  EXPECT_EQ(provider.DeviceUdid() + provider.DeviceUdid(), "");
  // Four names were read, one request each. DeviceUdid was asked for twice, but its failure is
  // remembered as an empty text.
  EXPECT_EQ(Bridge::Calls("Activity.getIntent.getStringExtra").size(), 4u);  // failed requests aren't repeated
  EXPECT_EQ(Engine::Log::Lines().back().Text, "Pandrel: Failed to load variable 'deviceUdid': no intent");

  Extras = {{"automationRunNumber", "3rd"}};
  // A new provider is needed, because the first one keeps the values it has read. "3rd" is not
  // read as 3 but gives 0, and the missing address falls back to the one in the settings.
  MobileAutomationConfigProvider other;
  EXPECT_EQ(other.AutomationRunNumber(), 0);
  EXPECT_EQ(other.GlimmetBaseUrl(), "https://qa.test/");
}

TEST_F(AutomationConfigTest, AConfiguredAddressIsKept) {
  Extras = {{"glimmetBaseUrl", "https://farm.test"}};
  AutomationConfigProvider::SetActiveProvider(
      Engine::Owned<IAutomationConfigProvider>(new MobileAutomationConfigProvider()));
  const auto settings = PandrelSettings::Instance();
  // An address set by hand wins over the one from the farm's intent, and the custom root below
  // wins over both, after its spaces are trimmed.
  settings->SetGlimmetBaseUrl("https://mine.test");
  EXPECT_EQ(settings->GlimmetBaseUrl(), "https://mine.test/");
  settings->_customPandrelServicesApiRoot = " https://custom.test ";
  EXPECT_EQ(settings->GlimmetBaseUrl(), "https://custom.test/");
}

TEST_F(AutomationConfigTest, EachRequestForTheConfigurationCallsBack) {
  Extras = {{"automationConfigUrl", "https://farm.test/config"}};
  int64_t status = 200;
  // Replies with the requested address as the body, so the first config shows which address was
  // loaded. The status is captured by reference and can be changed between requests.
  Engine::WebRequest::SetServer([&status](const Engine::WebRequest& request) {
    return Engine::WebReply{.Result = status == 200 ? Engine::WebResult::Success : Engine::WebResult::ProtocolError,
                            .Status = status,
                            .Body = Engine::Bytes(request.Url.begin(), request.Url.end()),
                            .Error = "HTTP 500"};
  });
  MobileAutomationConfigProvider farm;
  std::vector<std::string> configs;
  const auto requestConfig = [&](IAutomationConfigProvider& provider) {
    Engine::Routines::Start(
        provider.GetAutomationConfig([&](const std::string& config) { configs.push_back(config); }));
    App->Frames(5);
  };
  requestConfig(farm);
  status = 500;
  requestConfig(farm);
  EXPECT_EQ(Engine::Log::Lines().back().Text,
            "Pandrel: Failed to download automation config from [https://farm.test/config]: HTTP 500");
  // This provider is not set up by the test and must call back too, if only with an empty text. A
  // caller waiting for the callback would otherwise never go on.
  requestConfig(AutomationConfigProvider::ActiveProvider());
  EXPECT_EQ(configs, (std::vector<std::string>{"https://farm.test/config", "", ""}));
}

TEST_F(AutomationConfigTest, TheKeyOfTheCollectorMustBeAGuid) {
  const std::string dashed = "3b9e07c4-d25a-61f8-e04d-7c923B9E07C4";
  // Accepted are the dashed form, the same in a pair of braces, and 32 digits without dashes, in
  // upper or lower case. A single brace, an extra digit and the key of fresh settings are refused.
  for (const auto& [key, isValid] : std::map<std::string, bool>{{dashed, true},
                                                                {"{" + dashed + "}", true},
                                                                {"3b9e07c4d25a61f8e04d7c923b9e07c4", true},
                                                                {"{" + dashed, false},
                                                                {dashed + "0", false},
                                                                {PandrelSettings()._projectHalvorApiKey, false}}) {
    PandrelSettings settings;
    settings._projectHalvorApiKey = key;
    EXPECT_EQ(settings.IsAValidHalvorApiKey(), isValid) << key;
  }
}

}  // namespace Kestrix::Pandrel
