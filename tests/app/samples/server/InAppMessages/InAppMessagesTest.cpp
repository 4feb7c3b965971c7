// The publisher's messages in the game: when they are available, what they show, and what remains at home.
#include "app/samples/game/ModePlayer.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Stores.h"
#include "framework/Messaging/MessageRouter.h"
#include "sdk/messaging/InAppMessagingPackage.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/InAppMessages/InAppMessageService.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Features/LiveOps/Offers/InterstitialOfferData.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/support/Layouts.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Kestrix::Messaging::InAppMessage;
using Kestrix::Messaging::InAppMessageType;
using Kestrix::Messaging::InAppMessagingPackage;
using Message = std::shared_ptr<InAppMessage>;

// A simulated publisher's SDK with the messages that the test adds.
struct PlayedMessages : Engine::Object, Kestrix::Messaging::IInAppMessageApi {
  std::vector<Message> All;
  int32_t Fetched = 0;
  std::shared_ptr<const std::unordered_set<std::string>> Ready = std::make_shared<std::unordered_set<std::string>>();
  std::string Reported;  // the impressions and actions that the game has reported
  Engine::Callback<void(const std::vector<Message>&)> Receiver;
  Engine::Event<const std::string&, Message> Triggered;
  Engine::Event<const std::string&> Nothing;

  void Send() { Receiver(All); }
  void TriggerInAppMessage(const std::string& placement) override {
    if (!All.empty()) Triggered.Raise(placement, All[0]);
  }
  void ForceTriggerInAppMessage(const std::string&) override {}
  Engine::Event<const std::string&, Message>& OnTriggeredNewInAppMessage() override { return Triggered; }
  Engine::Event<const std::string&>& OnNothingToTrigger() override { return Nothing; }
  bool InAppMessageExists(const std::string&) const override { return false; }
  bool InAppMessageIsPrefetched(const std::string&) const override { return false; }
  bool InAppMessageIsActive(const std::string&, const std::string&) const override { return false; }
  void ChangePrefetchedMessages(std::shared_ptr<const std::unordered_set<std::string>> ids) override { Ready = ids; }
  void FetchInAppMessages() override { ++Fetched; }
  void OnInAppMessagesRawServerFetched(Engine::Callback<void(ResponseCallback)>) override {}
  void OnInAppMessagesRetrieved(Engine::Callback<void(const std::vector<Message>&)> receiver) override {
    Receiver = std::move(receiver);
  }
  void HandleImpression(const Kestrix::Messaging::MessageView& view) override {
    Reported += view.Id + " seen at " + view.PlacementId + " on " + *view.ScreenCategory + ", ";
  }
  void HandleAction(const Kestrix::Messaging::MessageAction& action) override {
    Reported += action.Id + " " + action.InteractionType.Value + " " + *action.InteractionObject;
  }
  void Reset() override {}
};

struct MessagesGame : StartedGame {
  void Start() {
    StartedGame::Start();
    // The player has enough pieces for Ember. Without this setting the popup that offers her would open first.
    PlayerPrefsPersistenceService::SetString(EPersistentDataKey::DismissedManualClaimCharacters, "ember");
  }
};

struct InAppMessagesTest : MessagesGame {
  PlayedMessages Publisher;
  Engine::Ref<InAppMessageService> Messages;

  void SetUp() override { Begin(); }
  void Begin() {
    Start();
    InAppMessagingPackage::InAppMessageApi = Engine::Ref<Kestrix::Messaging::IInAppMessageApi>(Publisher);
    ASSERT_TRUE(GoHome());
    Messages = Service<InAppMessageService>();
  }
  InAppMessage& Add(const std::string& id, Engine::ValueMap properties) {
    auto message = std::make_shared<InAppMessage>();
    message->Id = id;
    message->Type = InAppMessageType::TRIGGERED;
    message->TemplateProperties = std::move(properties);
    Publisher.All.insert(Publisher.All.begin(), message);
    return *message;
  }
  static std::string AddressOf(const std::string& picture) { return "https://cdn/" + picture; }
  std::string Icons() {
    std::string ids;
    for (const auto& icon : Messages->GetHomeIcons()) ids += icon->Id() + " ";
    return ids;
  }
};

TEST_F(InAppMessagesTest, AMessageIsReadyOnceItsPictureIsLoaded) {
  const auto blueAt = [](float, float) { return Engine::Color{0, 0, 1}; };
  Server.Content().Serve("/blue.png", LoopbackServer::Page{Picture(8, 8, +blueAt)});
  Server.Content().Serve("/damaged.png", LoopbackServer::Page{"no picture"});
  Add("broken", {{"background_image", AddressOf("damaged.png")}});  // its picture is the first to be loaded
  Add("missing", {{"background_image", AddressOf("gone.png")}});
  Add("plain", {{"title_key", "hello"}});
  Add("blue", {{"custom_background_url", AddressOf("blue.png")}});
  Add("green offer", {{"product_id", "product_wood"},
                      {"use_custom_background", "true"},
                      {"custom_background_url", AddressOf("blue.png")}});
  Add("offer", {{"product_id", "product_wood"}, {"background_image", AddressOf("never.png")}});
  Add("other", {}).Type = InAppMessageType::RICH_MESSAGE;
  Publisher.Send();
  EXPECT_EQ(*Publisher.Ready, (std::unordered_set<std::string>{"plain", "offer"}));
  App->FramesUntil([this] { return Publisher.Ready->size() == 4; });
  Play(4);
  EXPECT_EQ(*Publisher.Ready, (std::unordered_set<std::string>{"plain", "offer", "blue", "green offer"}));
}

TEST_F(InAppMessagesTest, AnOfferIsShownWhileItCanBeBought) {
  Add("offer_wood", {{"product_id", "product_wood"}, {"max_purchases", "2"}, {"has_home_icon", "true"}});
  Publisher.Send();
  App->FramesUntil([this] { return Messages->GetPaymentCounterByMessageId("offer_wood") != nullptr; });
  const auto counter = Messages->GetPaymentCounterByMessageId("offer_wood");
  ASSERT_TRUE(counter && counter->IsBuyable());
  Publisher.TriggerInAppMessage("TRIGGER-OPEN-STORE");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("PURCHASE_INTERSTITIAL"); }));
  EXPECT_EQ(Publisher.Reported, "offer_wood seen at TRIGGER-OPEN-STORE on HOME, ");
  const auto context = UIManagerUtils::GetContextForState("PURCHASE_INTERSTITIAL");
  InAppMessageData data = context.Get<InAppMessageData>();
  data.Action.ButtonName = "buy";
  Messages->RegisterAction(data);
  EXPECT_TRUE(Publisher.Reported.ends_with("offer_wood tap buy"));
  EXPECT_EQ(Icons(), "offer_wood ");

  counter->CurrentPurchases = 2;
  EXPECT_EQ(Icons(), "");
  Morvent::UIManager::Instance().DisableLayer(2);
  Publisher.TriggerInAppMessage("TRIGGER-OPEN-STORE");
  App->Frames(50);
  EXPECT_FALSE(Shows("PURCHASE_INTERSTITIAL"));
}

TEST_F(InAppMessagesTest, EachPurchaseCountsOnce) {
  const std::string path = "/store/getContextualOfferPaymentCounters";
  Add("offer_wood", {{"product_id", "product_wood"}, {"max_purchases", "2"}});
  Publisher.Send();
  App->FramesUntil([this] { return Messages->GetPaymentCounterByMessageId("offer_wood") != nullptr; });
  const auto offer = InterstitialOfferDataFactory::TryCreate(std::make_shared<InAppMessageData>(Publisher.All[0]));
  ASSERT_TRUE(offer);
  for (const int32_t left : {1, 0}) {
    bool isBought = false;
    ASSERT_TRUE(offer->Buy([&](bool bought) { isBought = bought; }));
    EXPECT_TRUE(App->FramesUntil([&] { return isBought; }));
    EXPECT_EQ(offer->RemainingPurchases(), left);
    ASSERT_TRUE(GoHome());
    Server.InjectFault(path,
                       Samples::Fault::Refused);  // otherwise the response would reveal that the second one counts
  }
}

// The server doesn't execute the purchase, but the same items arrive from elsewhere.
TEST_F(InAppMessagesTest, AnOfferStaysIfItsPurchaseFailed) {
  Add("offer_wood", {{"product_id", "product_wood"}, {"max_purchases", "1"}, {"has_home_icon", "true"}});
  Publisher.Send();
  App->FramesUntil([this] { return Messages->GetPaymentCounterByMessageId("offer_wood") != nullptr; });
  Publisher.TriggerInAppMessage("TRIGGER-OPEN-STORE");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("PURCHASE_INTERSTITIAL"); }));
  Wait(1);
  Server.InjectFault("/store/purchaseConversionProductByContextual", Samples::Fault::Fails);
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "wood", 10); });
  Tap("50");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Continue"); })) << Texts();
  Wait(1);
  Tap("Continue");
  Wait(1);
  EXPECT_TRUE(CanSee("PURCHASE_INTERSTITIAL") && CanRead("1 left")) << Texts();
  EXPECT_EQ(Icons(), "offer_wood ");
}

TEST_F(InAppMessagesTest, MessagesDoNotInterruptABattle) {
  Add("offer_wood", {{"product_id", "product_wood"}, {"max_purchases", "2"}});
  Publisher.Send();
  App->FramesUntil([this] { return Messages->GetPaymentCounterByMessageId("offer_wood") != nullptr; });
  // Without the server's response the battle doesn't begin.
  Server.InjectFault("/campaign/v2/startStageV3", Samples::Fault::Silence);
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("VADOV"); }));
  Morvent::UIManager::Instance().DisableLayer(UIManagerUtils::IsAtOnLayer("LOADING_01"));
  Publisher.TriggerInAppMessage("TRIGGER-OPEN-STORE");
  App->Frames(50);
  EXPECT_TRUE(Shows("VADOV") && !Shows("LOADING_01"));
  EXPECT_FALSE(Shows("PURCHASE_INTERSTITIAL"));
}

TEST_F(InAppMessagesTest, FailedPurchaseCountersAreRequestedAgain) {
  const std::string path = "/store/getContextualOfferPaymentCounters";
  Server.InjectFault(path, Samples::Fault::Refused);
  Add("offer_wood", {{"product_id", "product_wood"}});
  Add("offer_later", {{"product_id", "product_wood"}});
  Publisher.Send();
  App->FramesUntil([&] { return Server.Count(path) == 1; });
  Play(115);
  EXPECT_EQ(Server.Count(path), 1);
  App->FramesUntil([&] { return Server.Count(path) == 2; }, 10 * 50);
  ASSERT_TRUE(App->FramesUntil([this] { return Messages->GetPaymentCounterByMessageId("offer_wood") != nullptr; }));
  // The third call requests the counter that is still missing.
  EXPECT_TRUE(App->FramesUntil([&] { return Server.Count(path) == 3; }, 65 * 50));
}

TEST_F(InAppMessagesTest, AnIconStaysAtHomeForAWhileEvenAfterARestart) {
  int32_t changes = 0;
  Morvent::MessageRouter::AddListener<UpdateMerchandisingSlotsMessage>([&](const auto&) { ++changes; });
  Add("week", {{"has_home_icon", "true"}, {"home_icon_duration", "600"}, {"home_icon_title_key", "week"}});
  Add("day", {{"has_home_icon", "true"}});
  InAppMessage& over = Add("over", {{"has_home_icon", "true"}});
  over.EndDate = Engine::DateTime::FromUnixSeconds(double(Server.Time()) / 1000 + 60);
  Publisher.Send();
  const auto see = [this](const Message& message) {
    InAppMessageData data(message);
    Messages->RegisterImpression(data);
  };
  for (const Message& message : Publisher.All) see(message), see(message);
  EXPECT_EQ(Icons(), "over day week ");
  EXPECT_EQ(changes, 3);
  const auto icon = Messages->GetHomeIcons()[2];
  EXPECT_NEAR(double(icon->GetCurrentStateExpirationDate()), double(Server.Time()) + 600'000, 5'000);
  EXPECT_EQ(icon->TitleKey(), "week");
  over.EndDate = Engine::DateTime::FromUnixSeconds(1);
  see(Publisher.All[0]);
  EXPECT_EQ(Icons(), "day week ");
  EXPECT_EQ(changes, 4);

  Begin();
  EXPECT_EQ(Icons(), "");
  const Message day = Publisher.All[1];
  std::erase(Publisher.All, day);
  Publisher.Send();
  EXPECT_EQ(Icons(), "over week ");
  Publisher.All = {day};  // this message arrives later than the others
  Publisher.Send();
  Begin();
  Publisher.Send();
  EXPECT_EQ(Icons(), "day ");
}

TEST_F(InAppMessagesTest, AnOffersIconSurvivesAStartWithoutItsCounter) {
  Add("plain", {{"has_home_icon", "true"}});
  Add("offer_wood", {{"has_home_icon", "true"}, {"product_id", "product_wood"}, {"max_purchases", "2"}});
  PlayerPrefsPersistenceService::SetString(EPersistentDataKey::ViewedContextualOffers, "plain|offer_wood");
  const std::string path = "/store/getContextualOfferPaymentCounters";
  Server.InjectFault(path, Samples::Fault::Refused);
  for (const char* expected : {"plain ", "plain offer_wood "}) {
    Begin();
    const int32_t requestCount = Server.Count(path);
    Publisher.Send();
    App->FramesUntil([&] { return Server.Count(path) > requestCount; });
    App->FramesUntil([&] { return Icons() == expected; });
    EXPECT_EQ(Icons(), expected);
  }
}

// Several messages are waiting, some without pictures, and taps are random. The next message must always be able to
// appear.
TEST_F(InAppMessagesTest, RandomTapsNeverBlockTheNextMessage) {
  const auto blueAt = [](float, float) { return Engine::Color{0, 0, 1}; };
  Server.Content().Serve("/blue.png", LoopbackServer::Page{Picture(8, 8, +blueAt)});
  Server.Content().Serve("/damaged.png", LoopbackServer::Page{"no picture"});
  const std::vector<std::string> pictures{"blue.png", "damaged.png", "gone.png", ""};
  const std::vector<std::string> links{"fablorn://inbox", "fablorn://gamemodes/campaign", "fablorn://nowhere", "", "?"};
  const std::vector<std::string> buttons{"Go", "Close", "CloseWhole", "Poster", "OK", "Back", "Home"};
  int32_t seen = 0;
  ForEachLife(3, 100, [&](uint32_t seed) {
    std::mt19937 random(seed);
    const auto any = [&random](const std::vector<std::string>& of) { return of[random() % of.size()]; };
    Publisher.All.clear();
    // Without the server's limits there can be any number of messages.
    Server.InjectFault("/popupManager/getConfig", Samples::Fault::Refused);
    Begin();
    std::string story;
    for (int32_t tap = 0; tap < 60; ++tap) {
      if (random() % 6 == 0) {
        const std::string picture = any(pictures);
        InAppMessage& message = Add("message " + std::to_string(tap), {{"title_loc_key", std::string("mail_welcome")},
                                                                       {"button_loc_key", std::string("inbox_go")},
                                                                       {"deep_link", any(links)}});
        if (!picture.empty()) message.TemplateProperties["background_image"] = AddressOf(picture);
        if (random() % 2 == 0) message.TemplateProperties["fullscreen"] = std::string("true");
        if (random() % 5 == 0) message.EndDate = Engine::DateTime::FromUnixSeconds(double(Server.Time()) / 1000 + 2);
        Publisher.Send();
        Publisher.TriggerInAppMessage("TRIGGER-ENTER-HOME");
        story += ", message " + picture;
      }
      seen += Shows("IN_APP_MESSAGE_POPUP");
      story += TapAnything(random, buttons);
      Play(0.3);
    }
    ASSERT_TRUE(GoHome()) << story;
    Add("last", {{"title_loc_key", std::string("mail_welcome")}, {"button_loc_key", std::string("inbox_go")}});
    Publisher.Send();
    Publisher.TriggerInAppMessage("TRIGGER-ENTER-HOME");
    EXPECT_TRUE(App->FramesUntil([] { return Shows("IN_APP_MESSAGE_POPUP") && CanTap("Go"); }, 500))
        << story << Texts();
  });
  EXPECT_GT(seen, 5);
}

// ---- With the publisher's real SDK

struct MessageRulesTest : MessagesGame {
  std::string Seen;  // the titles of the messages that have opened

  void Start() {
    MessagesGame::Start();
    Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
        [this](const std::string&, const std::string& state, int32_t, const Engine::Any& context) {
          if (state == "IN_APP_MESSAGE_POPUP") Seen += context.Get<InAppMessageData>().TitleLocKey + " ";
        });
  }
};

TEST_F(MessageRulesTest, AMessageWithMatchingRulesIsShownOnceADay) {
  const char* messages = R"({"messages": [
    {"id": "masters", "name": "m", "type": "TRIGGERED", "templateId": "t", "placements": ["TRIGGER-ENTER-HOME"],
     "priority": 1, "rules": "User:player.level >= 50", "properties": {"title_loc_key": "masters"}},
    {"id": "beginners", "name": "b", "type": "TRIGGERED", "templateId": "t", "placements": ["TRIGGER-ENTER-HOME"],
     "priority": 2, "rules": "User:player.level <= 10 AND User:inventory.gold.count > 100",
     "properties": {"title_loc_key": "begin"}, "freqOptions": [{"impressions": 1, "unit": "DAY", "period": 1}]}]})";
  for (const bool isFirstTime : {true, false}) {
    Start();
    // The first game's clock was quicker than this machine's.
    if (!isFirstTime) Engine::Time::SetUtc(Engine::Time::Utc() + Engine::TimeSpan::Seconds(600));
    InAppMessagingPackage::InAppMessageApi->OnInAppMessagesRawServerFetched(
        [messages](const auto& response) { response(messages); });
    ASSERT_TRUE(GoHome());
    App->FramesUntil([&] { return isFirstTime && !Seen.empty(); }, 200);
    EXPECT_EQ(Seen, "begin ");
  }
}

TEST_F(MessageRulesTest, AMessageWithTwoMatchingTriggersIsShownOnce) {
  const char* messages = R"({"messages": [
    {"id": "hello", "name": "h", "type": "TRIGGERED", "templateId": "t",
     "placements": ["TRIGGER-LEVEL-UP", "TRIGGER-OPEN-STORE"], "priority": 1,
     "properties": {"title_loc_key": "hello"}, "freqOptions": [{"impressions": 1, "unit": "DAY", "period": 1}]}]})";
  Start();
  InAppMessagingPackage::InAppMessageApi->OnInAppMessagesRawServerFetched(
      [messages](const auto& response) { response(messages); });
  ASSERT_TRUE(GoHome());
  Play(4);
  using Interstitial = InAppMessageInterstitial;
  Interstitial::Trigger(Interstitial::InAppMessagePlacement::PlayerLevelUp);
  Interstitial::Trigger(Interstitial::InAppMessagePlacement::EnterStore);
  ASSERT_TRUE(App->FramesUntil([] { return Shows("IN_APP_MESSAGE_POPUP"); }, 200));
  Morvent::UIManager::Instance().DisableLayer(1);
  EXPECT_FALSE(App->FramesUntil([] { return Shows("IN_APP_MESSAGE_POPUP"); }, 200));
}

TEST_F(MessageRulesTest, AMessageAllowedTwiceADayIsShownTwice) {
  const char* messages = R"({"messages": [
    {"id": "hello", "name": "h", "type": "TRIGGERED", "templateId": "t", "placements": ["TRIGGER-OPEN-STORE"],
     "priority": 1, "properties": {"title_loc_key": "hello", "button_loc_key": "inbox_go"},
     "freqOptions": [{"impressions": 2, "unit": "DAY", "period": 1}]}]})";
  Start();
  InAppMessagingPackage::InAppMessageApi->OnInAppMessagesRawServerFetched(
      [messages](const auto& response) { response(messages); });
  ASSERT_TRUE(GoHome());
  Play(4);
  for (const bool comes : {true, true, false}) {
    InAppMessageInterstitial::Trigger(InAppMessageInterstitial::InAppMessagePlacement::EnterStore);
    EXPECT_EQ(App->FramesUntil([] { return CanTap("Go"); }, 200), comes);
    Morvent::UIManager::Instance().DisableLayer(1);
    Wait();
  }
}

TEST_F(MessageRulesTest, MessagesWorkAfterAReset) {
  const char* messages = R"({"messages": [
    {"id": "hello", "name": "h", "type": "TRIGGERED", "templateId": "t", "placements": ["TRIGGER-ENTER-HOME"],
     "priority": 1, "properties": {"title_loc_key": "hello"}}]})";
  Start();
  InAppMessagingPackage::InAppMessageApi->OnInAppMessagesRawServerFetched(
      [messages](const auto& response) { response(messages); });
  for (int32_t times = 0; times < 3; ++times) {
    ASSERT_TRUE(GoHome());
    EXPECT_TRUE(App->FramesUntil([&] { return !std::exchange(Seen, "").empty(); }, 400)) << times;
    Reset();
    App->FramesUntil([] { return !IsHome(); });
  }
}

}  // namespace
}  // namespace Quib
