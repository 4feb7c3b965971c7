// The sample server alone, for games in other processes: server --host 127.0.0.1 --port 8080
// It takes no cheats. With --host 0.0.0.0 other machines reach it, too.

#include <signal.h>

#include <charconv>
#include <iostream>

#include "app/samples/server/SampleServer.h"
#include "app/samples/server/Wars.h"
#include "app/start/Options.h"
#include "engine/core/Error.h"

static uint16_t ReadPort(const std::string& text) {
  uint16_t port = 0;
  const char* end = text.data() + text.size();
  const auto [rest, problem] = std::from_chars(text.data(), end, port);
  if (problem != std::errc() || rest != end) throw Engine::ArgumentError("This is no port: " + text + ".");
  return port;
}

static int Serve(int count, char** arguments) {
  const auto options = Quib::ReadOptions(count, arguments, {{"--host", "127.0.0.1"}, {"--port", "8080"}});
  sigset_t ends;  // blocked before the server has threads, so that none of them is hit
  sigemptyset(&ends);
  for (int signal : {SIGINT, SIGTERM}) sigaddset(&ends, signal);
  sigprocmask(SIG_BLOCK, &ends, nullptr);

  Quib::Samples::SampleServer server({options.at("--host"), ReadPort(options.at("--port"))});
  Quib::Samples::HurryWar(*server.World());
  std::cout << "The server is at " << server.Content().Address() << ". Ctrl+C ends it." << std::endl;
  for (const timespec second{1, 0}; sigtimedwait(&ends, nullptr, &second) < 0;) {
    Quib::Samples::MoveWar(*server.World(), server.Channel, server.Time());
  }
  return 0;
}

int main(int count, char** arguments) { return Quib::EndOf(&Serve, count, arguments); }
