// Tests messages with their own layout, and those shown by the device.
#include "engine/assets/Scenes.h"
#include "engine/device/Bridge.h"
#include "sdk/canvas/CanvasNode.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "sdk/messaging/InAppMessageDebugApi.h"
#include "sdk/messaging/SystemDialogApi.h"
#include "tests/sdk/messaging/StartedMessages.h"

namespace Kestrix::Messaging {
namespace {

// ---- Layouts

// Draws a layout named "good"; fails to parse "unreadable" and to draw any other.
struct Drawer : Engine::Object, Canvas::ISchemaParserApi, Canvas::ISchemaRenderApi {
  // Notes the schema before judging it, so Schemas also lists the layouts that fail, in the order
  // they were tried. A message rejected before parsing leaves no line.
  void ParseSchema(const std::string& id, const std::string& schema, Engine::Callback<void(Canvas::SchemaRef)> callback,
                   Engine::Callback<void()> failureCallback) override {
    Schemas += schema + "\n";
    if (schema == "unreadable") return failureCallback();
    auto parsed = std::make_shared<Canvas::SchemaContainerRender>();
    parsed->Id = id;
    parsed->FlowName = schema.starts_with("good flow") ? "flow" : "";
    parsed->Context = schema;
    callback(parsed);
  }
  void Render(Canvas::SchemaRef schema, Engine::Callback<void()> successCallback,
              Engine::Callback<void()> failureCallback) override {
    Engine::RunOnMainThread(schema->Context.starts_with("good") ? successCallback : failureCallback, true);
  }
  void CloseCanvas() override {}
  // Keeps the success callback so that a test can hold a download back: with AreFilesSlow set,
  // nothing happens until the test calls OnFilesCome itself.
  void PrefetchSchemaResources(Canvas::SchemaRef, Engine::Callback<void()> onSuccess,
                               Engine::Callback<void()>) override {
    OnFilesCome = std::move(onSuccess);
    if (!AreFilesSlow) OnFilesCome();
  }
  void AddSpriteSwap(const std::string&, const Canvas::SpriteSwap&) override {}
  void DeleteSpriteSwap(const std::string&) override {}
  void SetDefaultButton(Canvas::ButtonType, const std::string&) override {}
  void SetFont(Engine::Ref<Engine::Font>) override {}
  void SetSpriteAsset(Engine::Ref<Engine::Atlas>) override {}
  void ChangeSortOrder(int32_t) override {}
  Engine::Event<const std::string&>& OnCanvasOpen() override { return _onOpen; }
  Engine::Event<const std::vector<std::string>&, Canvas::CanvasCloseReason>& OnCanvasClosed() override {
    return _onClosed;
  }
  std::string Schemas;
  bool AreFilesSlow = false;
  Engine::Callback<void()> OnFilesCome;

 private:
  Engine::Event<const std::string&> _onOpen;
  Engine::Event<const std::vector<std::string>&, Canvas::CanvasCloseReason> _onClosed;
};

struct Reporter : Engine::Object, ErrorReporter::IErrorReporterApi {
  void Log(const std::string&, const std::string&, const Filter&) override {}
  void SetCustomData(const std::string&, const std::string&, const std::string&, const Filter&) override {}
  void ReportException(std::exception_ptr error, const std::string&, const Engine::ValueMap&, const Filter&) override {
    Reports.push_back(Engine::ErrorText(error));
  }
  void ReportError(const std::string&, const std::string& text, const std::string& type, const Filter&) override {
    Reports.push_back(type + ": " + text);
  }
  std::vector<std::string> Reports;
};

// Covers the kinds of answer a lookup can give: "broken" throws, "title" returns a text that
// contains a tag itself, "empty" is found but blank, and unknown keys give nullopt.
struct Texts : Engine::Object, IInAppMessageResourceProvider {
  std::optional<std::string> GetStringResourceForKey(const std::string& key) override {
    if (key == "broken") throw Engine::Error("No text today.");
    if (key == "title") return "{{name}}!";
    return key == "name" ? std::optional("Ann") : key == "empty" ? std::optional("") : std::nullopt;
  }
};

struct RichMessagesTest : StartedMessages {
  // The code is inserted as raw JSON, so "[1]" becomes an array while "\"good\"" becomes a text.
  // The members follow the closing brace of the properties and therefore have to start with a
  // comma.
  static std::string Rich(const std::string& id, const std::string& code, const std::string& members = "") {
    return Message(id, R"("type": "RICH_MESSAGE", "properties": {"render_code": )" + code + "}" + members);
  }
  void Start() {
    StartedMessages::Start();
    Canvas::CanvasPackage::SchemaParserApi = &Canvas;
    Canvas::CanvasPackage::SchemaRenderApi = &Canvas;
    ErrorReporter::ErrorReporterPackage::ErrorReporterApi = &Errors;
    InAppMessagingPackage::ExternalProvidersApi->RegisterInAppMessageResourceProvider(&Words);
  }
  // Returns each layout tried, one per line, followed by what the game was told. A rich message
  // that is drawn adds nothing to Shown, so a plain "good\n" means success, and "-@home " at the
  // end means that no message was left to show.
  std::string Drawn() {
    Canvas.Schemas.clear();
    std::string shown = Trigger();
    App->Frames(20);  // after each failed layout, the next one follows one frame later
    return Canvas.Schemas + Shown;
  }
  Drawer Canvas;
  Reporter Errors;
  Texts Words;
};

TEST_F(RichMessagesTest, AFailedMessageIsReplacedByTheNextOne) {
  Start();
  // Messages a to d fail before parsing: an array as code, no properties, an empty code, and a tag
  // whose text throws. Then e fails in the parser, f in the renderer, and g is drawn, so only the
  // last three reach Schemas.
  const std::string document = Document({Rich("a", "[1]"), Message("b", R"("type": "RICH_MESSAGE")"), Rich("c", "\"\""),
                                         Rich("d", "\"{{broken}}\""), Rich("e", "\"unreadable\""),
                                         Rich("f", "\"undrawable\""), Rich("g", "\"good\"")});
  Fetch(document);
  EXPECT_EQ(Drawn(), "unreadable\nundrawable\ngood\n");
  auto failed = [](const std::string& id, const std::string& why) {
    return "error: [MESSAGING SDK] RichMessageService: Failed to trigger Rich Message " + id + " with error:\n" + why;
  };
  const std::string noCode = "Rich Message without valid render code.";
  EXPECT_EQ(Errors.Reports,
            (std::vector<std::string>{failed("a", noCode), failed("b", noCode), failed("c", noCode),
                                      failed("d", "No text today."), failed("e", "Failed to parse Rich Message."),
                                      failed("f", "Failed to render Rich Message.")}));
  // A failed message is gone until the next fetch, which lists it again as inactive. The second
  // Drawn therefore goes straight to g without trying a to f again.
  EXPECT_FALSE(Api().InAppMessageExists("a"));
  Fetch(document);
  EXPECT_TRUE(Api().InAppMessageExists("a") && !Api().InAppMessageIsActive("a"));
  EXPECT_EQ(InAppMessagingPackage::InAppMessageDebugApi->GetInAppMessagesPlacementStatus("home")["a"][0].Status,
            "trigger-failed");
  EXPECT_EQ(Drawn(), "good\n");
  Canvas::CanvasPackage::SchemaParserApi = {};
  EXPECT_EQ(Drawn(), "-@home ");
}

TEST_F(RichMessagesTest, ADrawnMessageIsCountedAndStartsItsFunnel) {
  Start();
  // The limit of one impression per session moves each trigger on: a, then b, then nothing. If
  // drawing were not counted, a would come back every time.
  Fetch(Document({Rich("a", "\"good\"", R"(, "freqOptions": [{"impressions": 1, "unit": "SESSION"}])"),
                  Rich("b", "\"good flow\"", R"(, "freqOptions": [{"impressions": 1, "unit": "SESSION"}])")}));
  Prefetched->clear();  // the game has no data to download for it
  auto& funnel = *Analytics::AnalyticsPackage::FunnelTrackingApi;
  EXPECT_EQ(Drawn() + funnel.FunnelName(), "good\n");
  EXPECT_EQ(Drawn(), "good flow\n");
  // Joined without separators: funnel "flow", screen id "b", screen name "b's name", category
  // "home", subcategory "RICH MESSAGE" and previous category "home".
  EXPECT_EQ(funnel.FunnelName() + funnel.ScreenId() + funnel.ScreenName() + funnel.ScreenCategory() +
                funnel.ScreenSubcategory() + funnel.PreviousScreenCategory(),
            "flowbb's namehomeRICH MESSAGEhome");
  EXPECT_EQ(Drawn(), "-@home ");
}

TEST_F(RichMessagesTest, AMessageThatIsLoadingIsNotShownTwice) {
  Start();
  const std::string everywhere = R"(, "placements": ["home", "shop"])";
  Fetch(Document({Rich("a", "\"undrawable\"", everywhere), Rich("b", "\"good\"", everywhere)}));
  Canvas.Schemas.clear();
  // No frame runs between the triggers, so the later ones arrive while a message is still loading.
  // Each layout must be tried once in total, not once per trigger.
  for (const char* placement : {"home", "shop", "home"}) Api().TriggerInAppMessage(placement);
  App->Frames(20);
  EXPECT_EQ(Canvas.Schemas, "undrawable\ngood\n");
  EXPECT_EQ(InAppMessagingPackage::InAppMessageDebugApi->GetInAppMessageDebugInfo("b")->FrequencyState.totalImpressions,
            1);
  EXPECT_EQ(Drawn(), "good\n");
}

TEST_F(RichMessagesTest, AMessageLoadedTooLateDoesNotBlockTheNextPlayer) {
  Start();
  Fetch(Document({Rich("for Ann", "\"good\"")}));
  // Keeps Ann's message loading while the player changes. Signing Bob in fetches his document, and
  // only then do Ann's files arrive; her message must be dropped and the trigger must go on to
  // Bob's.
  Canvas.AreFilesSlow = true;
  Trigger();
  Settle();
  Server.SetMessages(Document({Message("for Bob")}));
  SignIn("Bob");
  Canvas.OnFilesCome();
  App->Frames(2);
  EXPECT_EQ(Shown, "for Bob@home ");
}

TEST_F(RichMessagesTest, TagsAreReplacedByTextsOfTheGame) {
  Start();
  // Pairs of a code and its filled form. An inserted text is not searched again, so "{{title}}"
  // ends as "{{name}}!". Only the innermost two braces belong to a tag: "{{{name}}}" keeps one
  // brace on each side. Names with spaces, empty names and unclosed tags stay as written, and a
  // blank text counts as missing.
  const std::pair<const char*, const char*> cases[] = {
      {"good", "good"},
      {"{{title}}, {{name}}{{name}}", "{{name}}!, AnnAnn"},
      {"{{{name}}} {{{{name}}", "{Ann} {{Ann"},
      {"{{a b}} {{}} {{name} }} {{name", "{{a b}} {{}} {{name} }} {{name"},
      {"{{empty}} {{no-Such_1}}", "not_found not_found"},
  };
  for (const auto& [code, filled] : cases) {
    Fetch(Document({Rich(code, Engine::Json::Write(Engine::Any(code)))}));
    // Drawn() is evaluated before the argument of substr, so find sees the new Schemas. Cutting at
    // the first line end drops the "-@home " that follows when a layout fails to draw.
    EXPECT_EQ(Drawn().substr(0, Canvas.Schemas.find('\n')), filled);
  }
  ASSERT_GE(Errors.Reports.size(), 2u);
  const std::string message = " key in Rich Message {{empty}} {{no-Such_1}}, triggered in home.";
  // The very last report is about the failed drawing of "not_found not_found"; the two before it
  // name the missing tags in the order of the text.
  EXPECT_EQ(Errors.Reports.end()[-3], "KeyNotFoundError: Can't find substitute tag for empty" + message);
  EXPECT_EQ(Errors.Reports.end()[-2], "KeyNotFoundError: Can't find substitute tag for no-Such_1" + message);
  InAppMessagingPackage::ExternalProvidersApi->RegisterInAppMessageResourceProvider({});
  Errors.Reports.clear();
  // The null entry costs one report during the fetch but does not keep the valid message out.
  Fetch(Document({Rich("good", "\"{{name}}\""), "null"}));
  EXPECT_EQ(Errors.Reports.size(), 1u);
  EXPECT_EQ(Drawn(), "not_found\n-@home ");
}

// ---- The device's dialog

struct DialogTest : StartedMessages {
  void Start() {
    StartedMessages::Start();
    CorePackage::CoreApi->OnDeepLinkRequested().Add([this](const std::string& link) { Links += link + " "; });
    CorePackage::CoreApi->SetReadyForDeepLinks();
  }
  // The last argument is the payload that the device hands back with each signal; tests take it
  // from here and return it through Report.
  static std::vector<Engine::Any> ArgumentsOfLastDialog() {
    return Engine::Bridge::Calls("com.kestrix.messaging.MessagingEventManager.showSystemDialog").back().Arguments;
  }
  static void Report(const std::string& signal, const std::string& payload) {
    Engine::Bridge::Raise("com.kestrix.engine.ICoreAndroidMessage.androidMessage",
                          {"SystemDialogNativeProxy", "OnSystemDialog" + signal, payload});
  }
  // Writes one line per event, with "-" for a missing or empty value. "load a; 1 c; f home" reads:
  // type load, object "a;", order 1, category "c;", flow "f", previous category "home".
  std::string Reported(size_t count) {
    std::string reported;
    for (const auto& event : UiEvents(count)) {
      for (const char* name : {"interaction_type", "interaction_object", "flow_order", "screen_category", "flow_name",
                               "previous_screen_category"}) {
        auto found = event.Parameters.find(name);
        std::string value = found == event.Parameters.end() ? "" : found->second.ToText();
        reported += (value.empty() ? "-" : value) + " ";
      }
      reported.back() = '\n';
    }
    return reported;
  }
  std::string Links;
};

TEST_F(DialogTest, ButtonsOfAMessageOpenTheirLinks) {
  Start();
  // The semicolons in id, category and link check that such characters come back from the payload
  // unchanged. The text of the yes button is an array, so it reaches the device as "".
  Fetch(Document({Message("a;", R"("type": "SYSTEM_DIALOG", "freqOptions": [{"impressions": 1, "unit": "TOTAL"}],
    "properties": {"title": "Hello", "message": "There", "noButtonText": "No", "yesButtonAction": "game://shop?a=1;b=%3B",
                   "screenCategory": "c;", "flowName": "f", "yesButtonText": [1]})")}));
  EXPECT_EQ(Trigger(), "");
  auto arguments = ArgumentsOfLastDialog();
  std::string payload = arguments.back().ToText();
  arguments.pop_back();
  EXPECT_EQ(Engine::Json::Write(arguments), R"(["Hello","There","","No"])");
  Report("Display", payload);
  EXPECT_EQ(Trigger(), "-@home ");
  Report("PositiveAction", payload);
  EXPECT_EQ(Links, "game://shop?a=1;b=%3B ");
  // With the message gone from the document, Action still opens the link from the payload, but
  // neither of the next two signals adds a tap to the tracked events.
  Fetch(Document({}));
  Report("Action", payload);
  Report("NegativeAction", payload);
  for (const char* foreign : {"", ";", "a;b;c;d;e;f", ";;;;;;;"}) Report("PositiveAction", foreign);
  EXPECT_EQ(Links, "game://shop?a=1;b=%3B game://shop?a=1;b=%3B ");
  EXPECT_EQ(Reported(2), "load a; 1 c; f home\ntap YesButton 2 c; f home\n");
}

TEST_F(DialogTest, ADialogOfTheGameCallsBackOnce) {
  Start();
  auto& api = *InAppMessagingPackage::SystemDialogApi;
  std::string responses;
  // The order counts up from the dialog to its button: 3 for the load, 4 for the tap. Without a
  // FlowOrder, both stay empty.
  SystemDialog dialog{.Title = "Really?", .ScreenId = "quit", .FlowOrder = 3};
  api.ShowCustomSystemDialog(dialog, [&] { responses += "yes "; }, [&] { responses += "no "; });
  std::string first = ArgumentsOfLastDialog().back().ToText();
  dialog.FlowOrder.reset();
  api.ShowCustomSystemDialog(dialog, "game://yes", "");
  std::string second = ArgumentsOfLastDialog().back().ToText();
  EXPECT_NE(first, second);
  api.ShowCustomSystemDialog(dialog, [&] { responses += "never "; }, nullptr);
  Report("PositiveAction", ArgumentsOfLastDialog().back().ToText());
  Report("Display", first);
  // Both dialogs still answer although a later one has been shown, and a repeated press brings
  // neither a second response nor a second tap.
  for (int i = 0; i < 2; ++i) Report("NegativeAction", first);
  for (int i = 0; i < 2; ++i) Report("PositiveAction", second);
  EXPECT_EQ(responses + Links, "no game://yes ");
  EXPECT_EQ(Reported(4), "tap YesButton - - - -\nload quit 3 - - -\ntap NoButton 4 - - -\ntap YesButton - - - -\n");
}

}  // namespace
}  // namespace Kestrix::Messaging
