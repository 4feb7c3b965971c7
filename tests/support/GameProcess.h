#pragma once

#include <gtest/gtest.h>
#include <poll.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

// Runs another game in a process of its own, since a process can hold only one. The process is this same program.
// Commands and answers are exchanged as lines of text.
//   std::string Do(const std::string& command) { … }                    // runs in the game that `Start` has started
//   [[maybe_unused]] const auto* _home = testing::AddGlobalTestEnvironment(new GameProcess::Home(&Start, &Do));
//   GameProcess ann(folder, server);
//   EXPECT_EQ(ann.Do("create Owls"), "done");
class GameProcess {
 public:
  class Home : public testing::Environment {
   public:
    using Start = void (*)(const std::string& folder, const std::string& server);
    using Play = std::string (*)(const std::string& command);
    // If `rest` is set, it is called between the commands, and should let one frame pass.
    Home(Start start, Play play, void (*rest)() = nullptr) : _start(start), _play(play), _rest(rest) {}

    void SetUp() override {
      if (!getenv("MEMBER_FOLDER")) return;
      _start(getenv("MEMBER_FOLDER"), getenv("MEMBER_SERVER"));
      for (std::string command; Await(), std::getline(std::cin, command);) Respond(command);
      _exit(0);
    }

   private:
    void Await() const {
      pollfd commands{0, POLLIN, 0};
      while (_rest && poll(&commands, 1, 0) == 0) _rest();
    }
    void Respond(const std::string& command) const {
      std::string response;
      try {
        response = _play(command);
      } catch (const std::exception& error) { response = std::string("failed: ") + error.what(); }
      std::ranges::replace(response, '\n', ' ');
      response += '\n';
      if (write(3, response.data(), response.size()) < 0) _exit(1);  // the other outputs belong to the log
    }
    Start _start;
    Play _play;
    void (*_rest)();
  };

  GameProcess(const std::string& folder, const std::string& server) {
    int commands[2], responses[2];
    if (pipe(commands) || pipe(responses)) throw Engine::Error("Can't create a pipe.");
    signal(SIGPIPE, SIG_IGN);  // writing to a process that has ended then returns an error
    _process = fork();
    if (_process < 0) throw Engine::Error("Can't start the game.");  // otherwise `Kill` would end all processes
    if (_process == 0) {
      setenv("MEMBER_FOLDER", folder.c_str(), 1);
      setenv("MEMBER_SERVER", server.c_str(), 1);
      dup2(commands[0], 0);
      dup2(responses[1], 3);
      for (int handle = 4; handle < 256; ++handle) close(handle);  // including the server's sockets
      execl("/proc/self/exe", "member", nullptr);
      _exit(3);
    }
    close(commands[0]), close(responses[1]);
    _commands = commands[1], _responses = responses[0];
  }
  GameProcess(const GameProcess&) = delete;
  ~GameProcess() {
    Kill();
    close(_commands), close(_responses);
  }

  void SendCommand(const std::string& command) {  // doesn't wait for the answer
    const std::string line = command + "\n";
    if (write(_commands, line.data(), line.size()) < 0) Kill();
  }
  std::string Receive() {
    std::string response;
    for (char letter; read(_responses, &letter, 1) == 1;) {
      if (letter == '\n') return response;
      response += letter;
    }
    return "gone";
  }
  std::string Do(const std::string& command) { return SendCommand(command), Receive(); }
  void Kill() {
    if (_process == 0) return;
    kill(_process, SIGKILL);
    waitpid(std::exchange(_process, 0), nullptr, 0);
  }

 private:
  pid_t _process = 0;
  int _commands = -1, _responses = -1;
};

}  // namespace Quib
