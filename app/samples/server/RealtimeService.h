#pragma once

#include <atomic>
#include <mutex>
#include <set>

#include "app/samples/loopback/LoopbackSocket.h"
#include "engine/core/Any.h"

namespace Quib::Samples {

// Pushes news to the players, using version 5 of the hosted channels' protocol. Thread-safe.
class RealtimeService {
 public:
  RealtimeService();
  std::string Address() const { return _socket.Address(); }
  void Adopt(int caller) { _socket.Adopt(caller); }  // takes over a socket that another server has accepted

  // Sends an event to all subscribers; `data` is JSON. With `sender` it comes from that member, otherwise from the
  // server.
  void Push(const std::string& channel, const std::string& event, const std::string& data,
            const std::string& sender = "");
  // Ends a member's subscription to the channel, and makes all permissions invalid that the member has for it.
  void Dismiss(const std::string& channel, const std::string& member);
  // Returns whether this member may send an event or chat message now. Each member has a limit per second, and each
  // call of this function counts towards it.
  bool AllowSending(const std::string& member);
  // Shows these members as present, though they have no connection.
  void ShowPresent(const std::string& channel, std::set<std::string> members);
  void Cut();  // breaks all connections
  // Simulated transmission errors, counted per connection: every nth text is lost, sent twice, or held back until a
  // later one has overtaken it. 0: never.
  struct Faults {
    int32_t Lost = 0, Doubled = 0, Held = 0;
  };
  void SetFaults(Faults faults);
  void Lose(int32_t texts) { _lost = texts; }  // the next texts to any receiver
  void Ping();                                 // breaks connections that have not answered the last ping
  size_t Listeners(const std::string& channel) const;

  // Returns the permission to subscribe to a private channel. The game's server gives it to a player, whose client
  // sends it with the subscription.
  std::string Admission(const std::string& socketId, const std::string& channel, const std::string& member) const;

 private:
  struct Caller {
    std::string SocketId;
    std::map<std::string, std::string> Channels;  // by subscribed channel: the member id used there
    bool OwesPong = false;
    int32_t SentTexts = 0;  // the number of texts sent
    std::string Held;       // a text that is held back until another one has overtaken it
  };
  using Peer = LoopbackSocket::Peer;

  void Open(const Peer& peer);
  void Receive(const Peer& peer, const std::string& text);
  void Close(const Peer& peer);
  void Subscribe(const Peer& peer, Caller& caller, const Engine::Any& data);
  std::string Permission(const std::string& socketId, const std::string& channel, const std::string& member) const;
  bool Allow(const std::string& member);
  void Unsubscribe(const Peer& peer, Caller& caller, const std::string& channel);
  void Send(const Peer& peer, Caller& caller, const std::string& text);
  void SendToOthers(const Peer* sender, const std::string& channel, const std::string& text);
  std::vector<std::string> Members(const std::string& channel) const;

  const std::string _secret;
  mutable std::mutex _lock;
  std::map<Peer, Caller> _callers;
  std::map<std::string, std::set<std::string>> _shownPresent;          // by channel
  std::map<std::pair<std::string, std::string>, int32_t> _dismissals;  // by channel and member: their number
  int32_t _lastSocket = 0;
  std::chrono::steady_clock::time_point _second;  // the second to which the numbers in _sentEvents belong
  std::map<std::string, int32_t> _sentEvents;
  Faults _faults;
  std::atomic<int32_t> _lost = 0;
  LoopbackSocket _socket;  // must be the last member, because its thread has to end first
};

}  // namespace Quib::Samples
