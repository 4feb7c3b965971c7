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

  // To all who listen; `data` is JSON. With a sender it is one member's word, else the server's.
  void Push(const std::string& channel, const std::string& event, const std::string& data,
            const std::string& sender = "");
  void Seat(const std::string& channel, std::set<std::string> members);  // they are there, though no line is theirs
  void Cut();                                                            // breaks all lines
  // What befalls the news on their way, counted for each line: every so-manieth text is lost, comes twice or is held back
  // until a later one has passed it. 0: none.
  struct Mishaps {
    int32_t Lost = 0, Doubled = 0, Held = 0;
  };
  void Spoil(Mishaps mishaps);
  void Lose(int32_t texts) { _lost = texts; }  // the next ones, whoever they are for
  void Ping();                                 // breaks the lines that have not answered the last one
  size_t Listeners(const std::string& channel) const;

  // What the game's server gives to a player who may listen to a private channel: he shows it when he subscribes.
  std::string Admission(const std::string& socketId, const std::string& channel, const std::string& member) const;

 private:
  struct Caller {
    std::string SocketId;
    std::map<std::string, std::string> Channels;  // to which he listens, and as whom
    bool OwesPong = false;
    int32_t Told = 0;  // texts
    std::string Held;  // one that waits to be passed
  };
  using Peer = LoopbackSocket::Peer;

  void Open(const Peer& peer);
  void Receive(const Peer& peer, const std::string& text);
  void Close(const Peer& peer);
  void Subscribe(const Peer& peer, Caller& caller, const Engine::Any& data);
  void Unsubscribe(const Peer& peer, Caller& caller, const std::string& channel);
  void Tell(const Peer& peer, Caller& caller, const std::string& text);
  void SendToOthers(const Peer* sender, const std::string& channel, const std::string& text);
  std::vector<std::string> Members(const std::string& channel) const;

  const std::string _secret;
  mutable std::mutex _lock;
  std::map<Peer, Caller> _callers;
  std::map<std::string, std::set<std::string>> _seated;  // by channel
  int32_t _lastSocket = 0;
  Mishaps _mishaps;
  std::atomic<int32_t> _lost = 0;
  LoopbackSocket _socket;  // last: its thread ends first
};

}  // namespace Quib::Samples
