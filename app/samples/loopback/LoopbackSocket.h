#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/samples/loopback/LoopbackPlace.h"

// A local WebSocket server with its own thread, which runs for as long as the object lives.
class LoopbackSocket {
 public:
  // A connection. Any thread may use it, even after the connection has ended.
  struct Line {
    virtual ~Line() = default;
    virtual void Send(std::string text) = 0;
    virtual void Close() = 0;  // with the closing handshake
    virtual void Cut() = 0;    // breaks the connection without a handshake, after sending what is still waiting
  };
  using Peer = std::shared_ptr<Line>;
  // Called on the server's thread. `Closed` is called exactly once for every opened connection, whichever side ended it.
  struct Events {
    std::function<void(const Peer&)> Opened;
    std::function<void(const Peer&, const std::string& text)> Received;
    std::function<void(const Peer&)> Closed;
  };

  // In bytes. A connection with more unsent data than this is dropped, because it would fill the memory.
  static constexpr size_t MaxUnsent = 4 << 20;

  explicit LoopbackSocket(Events events, const LoopbackPlace& place = {});
  ~LoopbackSocket();
  void Adopt(int caller);       // takes over a socket that another server has accepted
  std::string Address() const;  // "ws://127.0.0.1:40123"

 private:
  struct State;
  std::unique_ptr<State> _state;
};
