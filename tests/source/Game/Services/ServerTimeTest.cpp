// The server's clock, and the classes that depend on it.
#include "source/Common/Localization/BaseLocaleImpl.h"
#include "source/Common/Localization/LanguageConfig.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/ServerAlarm.h"
#include "source/Game/Services/ServerCountdown.h"
#include "tests/support/GameServer.h"

namespace Quib {
namespace {

// Server times are in milliseconds, so a minute later is _noon + 60'000.
constexpr int64_t _noon = 1'700'000'000'000;

struct ServerTimeTest : Client::GameServerTest {
  // Registered while the fixture is built, so derived fixtures can already use the clock in their
  // constructors.
  GlobalTimeService& Clock = AddClock();
  int32_t Updates = 0;

  static GlobalTimeService& AddClock() {
    auto& services = *Glidan::ServiceFactory::Instance().Resolve<ClientServices>();
    services.RegisterService<GlobalTimeService>(MakeWired<GlobalTimeService>());
    return *services.Get<GlobalTimeService>();
  }
  // The time travels in a header of an otherwise empty answer. Numbering by the replies so far,
  // "call 0", then "call 1", gives each request its own name, and waiting for that name ensures
  // the reply has arrived before the test goes on.
  void ReportTime(const std::string& time) {
    std::string name = "call " + std::to_string(Received.size());
    Server.Release(name, {.Body = "", .Status = 204, .Headers = {"X-Server-Time: " + time}});
    SendRequest(name);
    Until([&] { return Received.size() && Received.back() == name; });
  }
  void PassSeconds(int32_t seconds) { App.Frames(seconds * 10, 0.1f); }
};

TEST_F(ServerTimeTest, TheClockContinuesFromTheLastServerTime) {
  Clock.OnGlobalTimeUpdated.Add([this](int64_t) { ++Updates; });
  PassSeconds(300);
  // Until the server has sent its time, the clock counts from 0.
  EXPECT_NEAR(double(Clock.ServerTime()), 300'000, 1000);
  ReportTime(std::to_string(_noon));
  EXPECT_EQ(Clock.ServerTime(), _noon);  // used as it is, without the minutes before
  App.Frames(2);
  EXPECT_EQ(Updates, 1);
  App.Frames(29, 0.1f);
  // About 2.9 seconds have passed, yet exactly 2000 ms are expected: the clock advances in whole
  // seconds.
  EXPECT_EQ(Clock.ServerTime(), _noon + 2000);
  ReportTime(std::to_string(_noon));  // the same time again changes nothing
  App.Frames(2);
  EXPECT_EQ(Updates, 1);
  EXPECT_GE(Clock.ServerTime(), _noon + 2000);

  // A forced time only covers the real one, which is back, with its progress, once the forced time
  // is removed.
  Clock.ForceServerTime(1'000'000);
  EXPECT_EQ(Clock.ServerTime(), 1'000'000);
  Clock.RemoveForcedServerTime();
  EXPECT_GE(Clock.ServerTime(), _noon + 2000);
  // A time that isn't a number sets the clock back to nearly 0; it doesn't keep the last good
  // time.
  ReportTime("noon");
  EXPECT_LT(Clock.ServerTime(), 10'000);
}

TEST_F(ServerTimeTest, AnAlarmRingsOnceAtItsServerTime) {
  ReportTime(std::to_string(_noon));
  int32_t rung = 0;
  ServerAlarm alarm([&] { ++rung; });
  alarm.Set(_noon + 60'000);
  PassSeconds(58);
  EXPECT_EQ(rung, 0);
  // After 58 seconds the server reports only 30, so the alarm at 60 is 30 seconds away again:
  // silent after 28 more, rung after 32.
  ReportTime(std::to_string(_noon + 30'000));  // the device's clock ran too fast
  PassSeconds(28);
  EXPECT_EQ(rung, 0);
  PassSeconds(4);
  EXPECT_EQ(rung, 1);
  alarm.Set(_noon + 90'000);
  alarm.Clear();
  PassSeconds(60);
  EXPECT_EQ(rung, 1);
}

TEST_F(ServerTimeTest, AnAlarmForThePastDoesNotRingInEachFrame) {
  ReportTime(std::to_string(_noon));
  struct Owner : Engine::Object {
    int32_t Rung = 0;
    ServerAlarm Alarm{Engine::Bind<&Owner::Ring>(this)};
    void Ring() {
      ++Rung;
      // Setting the alarm for a past time from its own callback would ring in each frame, 6000
      // times in the 600 seconds below, if the alarm didn't space such rings out.
      Alarm.Set(_noon);
    }
  };
  auto owner = Engine::MakeOwned<Owner>();
  owner->Alarm.Set(_noon);
  PassSeconds(4);
  EXPECT_EQ(owner->Rung, 3);
  owner->Alarm.Set(_noon + 10'000);  // a new alarm for a future time
  PassSeconds(7);
  EXPECT_EQ(owner->Rung, 4);
  PassSeconds(600);  // always set for the same past time, the alarm rings rarely
  EXPECT_GE(owner->Rung, 14);
  EXPECT_LE(owner->Rung, 24);
  // The owner goes while its alarm is still set; the frames that follow must not call into it.
  owner.reset();
  PassSeconds(2);
}

struct ShortTexts : BaseLocaleImpl {
  const LanguageConfig& CurrentLanguage() const override { return LanguageConfig::English; }
  std::string_view GetLocalizedString(std::string_view key [[clang::lifetimebound]]) const override {
    if (key == "ui_timer_seconds") return "s";
    if (key == "ui_spaced_minutes_seconds") return "{0}m {1}s";
    if (key == "ui_spaced_hours_minutes") return "{0}h {1}m";
    if (key == "offer_ends_in") return "Only {0}!";
    if (key == "offer_ends") return "Ends in";
    // Makes a text without an entry here visible: the endless offer below shows "Only ?! ".
    return "?";
  }
  bool HasLocalizedString(std::string_view) const override { return true; }
};

// An offer that shows its remaining time, and after its end perhaps the next offer.
struct OfferScreen : Engine::Object {
  OfferScreen() {
    TimeLeft.OnPropertyChanged.Add([this](const Engine::Any& text) { Texts += text.ToText() + " "; });
  }
  void HandleEnded() {
    Texts += "end ";
    // NextEnd is emptied before the clock is set, so the next offer's end doesn't start it once
    // more.
    if (NextEnd > 0) Clock.Set(std::exchange(NextEnd, 0));
  }
  PropertyBinding<std::string> TimeLeft;
  std::string Texts;
  int64_t NextEnd = 0;
  // Declared last because members are built in this order and the countdown takes TimeLeft; it is
  // also destroyed first, before what its callback uses.
  ServerCountdown Clock{TimeLeft, Engine::Bind<&OfferScreen::HandleEnded>(this), "offer_ends_in"};
};

struct CountdownTest : ServerTimeTest {
  // Offer is a member and exists before this body runs, so its countdown has to manage without
  // texts and server time until Set.
  CountdownTest() {
    Glidan::ServiceFactory::Instance().RegisterSingleton<LocalizationService>(
        Engine::MakeOwned<LocalizationService>(Engine::MakeOwned<ShortTexts>()));
    The<GlobalTimeFacade>()->SetService(Clock);
    ReportTime(std::to_string(_noon));
  }
  // Empties the record, so each check sees only the changes since the previous one.
  std::string Shown() { return std::exchange(Offer->Texts, ""); }
  Engine::Owned<OfferScreen> Offer = Engine::MakeOwned<OfferScreen>();
};

TEST_F(CountdownTest, TheTimeLeftIsCorrectAfterALongPause) {
  Offer->Clock.Set(_noon + 10 * 3'600'000 + 120'000);
  EXPECT_EQ(Shown(), "Only 10h 2m! ");
  PassSeconds(3);
  EXPECT_EQ(Shown(), "Only 10h 1m! ");  // written only when it changes
  // One single frame of nine hours, as after a pause: 10h 1m 57s become 1h 1m 57s, with nothing
  // written in between.
  App.Frame(9 * 3600);
  EXPECT_EQ(Shown(), "Only 1h 1m! ");
  App.Frame(9 * 3600);
  EXPECT_EQ(Shown(), "Only 00s! end ");
  PassSeconds(9);
  EXPECT_EQ(Shown(), "");
}

TEST_F(CountdownTest, AnEndedOfferCanBeFollowedByTheNext) {
  Offer->NextEnd = _noon + 90'000;
  Offer->Clock.Set(_noon + 2'000);
  PassSeconds(4);
  const std::string shown = Shown();
  // Stops at "Only 1m " because the remaining seconds depend on the frame in which the first offer
  // ended.
  EXPECT_TRUE(shown.starts_with("Only 2s! Only 1s! Only 00s! end Only 1m ")) << shown;
  EXPECT_GT(Offer->Clock.SecondsLeft(), 80);
  PassSeconds(90);
  EXPECT_TRUE(Shown().ends_with("Only 1s! Only 00s! end "));
}

TEST_F(CountdownTest, AnExpiredOfferEndsOnceAndAHiddenOneNever) {
  Offer->Clock.Set(_noon - 5'000);
  // Set writes the text at once, but "end" comes only with a later frame.
  EXPECT_EQ(Shown(), "Only 00s! ");
  PassSeconds(3);
  EXPECT_EQ(Shown(), "end ");
  Offer->Clock.Set(_noon + 20'000);
  Offer->Clock.Clear();
  EXPECT_EQ(Offer->Clock.SecondsLeft(), 0);
  // Discards the text written by Set, so that the next check covers only the 30 seconds.
  Shown();
  PassSeconds(30);
  EXPECT_EQ(Shown(), "");
  Offer->Clock.Set(INT64_MAX);  // a server's "never"
  EXPECT_EQ(Shown(), "Only ?! ");
  Offer.reset();
  PassSeconds(2);
}

TEST_F(CountdownTest, ATextWithoutAPlaceholderPrecedesTheTime) {
  // Shares TimeLeft with the offer's own clock, so the offer records its text. "Ends in" has no
  // {0}, and the time is therefore added after a space.
  ServerCountdown clock{Offer->TimeLeft, {}, "offer_ends"};
  clock.Set(_noon + 2'000);
  EXPECT_EQ(Shown(), "Ends in 2s ");
}

}  // namespace
}  // namespace Quib
