#include <signal.h>

#include <charconv>
#include <iostream>

#include "app/samples/server/LoginCalendars.h"
#include "app/samples/server/SampleServer.h"
#include "app/samples/server/Wars.h"
#include "app/start/Program.h"
#include "engine/core/Error.h"

static const char* _help = R"(server
Starts the sample server alone, for games in other processes. All data is lost when it ends. It accepts no cheats.
  --port 8081      uses this port instead of 8080
  --host 0.0.0.0   lets other machines connect; anyone can then play as any player who has linked an account)";

static uint16_t ReadPort(const std::string& text) {
  uint16_t port = 0;
  const char* end = text.data() + text.size();
  const auto [rest, problem] = std::from_chars(text.data(), end, port);
  if (problem != std::errc() || rest != end) throw Engine::ArgumentError("Not a port: " + text + ".");
  return port;
}

static int Serve(const Quib::Arguments& arguments) {
  sigset_t ends;  // blocked before the server starts its threads, so that none of them receives these signals
  sigemptyset(&ends);
  for (int signal : {SIGINT, SIGTERM}) sigaddset(&ends, signal);
  sigprocmask(SIG_BLOCK, &ends, nullptr);

  Quib::Samples::SampleServer server({arguments.Options.at("--host"), ReadPort(arguments.Options.at("--port"))});
  Quib::Samples::HurryWar(*server.World());
  server.World()->Of<Quib::Samples::LoginCalendars>().OpenAfter = Quib::Samples::LoginCalendars::FiveMinutes;
  std::cout << "The server runs at " << server.Content().Address() << ". Stop it with Ctrl+C." << std::endl;
  for (const timespec second{1, 0}; sigtimedwait(&ends, nullptr, &second) < 0;) {
    Quib::Samples::MoveWar(*server.World(), server.Channel, server.Time());
  }
  return 0;
}

int main(int count, char** arguments) {
  const Quib::Options options{{"--host", "127.0.0.1"}, {"--port", "8080"}};
  return Quib::RunProgram({_help, &Serve, 0, options}, count, arguments);
}
