/*
 * Plays random sequences of sign-ins, restarts, fetches, dialog taps, waits and triggers, and
 * expects exactly one result for each trigger and no more impressions than a message's limit. Step
 * picks an action; FetchAny loads a random document and notes in IsWhole whether it was left
 * undamaged; TriggerAny waits for a native dialog, an opened canvas or the game's event. Count
 * compares with the limit taken from the end of the id, while Counts outlives restarts and changes
 * of player, as the SDK's totals must.
 */
#include <random>

#include "engine/core/Random.h"
#include "engine/device/Bridge.h"
#include "engine/ui/Pointer.h"
#include "sdk/canvas/CanvasPackage.h"
#include "tests/sdk/messaging/StartedMessages.h"
#include "tests/support/DamagedText.h"
#include "tests/support/Layouts.h"

namespace Kestrix::Messaging {
namespace {

// Generates valid and invalid messages of all types for changing players. The name of a message contains its type and
// its limit.
struct RandomMessagesTest : StartedMessages {
  size_t Below(size_t count) { return size_t(Random() % count); }
  template <class T>
  const T& Any(const std::vector<T>& choices) {
    return choices[Below(choices.size())];
  }

  Engine::Any RandomMessage() {
    static const std::vector<std::string> ids = {"triggered", "triggered-1", "triggered-3", "dialog",  "dialog-1",
                                                 "rich",      "rich-1",      "rich-broken", "rich-new"};
    std::string id = Any(ids);
    // Gives ids such as "rich-1-new" that haven't occurred before; they end in a letter and so
    // have no limit.
    if (id == "rich-new") id = "rich-" + std::to_string(++Layouts) + "-new";
    Engine::Any message = Engine::Json::Parse(Message(id));
    message.Set("priority", int32_t(Below(3)));
    // "" is there twice to make messages without rules more frequent, 2 in 7.
    message.Set("rules", Any<std::string>({"", "", "1 = 1", "User:x = 1 OR \"a\" IN [\"a\"]", "User:", "(((", "5"}));
    message.Set("placements", Any<Engine::ValueList>({{"home"}, {"home", "shop"}, {"shop"}}));
    // "triggered-3" gets three impressions in total, the limit that Count later reads from the
    // same digit.
    if (std::isdigit(id.back())) {
      const int32_t maximum = id.back() - '0';
      message.Set("freqOptions", Engine::ValueList{Engine::ValueMap{{"impressions", maximum}, {"unit", "TOTAL"}}});
    }
    if (id.starts_with("dialog")) {
      message.Set("type", "SYSTEM_DIALOG");
      message.Set("properties", Engine::ValueMap{{"title", id}, {"yesButtonAction", "game://yes;"}});
    } else if (id.starts_with("rich")) {
      message.Set("type", "RICH_MESSAGE");
      const std::string picture = id + ".png";
      // "rich-broken" gets NAN as one of its picture's measures; even then a trigger must have one
      // result.
      const std::string layout =
          Layout({Element("background", R"("close_on_tap": true, )" + At(0, 0, 1, 1)),
                  Element("image", R"("image": ")" + picture + "\", " + At(0, 0, id == "rich-broken" ? NAN : 1, 1))},
                 {{picture, "https://assets.publisher.test/" + picture}});
      message.Set("properties", Engine::ValueMap{{"render_code", layout}});
    }
    return message;
  }
  Engine::Any Damaged(const Engine::Any& value) {
    static const Engine::ValueList others = {Engine::Any(),
                                             true,
                                             -1,
                                             1e300,
                                             "",
                                             "1",
                                             "../x",
                                             "\xFF",
                                             Engine::ValueList(),
                                             Engine::ValueMap(),
                                             Engine::ValueList{Engine::Any()},
                                             Engine::ValueMap{{"id", Engine::ValueList{1}}}};
    // The chance of 1 in 40 applies at each level, so the document, a message or a single value
    // may be replaced.
    if (Below(40) == 0) return Any(others);
    if (const auto* list = value.As<Engine::ValueList>()) {
      Engine::ValueList damaged;
      for (const auto& element : *list) damaged.push_back(Damaged(element));
      return damaged;
    }
    const auto* members = value.As<Engine::ValueMap>();
    if (!members) return value;
    Engine::ValueMap damaged;
    for (const auto& [name, member] : *members) {
      if (Below(40) > 0) damaged[name] = Damaged(member);
    }
    return damaged;
  }
  void FetchAny() {
    Engine::ValueList messages;
    for (size_t i = Below(7); i > 0; --i) messages.push_back(RandomMessage());
    Engine::Any document = Engine::ValueMap{{"messages", messages}, {"placements", Engine::ValueList{}}};
    IsWhole = Below(3) > 0;
    const std::string text = Engine::Json::Write(IsWhole ? document : Damaged(document));
    // Of the third that isn't whole, one half has only its values damaged and the other has its
    // text damaged as well.
    Fetch(IsWhole || Below(2) ? text : DamagedText(text));
  }

  static size_t Dialogs() {
    return Engine::Bridge::Calls("com.kestrix.messaging.MessagingEventManager.showSystemDialog").size();
  }
  // There must be exactly one message, or a notification that there is none.
  void TriggerAny() {
    const std::string placement = Any<std::string>({"home", "shop"});
    // Calls for earlier dialogs are still listed, so only the difference tells whether this
    // trigger opened one.
    const size_t dialogs = Dialogs();
    Opened.clear();
    Trigger(placement);
    EXPECT_TRUE(App->FramesUntil([&] { return Dialogs() > dialogs || !Shown.empty() || !Opened.empty(); }));
    // After the first result, this leaves time for a wrong second one to turn up.
    Settle();
    // An entry such as "a@home " or "-@home " has one @, so this is the number of results passed
    // to the game.
    const auto shown = size_t(std::ranges::count(Shown, '@'));
    EXPECT_EQ(Dialogs() - dialogs + shown + Opened.size(), 1u) << Shown << " " << Opened.size();
    // A dialog or canvas leaves Shown empty; find then gives npos, the id is "" and Count returns
    // at once.
    if (!Shown.starts_with("-")) Count(Shown.substr(0, Shown.find('@')), placement, !Shown.empty());
    for (const std::string& id : Opened) Count(id, placement, false);
  }
  void Count(const std::string& id, const std::string& placement, bool isForTheGame) {
    if (id.empty()) return;
    if (isForTheGame) Api().HandleImpression({.Id = id, .PlacementId = placement, .ScreenType = {}});
    const int32_t count = ++Counts[User + id];
    // Damage may have removed the limit from the document, so it is checked only with whole ones.
    // "triggered-3" may be counted three times; a fourth fails.
    if (IsWhole && std::isdigit(id.back())) EXPECT_LE(count, id.back() - '0') << id;
  }
  void TapAnyDialog() {
    const auto dialogs = Engine::Bridge::Calls("com.kestrix.messaging.MessagingEventManager.showSystemDialog");
    if (dialogs.empty()) return;
    // Any earlier dialog may be picked, even one already answered or shown to another player.
    std::string payload = Any(dialogs).Arguments.back().ToText();
    if (Below(3) == 0) payload = DamagedText(payload);
    const std::string signal = Any<std::string>({"Display", "PositiveAction", "NegativeAction", "Action"});
    Engine::Bridge::Raise("com.kestrix.engine.ICoreAndroidMessage.androidMessage",
                          {"SystemDialogNativeProxy", "OnSystemDialog" + signal, payload});
  }

  void Begin() {
    Start(User);
    Canvas::CanvasPackage::SchemaRenderApi->OnCanvasOpen().Add([this](const std::string& id) { Opened.push_back(id); });
  }
  void Step() {
    // Numbers 8 to 11 fall to the default, so a third of the steps are triggers.
    switch (Below(12)) {
      case 0:
        return SignIn(User = Any<std::string>({"Ann", "Bob", "../Ann"}));
      case 1:
        return Begin();
      case 2:
      case 3:
        return FetchAny();
      case 4:
      case 5:
        return TapAnyDialog();
      case 6:
        return Canvas::CanvasPackage::SchemaRenderApi->CloseCanvas();
      case 7:
        // Up to nine minutes, enough for the poller to send requests of its own.
        return Wait(double(Below(10)));
      default:
        return TriggerAny();
    }
  }

  // Returns the picture late, damaged, partly or not at all. Called on the server's threads.
  static LoopbackServer::Page Deliver(LoopbackServer::Page picture) {
    // Server threads may run at the same time, and a generator must not be shared between them
    // without a lock, so each has its own instead of the fixture's Random.
    thread_local std::mt19937 random(Engine::Random::Seed());
    std::this_thread::sleep_for(std::chrono::milliseconds(random() % 3));
    // Values 3 to 11 deliver the picture whole, 9 in 12.
    const size_t fault = random() % 12;
    if (fault == 0) return {"", 503};
    if (fault == 1) return {"no picture"};
    if (fault == 2) picture.Then = LoopbackServer::Fault::Closes, picture.Sent = 40;
    return picture;
  }

  std::mt19937 Random{Engine::Random::Seed()};
  int32_t Layouts = 0;
  std::string User = "Ann";
  std::vector<std::string> Opened;
  std::map<std::string, int32_t> Counts;  // by player and message
  bool IsWhole = true;                    // the latest messages haven't been damaged
};

TEST_F(RandomMessagesTest, EachRequestHasOneResultWithinTheCaps) {
  const std::string picture = Picture(8, 4, [](float x, float y) { return Engine::Color{x, y, 1}; });
  Server.Serve("/assets/", [&](const LoopbackServer::Request&) { return Deliver({picture}); });
  Begin();
  const int32_t steps = std::getenv("LONG_RUNS") ? 20'000 : 300;
  // Stops at the first failure, so the log ends near its cause.
  for (int32_t step = 0; step < steps && !HasFailure(); ++step) Step();
  const std::string log = LogText();
  // "Ann" is part of "../Ann", so this covers all three players.
  for (const char* secret : {"Ann", "Bob", "secret-"}) EXPECT_EQ(log.find(secret), std::string::npos) << log;
}

}  // namespace
}  // namespace Kestrix::Messaging
