#pragma once

#include <mutex>

#include "app/samples/game/ContentHost.h"
#include "app/samples/server/RealtimeService.h"
#include "app/samples/server/World.h"
#include "protocol/error_codes.h"

namespace Quib::Samples {

class Answer;
class Visit;

// What goes wrong with a call. With the last three the server has acted already: Broken sends half of the answer,
// Swallowed not a byte.
ENUM(Mishap, Refused, Fails, Silence, Broken, Swallowed, Garbled);

// The game's server on this machine. It answers one call at a time, with what stands in this folder's Answers.
class SampleServer {
 public:
  SampleServer();
  // A server for other processes. All is at this one address: the calls, the content and the realtime service. Each
  // installation of the game has a player of its own.
  explicit SampleServer(const LoopbackPlace& place);
  std::string Address() const;
  // Connects the game of this process with its server, its content and the realtime service there. After
  // Application::Start.
  static void Reach(const std::string& address);

  RealtimeService Channel;

  // The server waits as long as a result exists, and no reference may outlive it:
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
  Locked<ServerPlayer> Player() {  // the one with the first id: mostly the only one who isn't a resident
    std::unique_lock lock(_lock);
    return {_world.Players.begin()->second, std::move(lock)};
  }
  void EndLogins() { World()->Tokens.clear(); }
  // Changes something for the first player that the player hasn't asked for: a gift, a letter. The game sees it when it
  // reads its items the next time.
  void Act(const std::function<void(Samples::Visit&)>& deed);

  int64_t Time() const;  // Unix milliseconds: this machine's time until it is set; then it stands still
  void SetTime(int64_t time) {
    SetClock([time] { return time; });
  }
  void SetClock(std::function<int64_t()> clock);  // asked by any thread
  void TurnTime(int64_t milliseconds) { SetTime(Time() + milliseconds); }

  // A path that ends with "/" means all below it. One that nobody can ask for throws, here and in Count.
  // Applies to the next calls of the path.
  void Spoil(const std::string& path, Mishap mishap, int32_t times = 1);
  void Refuse(const std::string& path, Client::TECustomErrorType type, int32_t times = 1);
  // The server acts at once, but sends its answers to the path so much later. Answers that are held back leave as soon
  // as the delay is set back to 0.
  void HoldBack(const std::string& path, int32_t milliseconds);
  void Heal();  // ends all of these troubles
  // From now on `change` is applied to each record on its way to the client: to the answer itself, then to the envelope
  // around it. The server's own data stay as they are.
  void Alter(std::function<void(Client::TBase&)> change);

  std::vector<std::string> Asked() const;  // all paths so far, in order
  int32_t Count(const std::string& path = "") const;
  ContentHost& Content() { return _web; }

 private:
  using Page = LoopbackServer::Page;
  SampleServer(const LoopbackPlace& place, bool isShared);
  struct Trouble {
    std::string Path;
    Mishap Kind;
    int32_t Left;
    Client::TECustomErrorType Reason;
  };
  const std::string& Known(const std::string& path) const;
  Page Pass(const LoopbackServer::Request& request, const LoopbackServer::Answer& page);
  std::optional<Trouble> TakeTrouble(const std::string& path);
  std::chrono::milliseconds DelayOf(const std::string& path) const;
  Page Reply(const Answer& answer, const LoopbackServer::Request& request);
  std::string Call(const Answer& answer, const LoopbackServer::Request& request);

  mutable std::recursive_mutex _lock;
  Samples::World _world;
  std::function<int64_t()> _clock;
  std::vector<Trouble> _troubles;
  std::map<std::string, int32_t> _delays;  // by path, in milliseconds
  std::function<void(Client::TBase&)> _change;
  ContentHost _web;  // last: its threads end first
};

const std::string& ContentVersion();
void PublishContent(ContentHost& host);

}  // namespace Quib::Samples
