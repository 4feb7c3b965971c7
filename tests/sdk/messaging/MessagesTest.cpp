/*
 * Runs the messaging SDK in a started app against a local server and checks it from the request to
 * the stored counts. A test usually starts the app, loads a document with Fetch and asks for a
 * message with Trigger, whose result reads "a@home " for message a at placement home and "-@home "
 * for none; Show also records an impression, so caps take effect. Prefetched holds the ids of
 * messages that are ready, and tests erase from it to make one unavailable. Starting again keeps
 * the data folder, so a second Start shows what was stored.
 */
#include "sdk/core/ClockProvider.h"
#include "sdk/core/ProvidersApi.h"
#include "sdk/messaging/InAppMessageDebugApi.h"
#include "sdk/messaging/InAppMessageJson.h"
#include "sdk/messaging/Unused/InAppMessageLoader.h"
#include "tests/sdk/messaging/StartedMessages.h"

namespace Kestrix::Messaging {
namespace {

struct MessagesTest : StartedMessages {
  std::string LastRequest() { return Server.RequestsFor("/messaging/").back().Target; }
  size_t RequestCount() { return Server.RequestsFor("/messaging/").size(); }
};

// Known is open to the tests, which change it between requests to see that attributes are read
// afresh.
struct Player : Engine::Object, IAttributesProvider {
  Engine::Any Get(const std::string& key) override { return Known[key]; }
  Engine::ValueMap GetAllAttributes() override { return Known; }
  Engine::ValueMap Known;
};

// Time stands still until a test sets Now, which makes the exact limits of dates testable.
struct GameClock : Engine::Object, IClockProvider {
  Engine::DateTime GetServerTime() const override { return Now; }
  Engine::DateTime GetDeviceTime() const override { return Now; }
  Engine::DateTime Now;
};

// ---- The request

TEST_F(MessagesTest, MessagesAreRequestedForTheCurrentPlayer) {
  Player player;
  player.Known = {{"level", 7}, {"name", "\"Ann\""}};
  // The slash in the name is sent as %2F, so the name stays within one segment of the path.
  Start("Ann/..");
  EXPECT_EQ(LastRequest(), "/messaging/v1/apps/test-key/users/Ann%2F../client/iam");
  auto request = Server.RequestsFor("/messaging/").back();
  EXPECT_EQ(request.Method, "POST");
  EXPECT_NE(request.Headers.find("Bearer secret-messaging-token"), std::string::npos);
  EXPECT_EQ(request.Body,
            R"({"packageVersion":"4.0.0","supportedMessageTypes":["TRIGGERED","RICH_MESSAGE","SYSTEM_DIALOG"],)"
            R"("device.platform":"android"})");

  ProvidersApi::SetupProvider<IAttributesProvider>(&player, true);
  // A new locale causes a request by itself, without a fetch.
  CorePackage::CoreApi->SetGameLocale("fr_FR");
  Settle();
  EXPECT_EQ(LastRequest(), "/messaging/v1/apps/test-key/users/Ann%2F../fr_FR/client/iam");
  // The name is no longer provided, yet the next body has it: attributes once sent stay with the
  // player, and new values replace old ones.
  player.Known = {{"level", 8}};
  Api().FetchInAppMessages();
  Settle();
  auto body = Engine::Json::Parse(Server.RequestsFor("/messaging/").back().Body);
  EXPECT_EQ(body["level"].ToText() + body["name"].ToText(), "8\"Ann\"");
  SignIn("Bob");
  EXPECT_FALSE(Engine::Json::Parse(Server.RequestsFor("/messaging/").back().Body).Has("name"));
  // Neither the token nor the player's id may get into the log.
  EXPECT_EQ(LogText().find("secret-"), std::string::npos);
  EXPECT_EQ(LogText().find("Ann"), std::string::npos);
}

TEST_F(MessagesTest, MessagesAreRequestedEveryFewMinutes) {
  Start();
  // The lambda keeps the last count in before. exchange returns the old count and stores the new
  // one, so with 1 and then 2 requests it yields 1.
  auto requested = [this, before = RequestCount()](double minutes) mutable {
    Wait(minutes);
    return RequestCount() - std::exchange(before, RequestCount());
  };
  // The default interval must lie between 2.9 and 3.1 minutes, and it starts again after the
  // request: another 2.9 minutes bring none.
  EXPECT_EQ(requested(2.9), 0u);
  EXPECT_EQ(requested(0.2), 1u);
  EXPECT_EQ(requested(2.9), 0u);
  auto& poller = *InAppMessagingPackage::InAppMessagePollerApi;
  // More than one minute has already passed since the last request, so with the shorter interval a
  // request is due at once.
  poller.ChangePollerTimer(1);
  EXPECT_EQ(requested(0.01), 1u);
  poller.StopInAppMessagePoller();
  EXPECT_EQ(requested(10), 0u);
  // A stopped poller doesn't prevent a fetch that is asked for directly.
  Api().FetchInAppMessages();
  EXPECT_EQ(requested(0), 1u);
  poller.StartInAppMessagePoller();
  EXPECT_EQ(requested(1.1), 1u);
  // With an empty user id the poller, though running, sends nothing.
  CorePackage::CoreApi->SetProfileUserId("");
  EXPECT_EQ(requested(10), 0u);
}

TEST_F(MessagesTest, TheResponseToTheLastRequestIsUsedInAnyOrder) {
  Start();
  Server.Serve("/messaging/", [](const LoopbackServer::Request& request) -> LoopbackServer::Page {
    const bool isFrench = request.Target.find("/fr_FR/") != std::string::npos;
    // The first request, without a locale, is held back so that its response arrives after the
    // French one. If arrival decided, "hello" would win.
    if (!isFrench) std::this_thread::sleep_for(std::chrono::milliseconds(50));
    return {Document({Message(isFrench ? "bonjour" : "hello")})};
  });
  Api().FetchInAppMessages();
  CorePackage::CoreApi->SetGameLocale("fr_FR");
  Settle();
  EXPECT_EQ(Trigger(), "bonjour@home ");
}

// ---- Parsing the response

TEST_F(MessagesTest, ADocumentIsReadAsFarAsPossible) {
  Start();
  // Numbers out of range fall back or are limited: priority -5 gives 9999, version -1 gives 0,
  // 1e300 becomes the end of the year 9999, and 1.6 seconds are rounded to 2. An unknown
  // freqOperator is tolerated, but an unknown unit or type, or an empty list of placements, drops
  // the message.
  struct {
    const char* Members;
    const char* Read;  // priority, version, dates, rules, bundle and caps; "": no message
  } cases[] = {
      {"", "9999 0 - - '' '' 0"},
      {R"("priority": -5, "version": -1)", "9999 0 - - '' '' 0"},
      {R"("priority": 0, "version": "3", "rules": "1 = 1", "bundle": 5)", "0 3 - - '1 = 1' '5' 0"},
      {R"("startDate": 1.6, "endDate": 1e300)", "9999 0 1970-01-01 00:00:02 9999-12-31 23:59:59 '' '' 0"},
      {R"("type": 1, "freqOperator": "no", "freqOptions": [{"impressions": 3, "unit": "DAY", "period": 1}])",
       "9999 0 - - '' '' 1"},
      {R"("freqOptions": [{"impressions": 3, "unit": "day"}])", ""},
      {R"("placements": [])", ""},
      {R"("placements": "home")", ""},
      {R"("name": null)", ""},
      {R"("templateId": null)", ""},
      {R"("type": null)", ""},
      {R"("type": "triggered")", ""},
      {R"("type": "LOCAL_NOTIFICATION")", ""},
      {R"("type": 77)", ""},
  };
  for (const auto& [members, read] : cases) {
    // The entries that aren't objects must be skipped without ending the reading, so "last" is
    // there in every case: two messages if a is valid, else one.
    Fetch(Document({Message("a", members), "null", "5", "[]", Message("last")}));
    auto messages = InAppMessagingPackage::InAppMessageDebugApi->GetAllCachedMessages();
    ASSERT_EQ(messages.size(), *read ? 2u : 1u) << members;
    if (!*read) continue;
    const InAppMessage& message = *messages[0];
    auto date = [](const auto& date) { return date ? date->Text("yyyy-MM-dd HH:mm:ss") : "-"; };
    EXPECT_EQ(Engine::Format("{0} {1} {2} {3} '{4}' '{5}' {6}", message.Priority, message.Version,
                             date(message.StartDate), date(message.EndDate), message.Rules, message.Bundle,
                             message.Frequency().FrequencyOptions.size()),
              read)
        << members;
  }
  Fetch(Document({Message("a", R"("endDate": 5, "freqOptions": [{"impressions": 3, "unit": "DAY", "period": 1}])")}));
  const std::string text = InAppMessagingPackage::InAppMessageDebugApi->GetAllCachedMessages()[0]->ToText();
  EXPECT_NE(text.find("Frequency: Operator: AND, Frequencies: Impressions: 3, Unit: DAY, Period: 1"), text.npos)
      << text;
  // Null is left out and the number 1.5 becomes text, while the values in a list keep their types.
  Fetch(
      Document({Message("a", R"("properties": {"text": "x", "product_id": null, "number": 1.5, "list": [1, "b"]})")}));
  auto properties = InAppMessagingPackage::InAppMessageDebugApi->GetAllCachedMessages()[0]->TemplateProperties;
  EXPECT_EQ(Engine::Json::Write(properties), R"({"text":"x","number":"1.5","list":[1,"b"]})");
}

// ---- Selection of the next message

TEST_F(MessagesTest, TheFirstMessageThatMayBeShownIsChosen) {
  Start();
  // A lower number comes first. c and a share priority 5, so the order of the document decides;
  // "elsewhere" has 1 but isn't placed at home.
  Fetch(Document({Message("c", R"("priority": 5)"), Message("b"), Message("a", R"("priority": 5)"),
                  Message("elsewhere", R"("placements": ["shop", "shop"], "priority": 1)")}));
  EXPECT_EQ(Trigger(), "c@home ");
  Fetch(Document({Message("a", R"("priority": 5)"), Message("c", R"("priority": 5, "placements": ["shop"])"),
                  Message("elsewhere", R"("placements": ["home"], "priority": 5)")}));
  EXPECT_EQ(Trigger() + Trigger("shop") + Trigger("nowhere"), "a@home c@shop -@nowhere ");
  // The message stays known and active but is no longer ready, so the next one for home is taken.
  Prefetched->erase("a");
  EXPECT_EQ(Trigger(), "elsewhere@home ");
  EXPECT_TRUE(Api().InAppMessageIsActive("a") && !Api().InAppMessageIsPrefetched("a") && Api().InAppMessageExists("a"));
  EXPECT_FALSE(Api().InAppMessageIsActive("b") || Api().InAppMessageIsPrefetched("b") || Api().InAppMessageExists("b"));
}

TEST_F(MessagesTest, TheDebugApiSaysWhyAMessageIsNotShown) {
  Start();
  // With a moving clock, "open" would soon have ended: both its dates are the current second,
  // which also shows that both limits are inclusive.
  GameClock clock;
  clock.Now = Now;
  ProvidersApi::SetupProvider<IClockProvider>(&clock, true);
  const std::string now = std::to_string(int64_t(Now.UnixSeconds()));
  Fetch(Document(
      {Message("open", R"("endDate": )" + now + R"(, "startDate": )" + now),
       Message("early", R"("startDate": 4000000000)"), Message("late", R"("endDate": 5)"),
       Message("ruled", R"("rules": "User:level > 3 AND 1 = 1")"), Message("missing"),
       Message("capped", R"("freqOptions": [{"impressions": 1, "unit": "DAY", "period": 1},
                                                       {"impressions": 1, "unit": "SESSION"},
                                                       {"impressions": 9, "unit": "TOTAL"}])")},
      R"({"id": "busy", "name": "", "freqOptions": [{"impressions": 1, "unit": "TOTAL"}]}, {"id": "nameless"})"));
  Prefetched->erase("missing");
  auto& debug = *InAppMessagingPackage::InAppMessageDebugApi;
  auto reported = [&](const std::string& placement) {
    std::string text;
    for (const auto& [id, statuses] : debug.GetInAppMessagesPlacementStatus(placement)) {
      text += id + ":";
      for (const auto& status : statuses) {
        text += " " + status.Status;
        for (const std::string& value : status.Values) text += "/" + value;
      }
      text += "\n";
    }
    return text;
  };
  // One impression counts for the message and for the placement. It exhausts the DAY and SESSION
  // limits of "capped" but not the 9 of TOTAL, and it uses up the single TOTAL impression of
  // "busy".
  Api().HandleImpression({.Id = "capped", .PlacementId = "busy", .ScreenType = {}});
  EXPECT_EQ(reported("home"),
            "open: available\nearly: not-started\nlate: ended\nruled: rule-engine-imparity\n"
            "missing: not-prefetched\ncapped: freq-capped/SESSION/DAY\n");
  EXPECT_EQ(reported("nowhere"), "");
  auto info = debug.GetInAppMessageDebugInfo("ruled");
  EXPECT_EQ(info->IndividualRuleCompliance,
            (Engine::OrderedMap<std::string, bool>{{"User:level > 3", false}, {"1 = 1", true}}));
  EXPECT_TRUE(info->IsPrefetched && !debug.GetInAppMessageDebugInfo("missing")->IsPrefetched);
  EXPECT_EQ(info->Id + info->Name + info->Rules, "ruledruled's nameUser:level > 3 AND 1 = 1");
  EXPECT_EQ(debug.GetInAppMessageDebugInfo("late")->EndDate, Engine::DateTime::FromUnixSeconds(5));
  info = debug.GetInAppMessageDebugInfo("capped");
  EXPECT_EQ(info->FrequencyState.totalImpressions, 1);
  EXPECT_EQ(info->NextOpportunity.Type, FrequencyCapping::NextOpportunityType::NEXT_SESSION);
  EXPECT_FALSE(debug.GetInAppMessageDebugInfo("nobody"));

  // a has no cap of its own. The placement's impression from above has survived the new response
  // and blocks it.
  Fetch(Document({Message("a", R"("placements": ["busy"])")},
                 R"({"id": "busy", "name": "", "freqOptions": [{"impressions": 1, "unit": "TOTAL"}]})"));
  EXPECT_EQ(reported("busy"), "a: placement-freq-capped/TOTAL\n");
  Wait(0.1);
  EXPECT_EQ(debug.GetLastFetchTimestamp().Text("HH:mm"), "12:00");
}

// ---- Display

TEST_F(MessagesTest, AMessageThatNobodyShowsIsDropped) {
  Start();
  Fetch(Document({Message("a", R"("priority": 1)"), Message("b")}));
  // Without a listener a message can't be shown. The one trigger then tries a, drops it, does the
  // same with b and reports that there is none.
  Api().OnTriggeredNewInAppMessage().Clear();
  EXPECT_EQ(Trigger(), "-@home ");
  EXPECT_FALSE(Api().InAppMessageExists("a") || Api().InAppMessageExists("b"));
  Fetch(Document({Message("a", R"("endDate": 5)")}));
  Shown.clear();
  Api().ForceTriggerInAppMessage("a");
  Api().ForceTriggerInAppMessage("nobody");
  EXPECT_EQ(Shown, "-@a -@nobody ");
  EXPECT_FALSE(Api().InAppMessageExists("a"));
}

TEST_F(MessagesTest, ImpressionsAndActionsAreReported) {
  Start();
  // a ended in 1970; a forced message is shown regardless of its dates.
  Fetch(Document({Message("a", R"("endDate": 5)")}));
  Shown.clear();
  Api().ForceTriggerInAppMessage("a");
  EXPECT_EQ(Shown, "a@a ");
  namespace Vocabulary = Analytics::Vocabulary;
  MessageView view{.Id = "a",
                   .PlacementId = "home",
                   .ScreenType = Vocabulary::UIScreenType::Popup(),
                   .ScreenCategory = "HOME",
                   .FlowOrder = 3};
  Api().HandleImpression(view);
  Api().HandleAction({view, Vocabulary::UIInteractionType::Tap(), "buy", {}});
  // This message isn't known, so its impression and action are ignored and four calls give two
  // events.
  view.Id = "nobody";
  Api().HandleImpression(view);
  Api().HandleAction({view, Vocabulary::UIInteractionType::Tap(), "buy", {}});
  auto events = UiEvents(2);
  ASSERT_EQ(events.size(), 2u);
  EXPECT_EQ(Engine::Json::Write(events[0].Parameters),
            R"({"screen_id":"a","screen_name":"a's name","screen_type":"pop-up","screen_category":"HOME",)"
            R"("screen_subcategory":null,"previous_screen_category":"home","index":1,"interaction_type":"load",)"
            R"("interaction_object":"a","interaction_object_category":"display","flow_order":3})");
  EXPECT_EQ(Engine::Json::Write(events[1].Parameters),
            R"({"screen_id":"a","screen_name":"a's name","screen_type":"pop-up","screen_category":"HOME",)"
            R"("screen_subcategory":null,"previous_screen_category":"home","index":2,"interaction_type":"tap",)"
            R"("interaction_object":"buy","flow_order":3})");
}

// ---- Without the service

TEST_F(MessagesTest, MessagesAndPlacementsSurviveARoundTripThroughJson) {
  // Written without spaces and in the serializer's order of members, because the texts are
  // compared character by character.
  const std::string caps = R"("freqOperator":"OR","freqOptions":[{"impressions":2,"unit":"DAY","period":3}]})";
  const std::string message =
      R"({"id":"a","name":"n","placements":["home","shop"],"type":"RICH_MESSAGE","templateId":"t",)"
      R"("properties":{"text":"x"},"bundle":"b","rules":"1 = 1","priority":3,"version":4,"startDate":5,"endDate":6,)" +
      caps;
  const std::string placement = R"({"id":"home","name":"n",)" + caps;
  const Engine::Any document = Engine::Json::Parse(Document({message}, placement));
  EXPECT_EQ(
      InAppMessageJsonSerializer::JsonString(*InAppMessageDeserializer::GetInAppMessagesFromResponse(document)[0]),
      message);
  EXPECT_EQ(PlacementJsonSerializer::JsonString(*PlacementsDeserializer::GetPlacementsFromResponse(document)[0]),
            placement);
}

TEST_F(MessagesTest, ADebugToolCanReplaceTheService) {
  // The base class is called directly to leave out what StartedMessages::Start adds, so listening
  // and signing in follow by hand.
  StartedSdk::Start();  // the connection hasn't been enabled
  Listen();
  SignIn("Ann");
  Api().FetchInAppMessages();
  Settle();
  EXPECT_EQ(RequestCount(), 0u);
  EXPECT_EQ(Trigger(), "-@home ");

  InAppMessageLoader loader;
  FrequencyCapping::Frequency once({{1, FrequencyCapping::FrequencyUnit::DAY, 1}});
  auto early = Engine::DateTime::FromUnixSeconds(5);
  loader.AddInAppMessage(InAppMessageBuilder().AddTestInAppMessage("late", 1, "home").AddEndDate(early).Build(), true);
  // "late" has the best priority but ended in 1970, and false keeps this one from being ready, so
  // the message with priority 3 is chosen.
  loader.AddInAppMessage(InAppMessageBuilder().AddTestInAppMessage("not ready", 2, "home").Build(), false);
  loader.AddInAppMessage(InAppMessageBuilder()
                             .AddTestInAppMessage("\"a\"", 3, "home")
                             .AddStartDate(early)
                             .AddRules("1 = 1")
                             .AddFrequency(once)
                             .AddTemplateProperties({{"text", "x"}, {"list", Engine::ValueList{1}}})
                             .Build(),
                         true);
  loader.AddPlacement(PlacementBuilder().AddId("home").AddName("Home").AddFrequency(once).Build());
  loader.DelayInSeconds = 2;
  // Takes the place of the request to the server. The lambda refers to loader, which must
  // therefore live until the last fetch has been answered.
  Api().OnInAppMessagesRawServerFetched([&](IInAppMessageApi::ResponseCallback response) {
    Engine::Routines::Start(loader.LoadInAppMessages(response));
  });
  Api().OnInAppMessagesRetrieved({});
  Api().FetchInAppMessages();
  App->Frames(90);
  EXPECT_EQ(Trigger(), "-@home ");
  App->Frames(20);
  Settle();
  EXPECT_EQ(Show(), "\"a\"@home ");
  // The message and its placement both have the cap "once", so one impression blocks both and
  // leads to two status entries.
  EXPECT_EQ(Trigger(), "-@home ");
  auto info = *InAppMessagingPackage::InAppMessageDebugApi->GetInAppMessageDebugInfo("\"a\"");
  EXPECT_EQ(info.StatusFlags.at("home").size(), 2u);
  EXPECT_EQ(info.StartDate, early);
}

// ---- Counts

TEST_F(MessagesTest, CapsSurviveARestart) {
  const std::string daily = R"("freqOptions": [{"impressions": 2, "unit": "DAY", "period": 1}])";
  Server.SetMessages(
      Document({Message("a", R"("priority": 1, )" + daily), Message("b"), Message("c", R"("placements": ["shop"])")},
               R"({"id": "shop", "name": "", )" + daily + "}"));
  Start();
  EXPECT_EQ(Show() + Show("shop"), "a@home c@shop ");
  const size_t requestCount = RequestCount();
  Start();
  EXPECT_EQ(RequestCount(), requestCount + 1);
  // With the impressions from before the restart, a and the placement shop reach their daily limit
  // of 2, so b takes over at home and shop has nothing left.
  EXPECT_EQ(Show() + Show() + Show("shop") + Show("shop"), "a@home b@home c@shop -@shop ");
  Server.Remove("/messaging/");  // only the stored messages remain
  // Emptied to see whether the SDK announces stored messages again, and put back below because
  // Trigger passes over messages that aren't ready.
  const auto prefetched = std::exchange(*Prefetched, {});
  Start();
  EXPECT_TRUE(Prefetched->empty());  // the game is notified only of new messages
  *Prefetched = prefetched;
  EXPECT_EQ(Trigger() + Trigger("shop"), "b@home -@shop ");
  SignIn("Bob");
  EXPECT_EQ(Trigger(), "-@home ");
  // 1441 minutes, one more than a day, so the daily counts have expired when Ann returns.
  Wait(24 * 60 + 1);
  SignIn("Ann");
  EXPECT_EQ(Trigger() + Trigger("shop"), "a@home c@shop ");
  Api().Reset();
  Settle();
  EXPECT_EQ(Trigger(), "-@home ");
  // The restart shows that Reset has cleared the storage as well as the memory.
  Start();
  EXPECT_EQ(Trigger(), "-@home ");
}

TEST_F(MessagesTest, SessionCapsSurviveNewResponsesButNotANewPlayer) {
  Start();
  const std::string once = R"("freqOptions": [{"impressions": 1, "unit": "SESSION"}])";
  const std::string document = Document({Message("a", once), Message("b", R"("placements": ["shop"])")},
                                        R"({"id": "shop", "name": "", )" + once + "}");
  Fetch(document);
  EXPECT_EQ(Show() + Show("shop"), "a@home b@shop ");
  // The empty response removes both messages, but their counts must last for the rest of the
  // session.
  Fetch(Document({}));
  Fetch(document);
  EXPECT_EQ(Trigger() + Trigger("shop"), "-@home -@shop ");
  SignIn("Bob");
  EXPECT_EQ(Trigger() + Trigger("shop"), "a@home b@shop ");
}

}  // namespace
}  // namespace Kestrix::Messaging
