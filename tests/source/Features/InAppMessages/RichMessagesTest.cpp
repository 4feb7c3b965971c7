// The whole road of a message that brings its own layout, from the publisher's service to the player's tap and back.
#include "sdk/Sdk.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/ProvidersApi.h"
#include "sdk/messaging/InAppMessageDebugApi.h"
#include "sdk/messaging/InAppMessagingPackage.h"
#include "source/Features/InAppMessages/InAppMessageService.h"
#include "tests/support/Layouts.h"
#include "tests/support/Player.h"
#include "tests/support/Publisher.h"

namespace RichMessagesTestWorld {

using Kestrix::CorePackage;
using Kestrix::Messaging::InAppMessagingPackage;

struct Attributes : Engine::Object, Kestrix::IAttributesProvider {
  Engine::Any Get(const std::string& key) override { return Known[key]; }
  Engine::ValueMap GetAllAttributes() override { return Known; }
  Engine::ValueMap Known;
};

// A home screen, and a service that has one message for it: a chest for players of level 10, once a day.
struct RichMessagesTest : testing::Test {
  static inline const Publisher* Host = nullptr;
  Publisher Server;
  std::optional<Player> Game;
  Attributes Ann;
  std::string Links, Untriggered;

  RichMessagesTest() {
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
    EXPECT_TRUE(Game->App.FramesUntil([] { return Engine::OpenWork::Count() == 0; }));
    Game->Wait(0.1f);
  }
  // What the player sees of it within a second.
  bool Trigger(const std::string& text) {
    Untriggered.clear();
    InAppMessagingPackage::InAppMessageApi->TriggerInAppMessage("home");
    Game->App.FramesUntil([&] { return Player::Reads(text) || !Untriggered.empty(); }, 50);
    return Player::Reads(text);
  }

  static std::string Message(const std::string& id, const std::string& layout, const std::string& members) {
    return R"({"id": ")" + id + R"(", "name": "The )" + id + R"(", "type": "RICH_MESSAGE", "templateId": "t",
      "placements": ["home"], )" +
           members + R"(, "properties": {"render_code": )" + Engine::Json::Write(layout) + "}}";
  }
  std::string Chest() {
    const auto gold = Server.AddAsset("chest.png", Picture(240, 160, [](float x, float y) -> Engine::Color {
                                        const bool isLock = std::abs(x - 0.5f) < 0.06f && std::abs(y - 0.45f) < 0.12f;
                                        const bool isBand = std::abs(y - 0.4f) < 0.03f || std::abs(x - 0.12f) < 0.03f ||
                                                            std::abs(x - 0.88f) < 0.03f;
                                        return isLock   ? Engine::Color{1, 0.95f, 0.6f}
                                               : isBand ? Engine::Color{0.95f, 0.7f, 0.2f}
                                                        : Engine::Color{0.5f, 0.28f, 0.12f};
                                      }));
    const auto button = Server.AddAsset("green.png", Picture(32, 32, [](float, float y) -> Engine::Color {
                                          return {0.25f, 0.75f - y * 0.3f, 0.3f};
                                        }));
    return Layout(
        {Element("background", R"("color": "#F4E8D0", )" + At(0.25f, 0.15f, 0.75f, 0.9f)),
         Element("background", R"("color": "#000000B0", "close_on_tap": true, )" + At(0, 0, 1, 1)),
         Element("text", R"("message": "A <color='#B0561C'>golden</color> chest",
           "font": {"size": ["20", "48"], "color": "#402010", "bold": true}, )" +
                             At(0.28f, 0.75f, 0.72f, 0.88f)),
         Element("image", R"("image": "chest.png", )" + At(0.35f, 0.38f, 0.65f, 0.72f)),
         Element("button",
                 R"("size": ["260", "80"], "button_id": "get", "action": "game://shop?offer=chest",
           "sprite_swap": {"id": "green", "default_resource_key": "green.png"}, )" +
                     At(0.5f, 0.26f, 0.5f, 0.26f),
                 {Element("text", R"("message": "Get it", "font": {"size": ["12", "36"], "color": "white"}, )" +
                                      At(0, 0, 1, 1))})},
        {{"chest.png", gold}, {"green.png", button}}, "3.1", R"("flow_name": "chest", "schema_context": "OFFERS")");
  }
  static constexpr const char* Limits =
      R"("priority": 2, "rules": "User:level >= 10", "freqOptions": [{"impressions": 1, "unit": "DAY", "period": 1}])";
};

TEST_F(RichMessagesTest, AMessageIsSeenAndTappedOnceADay) {
  Server.SetMessages(R"({"messages": [)" + Message("chest", Chest(), Limits) + "]}");
  Ann.Known["level"] = 9;
  Start();
  EXPECT_FALSE(Trigger("Get it"));
  Ann.Known["level"] = 10;
  ASSERT_TRUE(Trigger("Get it")) << Untriggered << Player::Problems();
  EXPECT_FALSE(Player::Reads("Home"));
  Game->Wait();
  Game->Tap("Get it");
  EXPECT_TRUE(Player::Reads("Home") && !Player::Reads("Get it"));
  EXPECT_EQ(Links, "game://shop?offer=chest ");
  EXPECT_FALSE(Trigger("Get it"));
}

}  // namespace RichMessagesTestWorld
