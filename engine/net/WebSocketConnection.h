#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>

namespace Engine {

enum class SocketEvent { Opened, Received, Failed, Closed };

// A WebSocket connection over the network. Thread-safe.
struct WebSocketConnection {
  // SilentSeconds: how long the peer may be silent. UnconfirmedSeconds: how long it may take to acknowledge sent data;
  // shorter, since the player waits for a reply in the chat.
  static inline std::atomic<int32_t> SilentSeconds = 120, UnconfirmedSeconds = 60;
  using Listener = std::function<void(SocketEvent event, std::string text)>;  // called on the network thread
  virtual ~WebSocketConnection() = default;
  virtual void Send(std::string text) = 0;
  virtual void Close() = 0;  // Closed is reported when the peer has agreed or a timeout has passed
  // Null unless the address begins with ws:// or wss://.
  static std::shared_ptr<WebSocketConnection> To(const std::string& url, Listener listener);
};

}  // namespace Engine
