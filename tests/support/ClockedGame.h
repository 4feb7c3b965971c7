#pragma once

#include <stdlib.h>
#include <time.h>

#include <atomic>

#include "engine/core/DateTime.h"
#include "tests/support/StartedGame.h"

namespace Quib {

// A game with three clocks that a test moves together or separately: the server's, that of the frames, and the
// device's. All advance with each frame. Times are the server's, in Unix milliseconds.
//   Begin(Midnight - 20 * Second);
//   Play(30);             passes midnight
//   Sleep(9 * Hour);      suspends the game: no frame passes, the other two clocks advance
//   TurnDevice(-Day);     sets the device's clock back by a day, but not the server's
struct ClockedGame : StartedGame {
  static constexpr int64_t Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;
  static constexpr int64_t Midnight = 20'000 * Day;  // the start of a day at the server

  ~ClockedGame() override {
    Server.SetTime(Midnight);  // the server outlives the members of this class
    SetTimeZone(nullptr);
  }

  // Starts the game at this time, and stops one that is running. The device keeps its data.
  bool Begin(int64_t serverTime) {
    StartAt(serverTime);
    return GoHome();
  }
  void StartAt(int64_t serverTime) {  // returns before the first frame
    Server.SetTime(serverTime);
    Start();
    _serverStart = serverTime - Milliseconds(Engine::Time::UnscaledNow());
    // The server's clock advances with each call, so that the game can tell which of two responses is newer.
    Server.SetClock([this, last = int64_t(0)]() mutable {
      return last = std::max(last + 1, _serverStart + Milliseconds(Engine::Time::UnscaledNow()));
    });
    Engine::Time::SetUtc(Engine::DateTime::FromUnixSeconds(double(serverTime) / Second));
  }

  void Sleep(int64_t milliseconds) {
    Engine::Application::SetPause(true);
    _serverStart += milliseconds;
    TurnDevice(milliseconds);
    Server.Channel.Cut();
    Engine::Application::SetPause(false);
  }
  static void TurnDevice(int64_t milliseconds) {
    Engine::Time::SetUtc(Engine::Time::Utc() + Engine::TimeSpan::Seconds(double(milliseconds) / Second));
  }
  static void SetTimeZone(const char* zone) {  // "EAST-9": nine hours ahead of the server; null: this machine's
    zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
    tzset();
  }

 private:
  static int64_t Milliseconds(double seconds) { return std::llround(seconds * Second); }

  std::atomic<int64_t> _serverStart = 0;  // the server's time at the first frame
};

}  // namespace Quib
