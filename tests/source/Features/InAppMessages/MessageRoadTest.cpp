// Tests the whole path of a message that has its own layout: from the publisher's service to the player's tap, and
// back.
#include "sdk/Sdk.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/ProvidersApi.h"
#include "sdk/messaging/InAppMessagingPackage.h"
#include "source/Features/InAppMessages/InAppMessageService.h"
#include "tests/support/Layouts.h"
#include "tests/support/Publisher.h"
#include "tests/support/ScreenTest.h"

namespace {

using Kestrix::CorePackage;
using Kestrix::Messaging::InAppMessagingPackage;

struct Attributes : Engine::Object, Kestrix::IAttributesProvider {
  Engine::Any Get(const std::string& key) override { return Known[key]; }
  Engine::ValueMap GetAllAttributes() override { return Known; }
  Engine::ValueMap Known;
};

// A home screen, and a service that has one message for it: a chest for players of level 10, once a day.
struct MessageRoadTest : testing::Test {
  static inline const Publisher* Host = nullptr;
  Publisher Server;
  std::optional<Player> Game;
  Attributes Ann;
  std::string Links, Untriggered;

  MessageRoadTest() {
    Host = &Server;
    Server.Folder.Write("Assets/home.scene", R"({ "type": "Scene", "objects": [ { "name": "Events", "EventSystem": {} },
      { "name": "Home", "Canvas": {}, "children": [
        { "name": "Sky", "UiRect": { "AnchorMin": [0, 0], "AnchorMax": [1, 1], "SizeDelta": [0, 0] },
          "Image": { "Color": "#2B4A7F" } },
        { "name": "Title", "UiRect": { "SizeDelta": [400, 100] }, "Label": { "Text": "Home", "FontSize": 60 } } ] } ] })");
    Kestrix::AddSdk();
    Engine::Application::AtStart(Engine::StartPhase::Registration, [] {
      Host->Connect();
      Quib::InAppMessageService::SetupMessagingConnection();
    });
  }

  void Start() {
    Game.reset();
    Game.emplace("home", Server.Settings().Assets, Server.Settings().Data);
    Kestrix::ProvidersApi::SetupProvider<Kestrix::IAttributesProvider>(&Ann, true);
    CorePackage::CoreApi->OnDeepLinkRequested().Add([this](const std::string& link) { Links += link + " "; });
    CorePackage::CoreApi->SetReadyForDeepLinks();
    auto& api = *InAppMessagingPackage::InAppMessageApi;
    api.OnNothingToTrigger().Add([this](const std::string& placement) { Untriggered += placement + " "; });
    CorePackage::CoreApi->SetProfileUserId("Ann");
    Settle();
  }
  void Settle() {
    EXPECT_TRUE(Game->App.FramesUntil([] { return Engine::PendingWork::Count() == 0; }));
    Game->Wait(0.1f);
  }
  // Returns whether the player sees that text within a second.
  bool Trigger(const std::string& text) {
    Untriggered.clear();
    InAppMessagingPackage::InAppMessageApi->TriggerInAppMessage("home");
    Game->App.FramesUntil([&] { return Player::CanRead(text) || !Untriggered.empty(); }, 50);
    return Player::CanRead(text);
  }

  std::string Reported() {  // the analytics events of the screens, one per line
    std::string reported;
    Game->App.FramesUntil([&] {
      Kestrix::Analytics::AnalyticsPackage::AnalyticsApi->Flush();
      return Server.Events("sys.ui").size() >= 2;
    });
    for (const auto& event : Server.Events("sys.ui")) {
      for (const char* name : {"interaction_type", "interaction_object", "interaction_object_category", "flow_name",
                               "flow_order", "screen_id", "screen_category", "screen_subcategory"}) {
        auto found = event.Parameters.find(name);
        reported += (found == event.Parameters.end() ? "" : found->second.ToText()) + " ";
      }
      reported.back() = '\n';
    }
    return reported;
  }

  static std::string Message(const std::string& id, const std::string& layout, const std::string& members) {
    return R"({"id": ")" + id + R"(", "name": "The )" + id + R"(", "type": "RICH_MESSAGE", "templateId": "t",
      "placements": ["home"], )" +
           members + R"(, "properties": {"render_code": )" + Engine::Json::Write(layout) + "}}";
  }
  static Engine::Color ChestAt(float x, float y) {
    const float fromMiddle = std::abs(x - 0.5f);
    if (fromMiddle < 0.06f && std::abs(y - 0.45f) < 0.12f) return {1, 0.95f, 0.6f};
    if (std::abs(y - 0.4f) < 0.03f || std::abs(fromMiddle - 0.38f) < 0.03f) return {0.95f, 0.7f, 0.2f};
    return {0.5f, 0.28f, 0.12f};
  }
  static Engine::Color CoinAt(float x, float y) {
    const float share = std::hypot(x - 0.5f, y - 0.5f) * 2;
    return share > 1      ? Engine::Color{1, 1, 1, 0}
           : share > 0.8f ? Engine::Color{0.8f, 0.5f, 0.1f}
                          : Engine::Color{1, 0.8f, 0.2f};
  }
  static Engine::Color GreenAt(float, float y) { return {0.25f, 0.75f - y * 0.3f, 0.3f}; }

  static Engine::Any Coin(const std::string& count) {
    return Element(
        "image", R"("image": "coin.png")",
        {Element("text", R"("message": ")" + count + R"(", "font": {"size": ["12", "30"]}, )" + At(0, 0, 1, 1))});
  }
  std::string Chest() {
    const Engine::ValueMap files{{"chest.png", Server.AddAsset("chest.png", Picture(240, 160, &ChestAt))},
                                 {"coin.png", Server.AddAsset("coin.png", Picture(80, 80, &CoinAt))},
                                 {"green.png", Server.AddAsset("green.png", Picture(32, 32, &GreenAt))}};
    const std::string green = R"("sprite_swap": {"id": "green", "default_resource_key": "green.png"}, )";
    const std::string white = R"("font": {"size": ["12", "36"], "color": "white"}, )";
    const auto title =
        Element("text", R"("message": "A <color='#B0561C'>golden</color> chest", "font": {"size": ["20", "48"],
        "color": "#402010", "bold": true, "shadowEnabled": true, "shadowColor": "#00000040", "shadowOffset": ["0.5", "-0.5"]}, )" +
                            At(0.28f, 0.78f, 0.72f, 0.88f));
    const auto coins =
        Element("horizontal_layout", R"("child_size": [true, true], "spacing": "20", )" + At(0.3f, 0.34f, 0.7f, 0.46f),
                {Coin("50"), Coin("100"), Coin("200")});
    const auto get = Element("button",
                             R"("size": ["260", "80"], "button_id": "get", "action": "game://shop?offer=chest", )" +
                                 green + At(0.5f, 0.24f, 0.5f, 0.24f),
                             {Element("text", R"("message": "Get it", )" + white + At(0, 0, 1, 1))});
    const auto leave =
        Element("button", R"("size": ["60", "60"], "button_type": "Close", )" + green + At(0.75f, 0.9f, 0.75f, 0.9f),
                {Element("text", R"("message": "X", )" + white + At(0, 0, 1, 1))});
    return Layout({Element("background", R"("color": "#F4E8D0", )" + At(0.25f, 0.15f, 0.75f, 0.9f)),
                   Element("background", R"("color": "#000000B0", "close_on_tap": true, )" + At(0, 0, 1, 1)), title,
                   Element("image", R"("image": "chest.png", )" + At(0.35f, 0.48f, 0.65f, 0.76f)), coins, get, leave},
                  files, "3.1", R"("flow_name": "chest")");
  }
  static constexpr const char* Limits =
      R"("priority": 2, "rules": "User:level >= 10", "freqOptions": [{"impressions": 1, "unit": "DAY", "period": 1}])";
};

TEST_F(MessageRoadTest, AMessageIsShownOncePerDay) {
  Server.SetMessages(R"({"messages": [)" + Message("chest", Chest(), Limits) + "]}");
  Ann.Known["level"] = 9;
  Start();
  EXPECT_FALSE(Trigger("Get it"));
  Ann.Known["level"] = 10;
  ASSERT_TRUE(Trigger("Get it"));
  EXPECT_FALSE(Player::CanRead("Home"));
  Game->Wait();
  Game->Tap("Get it");
  EXPECT_TRUE(Player::CanRead("Home") && !Player::CanRead("Get it"));
  EXPECT_EQ(Links, "game://shop?offer=chest ");
  EXPECT_EQ(Reported(),
            "load chest display chest_chest 0 chest home RICH MESSAGE\n"
            "tap chest-GenericButton-get  chest_chest 1 chest home RICH MESSAGE\n");
  EXPECT_FALSE(Trigger("Get it"));

  Start();
  EXPECT_FALSE(Trigger("Get it"));
  Engine::Time::SetUtc(Engine::Time::Utc() + Engine::TimeSpan::Seconds(25 * 3600));
  EXPECT_TRUE(Trigger("Get it"));
  EXPECT_EQ(Player::Problems(), "");
}

TEST_F(MessageRoadTest, AMessageWithABrokenLayoutIsSkipped) {
  const std::string first = R"("priority": 1)";
  const auto text = Element("text", R"("message": "Never seen", )" + At(0, 0, 1, 1));
  const std::string damaged = Server.AddAsset("damaged.png", "no picture");
  Server.SetMessages(
      R"({"messages": [)" + Message("unreadable", R"({"canvas": 5)", first) + "," +
      Message("missing", Layout({text}, {{"gone.png", "https://assets.publisher.test/gone.png"}}), first) + "," +
      Message("damaged", Layout({text}, {{"damaged.png", damaged}}), first) + "," +
      Message("undrawable", Layout({text, Element("image", At(0, 0, 1, 1))}), first) + "," +
      Message("chest", Chest(), Limits) + "]}");
  Ann.Known["level"] = 10;
  Start();
  EXPECT_TRUE(Trigger("Get it"));
  EXPECT_FALSE(Player::CanRead("Never seen"));
  Game->Tap("Get it");
  EXPECT_TRUE(Player::CanRead("Home"));
}

}  // namespace
