/*
 * Starts the SDK with a clock under the test's control, signs a player in, and turns what the
 * message API tells the game into text. The listeners append to Shown: "a@home " for a message,
 * "-@home " when nothing is left. Start adds them before the sign-in, because signing in already
 * fetches messages, whose ids go into Prefetched, the set handed to the API. Fetch, SignIn and
 * Wait end in Settle, so their effects are complete when they return.
 */
#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/CorePackage.h"
#include "sdk/messaging/InAppMessagingPackage.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Messaging {

// A player, Ann, whose game shows messages and has downloaded their data.
struct StartedMessages : StartedSdk {
  // Returns {"id": "a", …} with all required members and the given ones: Message("a", R"("priority": 3)").
  static std::string Message(const std::string& id, const std::string& members = "") {
    Engine::Any json = Engine::Json::Parse("{" + members + "}");
    // Fills in only what the caller left out, so a test can replace a default such as the type by
    // naming it.
    for (auto [key, value] : std::initializer_list<std::pair<const char*, Engine::Any>>{
             {"id", id}, {"name", id + "'s name"}, {"type", "TRIGGERED"}, {"templateId", "t"}}) {
      if (!json.Has(key)) json.Set(key, value);
    }
    if (!json.Has("placements")) json.Set("placements", Engine::ValueList{"home"});
    return Engine::Json::Write(json);
  }
  static std::string Document(const std::vector<std::string>& messages, const std::string& placements = "") {
    std::string list;
    for (const std::string& message : messages) list += (list.empty() ? "" : ",") + message;
    return R"({"messages": [)" + list + R"(], "placements": [)" + placements + "]}";
  }

  void Start(const std::string& user = "Ann") {
    StartedSdk::Start([this] {
      InAppMessagingPackage::EnableServerConnection();
      Engine::Time::SetUtc(Now);
    });
    Listen();
    SignIn(user);
  }
  void Listen() {
    Api().OnTriggeredNewInAppMessage().Add([this](const std::string& placement, const MessageRef& message) {
      Shown += message->Id + "@" + placement + " ";
    });
    Api().OnNothingToTrigger().Add([this](const std::string& placement) { Shown += "-@" + placement + " "; });
    Api().OnInAppMessagesRetrieved([this](const std::vector<MessageRef>& messages) {
      EXPECT_TRUE(Engine::IsMainThread());
      for (const MessageRef& message : messages) Prefetched->insert(message->Id);
    });
    Api().ChangePrefetchedMessages(Prefetched);
  }
  void SignIn(const std::string& user) {
    CorePackage::CoreApi->SetProfileUserId(user);
    Settle();
  }
  void Fetch(const std::string& document) {
    Server.SetMessages(document);
    Api().FetchInAppMessages();
    Settle();
  }
  void Settle() {
    // Fails the test if background work never ends. The extra frames let results that were handed
    // to the main thread take effect.
    EXPECT_TRUE(App->FramesUntil([] { return Engine::PendingWork::Count() == 0; }));
    App->Frames(3);
  }
  void Wait(double minutes) {
    Now = Now + Engine::TimeSpan::Seconds(minutes * 60);
    Engine::Time::SetUtc(Now);
    App->Frame();
    Settle();
  }

  static IInAppMessageApi& Api() { return *InAppMessagingPackage::InAppMessageApi; }
  // Clears Shown first and returns what arrived during the call itself; anything that comes in
  // later frames has to be read from Shown.
  std::string Trigger(const std::string& placement = "home") {
    Shown.clear();
    Api().TriggerInAppMessage(placement);
    return Shown;
  }
  // Shows messages like the game and counts them.
  std::string Show(const std::string& placement = "home") {
    std::string shown = Trigger(placement);
    // The id is the text before the first "@": "a@home " gives "a". When nothing was shown,
    // "-@home " gives the id "-".
    Api().HandleImpression({.Id = shown.substr(0, shown.find('@')),
                            .PlacementId = placement,
                            .ScreenType = Analytics::Vocabulary::UIScreenType::Popup(),
                            .ScreenCategory = "HOME"});
    return shown;
  }

  std::vector<Publisher::Event> UiEvents(size_t count) {  // waits until `count` events have arrived
    // Flushes on each frame so that events do not wait for a full batch. The result may hold more
    // than `count` events, or fewer if they do not come in time.
    App->FramesUntil([&] {
      Analytics::AnalyticsPackage::AnalyticsApi->Flush();
      return Server.Events("sys.ui").size() >= count;
    });
    return Server.Events("sys.ui");
  }

  std::shared_ptr<std::unordered_set<std::string>> Prefetched = std::make_shared<std::unordered_set<std::string>>();
  std::string Shown;
  Engine::DateTime Now = Engine::DateTime::Of({2026, 1, 31, 12}, Engine::DateKind::Utc);
};

}  // namespace Kestrix::Messaging
