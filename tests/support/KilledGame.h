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

// Runs this program in a second process, as a game that is killed while it plays:
//   void Play(const std::string& folder, const std::string& host) { … }   // runs in the second process
//   [[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));
//   KilledGame::PlayAndKill(Folder.Path, Server, 20'000);
class KilledGame : public testing::Environment {
 public:
  using Play = void (*)(const std::string& folder, const std::string& host);  // should never return
  explicit KilledGame(Play play) : _play(play) {}

  // Starts the game and waits until `host` has received a request and `isTime` returns true. Kills the game `delay`
  // microseconds later.
  template <class Host>
  static void PlayAndKill(
      const std::string& folder, const Host& host, useconds_t delay,
      const std::function<bool()>& isTime = [] { return true; }) {
    int32_t before = host.Count();
    std::string address = host.Address();
    pid_t game = fork();
    if (game < 0) throw std::runtime_error("Can't start the game.");
    if (game == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);  // otherwise the game would keep running after an interrupted test
      setenv("GAME_FOLDER", folder.c_str(), 1);
      setenv("GAME_HOST", address.c_str(), 1);
      execl("/proc/self/exe", "game", nullptr);
      _exit(3);
    }
    bool isAlive = true;
    auto isPlaying = [&] { return isAlive = isAlive && waitpid(game, nullptr, WNOHANG) == 0; };
    while (isPlaying() && (host.Count() == before || !isTime())) usleep(1000);  // without a time limit
    usleep(delay);
    // A game that ends by itself couldn't start, for example because a library has just been rebuilt. All further ones
    // would fail, too, and the test would seem to hang.
    if (!isPlaying()) throw std::runtime_error("The game has ended unexpectedly.");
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
