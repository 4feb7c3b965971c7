#pragma once

#include <atomic>
#include <mutex>
#include <set>

#include "app/samples/loopback/LoopbackSocket.h"
#include "engine/core/Any.h"

namespace Quib::Samples {

// The service that carries news to the players at once: the hosted channels' protocol 5. Any thread.
class RealtimeService {
 public:
  RealtimeService();
  std::string Address() const { return _socket.Address(); }
  void Take(int caller) { _socket.Take(caller); }  // a socket that has come by another door

  // Sends an event to all who listen; `data` is JSON. With a sender it comes from that member, else from the server.
  void Push(const std::string& channel, const std::string& event, const std::string& data,
            const std::string& sender = "");
  // Who may no longer listen, hears no more, and the permissions that the member has got so far don't count any more.
  void Dismiss(const std::string& channel, const std::string& member);
  // Whether others are to hear what this member says now, here or in a call. Each may speak only so often a second.
  bool LetSpeak(const std::string& member);
  // Shows these members as present, though they have no connection.
  void Seat(const std::string& channel, std::set<std::string> members);
  void Cut();  // breaks all connections
  // What happens to events on their way, counted for each connection: every so-manieth text is lost, sent twice or held
  // back until a later one has overtaken it. 0: never.
  struct Mishaps {
    int32_t Lost = 0, Doubled = 0, Held = 0;
  };
  void Spoil(Mishaps mishaps);
  void Lose(int32_t texts) { _lost = texts; }  // the next texts, whoever they are for
  void Ping();                                 // breaks connections that have not answered the last ping
  size_t Listeners(const std::string& channel) const;

  // The permission to listen to a private channel. The game's server gives it to a player, whose client shows it when
  // it subscribes.
  std::string Admission(const std::string& socketId, const std::string& channel, const std::string& member) const;

 private:
  struct Caller {
    std::string SocketId;
    std::map<std::string, std::string> Channels;  // the subscribed channels, and the member id on each
    bool OwesPong = false;
    int32_t Told = 0;  // texts
    std::string Held;  // a text that waits to be overtaken
  };
  using Peer = LoopbackSocket::Peer;

  void Open(const Peer& peer);
  void Receive(const Peer& peer, const std::string& text);
  void Close(const Peer& peer);
  void Subscribe(const Peer& peer, Caller& caller, const Engine::Any& data);
  std::string Permission(const std::string& socketId, const std::string& channel, const std::string& member) const;
  bool MaySpeak(const std::string& member);
  void Unsubscribe(const Peer& peer, Caller& caller, const std::string& channel);
  void Tell(const Peer& peer, Caller& caller, const std::string& text);
  void SendToOthers(const Peer* sender, const std::string& channel, const std::string& text);
  std::vector<std::string> Members(const std::string& channel) const;

  const std::string _secret;
  mutable std::mutex _lock;
  std::map<Peer, Caller> _callers;
  std::map<std::string, std::set<std::string>> _seated;                // by channel
  std::map<std::pair<std::string, std::string>, int32_t> _dismissals;  // by channel and member: how often
  int32_t _lastSocket = 0;
  std::chrono::steady_clock::time_point _second;  // of which _said tells the members' events
  std::map<std::string, int32_t> _said;
  Mishaps _mishaps;
  std::atomic<int32_t> _lost = 0;
  LoopbackSocket _socket;  // last: its thread ends first
};

}  // namespace Quib::Samples
