#pragma once

#include <mutex>

#include "app/samples/game/ContentHost.h"
#include "app/samples/server/RealtimeService.h"
#include "app/samples/server/World.h"
#include "protocol/error_codes.h"

namespace Quib::Samples {

class Endpoint;
class ServerCall;

// Errors to simulate for a call. With the last three the server has already executed the call: Broken sends half of the
// response, Swallowed not a single byte.
ENUM(Fault, Refused, Fails, Silence, Broken, Swallowed, Garbled);

// A local game server. It handles one call at a time, with the `Endpoint`s of this folder.
class SampleServer {
 public:
  SampleServer();
  // Creates a server for other processes. One address serves everything: the calls, the content and the realtime
  // service. Each installation of the game has its own player.
  explicit SampleServer(const LoopbackPlace& place);
  std::string Address() const;
  // Connects the game of this process to the server at that address, with its content and realtime service. To be
  // called after Application::Start.
  static void ConnectTo(const std::string& address);

  RealtimeService Channel;

  // Gives access to the server's data. The server is blocked as long as the result exists, and no reference may outlive
  // it:
  //   server.World()->Players.size()
  //   auto war = server.World().Of<War>();  auto& log = war->Log;  // `auto& log = server.World()…` doesn't compile
  template <class T>
  class Locked {
   public:
    Locked(T& value, std::unique_lock<std::recursive_mutex> lock) : _value(value), _lock(std::move(lock)) {}
    T* operator->() const [[clang::lifetimebound]] { return &_value; }
    T& operator*() const [[clang::lifetimebound]] { return _value; }
    template <class Kept>
    Locked<Kept> Of() && {
      return {_value.template Of<Kept>(), std::move(_lock)};
    }

   private:
    T& _value;
    std::unique_lock<std::recursive_mutex> _lock;
  };
  Locked<Samples::World> World() { return {_world, std::unique_lock(_lock)}; }
  Locked<ServerPlayer> Player() {  // the one with the first id, usually the only one who isn't a resident
    std::unique_lock lock(_lock);
    return {_world.Players.begin()->second, std::move(lock)};
  }
  void EndLogins() { World()->Tokens.clear(); }
  // Changes something for the first player without a request: a gift, a letter. The game notices it when it next loads
  // its items.
  void RunAsPlayer(const std::function<void(Samples::ServerCall&)>& action);

  int64_t Time() const;  // Unix milliseconds: this machine's time until a clock or a constant time is set
  void SetTime(int64_t time) {
    SetClock([time] { return time; });
  }
  void SetClock(std::function<int64_t()> clock);  // `clock` is called on any thread
  void AdvanceTime(int64_t milliseconds) { SetTime(Time() + milliseconds); }

  // Applies an error to the next calls of that path. A path that ends with "/" includes all paths below it. Throws for
  // an unknown path; so does Count.
  void InjectFault(const std::string& path, Fault fault, int32_t times = 1);
  void Refuse(const std::string& path, Client::TECustomErrorType type, int32_t times = 1);
  // Delays responses to the path by this time; the call itself is executed at once. Setting the delay back to 0 sends
  // the responses that are still waiting.
  void DelayResponses(const std::string& path, int32_t milliseconds);
  void ClearFaults();  // ends all simulated errors
  // From now on `change` is called for each record that is sent to the client: first for the response itself, then for
  // the envelope around it. The server's own data doesn't change.
  void AlterResponses(std::function<void(Client::TBase&)> change);

  std::vector<std::string> RequestedPaths() const;  // the paths of all calls so far, in order
  int32_t Count(const std::string& path = "") const;
  ContentHost& Content() { return _web; }

 private:
  using Page = LoopbackServer::Page;
  SampleServer(const LoopbackPlace& place, bool isShared);
  struct PendingFault {
    std::string Path;
    Fault Kind;
    int32_t Left;
    Client::TECustomErrorType Reason;
  };
  const std::string& RequireEndpointPath(const std::string& path) const;
  Page Pass(const LoopbackServer::Request& request, const LoopbackServer::Responder& respond);
  std::optional<PendingFault> TakeFault(const std::string& path);
  std::chrono::milliseconds DelayOf(const std::string& path) const;
  Page Reply(const Endpoint& endpoint, const LoopbackServer::Request& request);
  std::string Call(const Endpoint& endpoint, const LoopbackServer::Request& request);

  mutable std::recursive_mutex _lock;
  Samples::World _world;
  std::function<int64_t()> _clock;
  std::vector<PendingFault> _pendingFaults;
  std::map<std::string, int32_t> _delays;  // by path, in milliseconds
  std::function<void(Client::TBase&)> _change;
  ContentHost _web;  // must be the last member, because its threads have to end first
};

const std::string& ContentVersion();
void PublishContent(ContentHost& host);

}  // namespace Quib::Samples
