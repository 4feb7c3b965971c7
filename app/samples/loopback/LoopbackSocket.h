#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/samples/loopback/LoopbackPlace.h"

// A WebSocket server on this machine, with a thread of its own, for as long as it lives.
class LoopbackSocket {
 public:
  // A connection. Any thread may use it, also once it has ended.
  struct Line {
    virtual ~Line() = default;
    virtual void Send(std::string text) = 0;
    virtual void Close() = 0;  // with the closing handshake
    virtual void Cut() = 0;    // breaks the connection without a handshake, after what was sent before
  };
  using Peer = std::shared_ptr<Line>;
  // Called on the server's thread. Each connection that has opened closes once, whoever ended it.
  struct Events {
    std::function<void(const Peer&)> Opened;
    std::function<void(const Peer&, const std::string& text)> Received;
    std::function<void(const Peer&)> Closed;
  };

  // Bytes. Who takes no more while so many wait is cut off: they would fill the memory.
  static constexpr size_t MostUnsent = 4 << 20;

  explicit LoopbackSocket(Events events, const LoopbackPlace& place = {});
  ~LoopbackSocket();
  void Take(int caller);        // a socket that has come by another door
  std::string Address() const;  // "ws://127.0.0.1:40123"

 private:
  struct State;
  std::unique_ptr<State> _state;
};
