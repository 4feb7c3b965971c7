#pragma once

#include "engine/core/Callback.h"

namespace Engine {

struct WebSocketConnection;
enum class SocketEvent;
// Events are raised on the main thread, in order of arrival; pings are answered automatically.
struct WebSocket : Object {
  WebSocket() = default;
  ~WebSocket() override;
  void Connect(const std::string& url);  // drops a previous connection without an event
  void Send(const std::string& text);    // ignored unless open
  void Close();
  bool IsOpen() const { return _state == State::Open; }
  Event<> Opened, Closed;  // Closed is also raised if Connect fails
  Event<const std::string&> Received, Failed;
  void Receive(const std::string& text);  // simulates a message from the peer, reported in the next frame
  // For tests: replaces every peer. Connections succeed in the next frame, and sent texts go to `server`.
  static void SetServer(Callback<void(WebSocket&, const std::string&)> server);

 private:
  enum class State { Closed, Connecting, Open, Closing };
  void Post(SocketEvent event, const std::string& text = "");
  void Handle(SocketEvent event, const std::string& text);
  void Leave();

  std::shared_ptr<WebSocketConnection> _connection;  // null if there is none, or if a test's server replaces it
  State _state = State::Closed;
  Callback<void(SocketEvent, std::string)> _report;  // for the current connection; replaced by the next Connect
  int32_t _connectionNumber = 0;
};

}  // namespace Engine
