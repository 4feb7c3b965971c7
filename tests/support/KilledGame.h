#pragma once

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <functional>
#include <stdexcept>
#include <string>

namespace Quib {

// This program once more, as a game that plays until it is killed:
//   [[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));
class KilledGame : public testing::Environment {
 public:
  using Play = void (*)(const std::string& folder, const std::string& host);  // should never end
  explicit KilledGame(Play play) : _play(play) {}

  // The host counts what it is asked for. The game is killed `delay` microseconds after it has asked for something and
  // `isTime` holds.
  template <class Host>
  static void PlayAndKill(
      const std::string& folder, const Host& host, useconds_t delay,
      const std::function<bool()>& isTime = [] { return true; }) {
    int32_t before = host.Count();
    std::string address = host.Address();
    pid_t game = fork();
    if (game < 0) throw std::runtime_error("No game can be started.");
    if (game == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);  // the game would play on for ever after a test that was ended
      setenv("GAME_FOLDER", folder.c_str(), 1);
      setenv("GAME_HOST", address.c_str(), 1);
      execl("/proc/self/exe", "game", nullptr);
      _exit(3);
    }
    bool isAlive = true;
    auto isPlaying = [&] { return isAlive = isAlive && waitpid(game, nullptr, WNOHANG) == 0; };
    while (isPlaying() && (host.Count() == before || !isTime())) usleep(1000);  // however slow it is
    usleep(delay);
    // A game that ends by itself can't start, as when a library was rebuilt meanwhile. The next ones would end as well,
    // and a test that waits for each would seem to hang.
    if (!isPlaying()) throw std::runtime_error("The game has ended by itself.");
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
  }
  void SetUp() override {
    if (!getenv("GAME_FOLDER")) return;
    _play(getenv("GAME_FOLDER"), getenv("GAME_HOST"));
    _exit(1);
  }

 private:
  Play _play;
};

}  // namespace Quib
