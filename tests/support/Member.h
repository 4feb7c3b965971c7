#pragma once

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <iostream>
#include <string>

#include "app/samples/server/SampleServer.h"
#include "engine/core/Error.h"
#include "tests/support/TestFolder.h"

namespace Quib {

// Another player of the same server. A process holds one game, so each member is this program once more. Its name (that
// of its device) and its folder stay as long as it lives. A command is a line to it, the answer a line back.
//   std::string Do(const std::string& command) { … }                    // with the game that `Play` has started
//   [[maybe_unused]] const auto* _member = testing::AddGlobalTestEnvironment(new Member::Home(&Start, &Do));
//   Member ann(server, "ann");
//   EXPECT_EQ(ann.Do("found Owls"), "done");
class Member {
 public:
  class Home : public testing::Environment {
   public:
    using Start = void (*)(const std::string& folder, const std::string& server);
    using Play = std::string (*)(const std::string& command);
    Home(Start start, Play play) : _start(start), _play(play) {}

    void SetUp() override {
      if (!getenv("MEMBER")) return;
      _start(getenv("MEMBER_FOLDER"), getenv("MEMBER_SERVER"));
      for (std::string command; std::getline(std::cin, command);) Answer(command);
      _exit(0);
    }

   private:
    void Answer(const std::string& command) const {
      std::string answer;
      try {
        answer = _play(command);
      } catch (const std::exception& error) { answer = std::string("failed: ") + error.what(); }
      std::ranges::replace(answer, '\n', ' ');
      answer += '\n';
      if (write(3, answer.data(), answer.size()) < 0) _exit(1);  // the log has the other outputs
    }
    Start _start;
    Play _play;
  };

  Member(Samples::SampleServer& server, const std::string& name) {
    server.World()->NamedDevices.insert(name);
    _folder.Write("device", name);
    int commands[2], answers[2];
    if (pipe(commands) || pipe(answers)) throw Engine::Error("There is no pipe.");
    signal(SIGPIPE, SIG_IGN);  // who speaks to one that has gone gets no answer
    const std::string address = server.Address();
    _process = fork();
    if (_process == 0) {
      setenv("MEMBER", name.c_str(), 1);
      setenv("MEMBER_FOLDER", _folder.Path.c_str(), 1);
      setenv("MEMBER_SERVER", address.c_str(), 1);
      dup2(commands[0], 0);
      dup2(answers[1], 3);
      for (int handle = 4; handle < 256; ++handle) close(handle);  // the server's own, too
      execl("/proc/self/exe", "member", nullptr);
      _exit(3);
    }
    close(commands[0]), close(answers[1]);
    _commands = commands[1], _answers = answers[0];
  }
  Member(const Member&) = delete;
  ~Member() {
    Kill();
    close(_commands), close(_answers);
  }

  std::string Do(const std::string& command) {
    const std::string line = command + "\n";
    if (write(_commands, line.data(), line.size()) < 0) return "gone";
    std::string answer;
    for (char letter; read(_answers, &letter, 1) == 1;) {
      if (letter == '\n') return answer;
      answer += letter;
    }
    return "gone";
  }
  void Kill() {
    if (_process == 0) return;
    kill(_process, SIGKILL);
    waitpid(std::exchange(_process, 0), nullptr, 0);
  }

 private:
  TestFolder _folder;
  pid_t _process = 0;
  int _commands = -1, _answers = -1;
};

}  // namespace Quib
