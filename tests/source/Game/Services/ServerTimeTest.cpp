// The server's clock, and who goes by it.
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/ServerAlarm.h"
#include "tests/support/GameServer.h"

namespace Quib {
namespace {

constexpr int64_t _noon = 1'700'000'000'000;

struct ServerTimeTest : Client::GameServerTest {
  GlobalTimeService& Clock = AddClock();
  int32_t Updates = 0;

  static GlobalTimeService& AddClock() {
    auto& services = *Glidan::ServiceFactory::Instance().Resolve<ClientServices>();
    services.RegisterService<GlobalTimeService>(MakeWired<GlobalTimeService>());
    return *services.Get<GlobalTimeService>();
  }
  void TellTime(const std::string& time) {
    std::string name = "call " + std::to_string(Heard.size());
    Server.Let(name, {.Body = "", .Status = 204, .Headers = {"X-Server-Time: " + time}});
    Ask(name);
    Until([&] { return Heard.size() && Heard.back() == name; });
  }
  void PassSeconds(int32_t seconds) { App.Frames(seconds * 10, 0.1f); }
};

TEST_F(ServerTimeTest, ItGoesOnFromWhatTheServerHasToldLast) {
  Clock.OnGlobalTimeUpdated.Add([this](int64_t) { ++Updates; });
  PassSeconds(300);
  EXPECT_NEAR(double(Clock.ServerTime()), 300'000, 1000);  // since the clock has begun
  TellTime(std::to_string(_noon));
  EXPECT_EQ(Clock.ServerTime(), _noon);  // at once, without the minutes before
  App.Frames(2);
  EXPECT_EQ(Updates, 1);
  App.Frames(29, 0.1f);
  EXPECT_EQ(Clock.ServerTime(), _noon + 2000);
  TellTime(std::to_string(_noon));  // the same once more: nothing new
  App.Frames(2);
  EXPECT_EQ(Updates, 1);
  EXPECT_GE(Clock.ServerTime(), _noon + 2000);

  Clock.ForceServerTime(1'000'000);
  EXPECT_EQ(Clock.ServerTime(), 1'000'000);
  Clock.RemoveForcedServerTime();
  EXPECT_GE(Clock.ServerTime(), _noon + 2000);
  TellTime("noon");
  EXPECT_LT(Clock.ServerTime(), 10'000);
}

TEST_F(ServerTimeTest, AnAlarmRingsOnceWhenTheServerSaysSo) {
  TellTime(std::to_string(_noon));
  int32_t rung = 0;
  ServerAlarm alarm([&] { ++rung; });
  alarm.Set(_noon + 60'000);
  PassSeconds(58);
  EXPECT_EQ(rung, 0);
  TellTime(std::to_string(_noon + 30'000));  // the phone's clock was too quick
  PassSeconds(28);
  EXPECT_EQ(rung, 0);
  PassSeconds(4);
  EXPECT_EQ(rung, 1);
  alarm.Set(_noon + 90'000);
  alarm.Clear();
  PassSeconds(60);
  EXPECT_EQ(rung, 1);
}

TEST_F(ServerTimeTest, WhoeverSetsAnAlarmAnewForWhatIsPastDoesNotSpin) {
  TellTime(std::to_string(_noon));
  struct Owner : Engine::Object {
    int32_t Rung = 0;
    ServerAlarm Alarm{Engine::Bind<&Owner::Ring>(this)};
    void Ring() {
      ++Rung;
      Alarm.Set(_noon);
    }
  };
  auto owner = Engine::MakeOwned<Owner>();
  owner->Alarm.Set(_noon);
  PassSeconds(10);
  EXPECT_GE(owner->Rung, 9);
  EXPECT_LE(owner->Rung, 10);
  owner.reset();
  PassSeconds(2);
}

}  // namespace
}  // namespace Quib
