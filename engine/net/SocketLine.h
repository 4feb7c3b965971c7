#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>

namespace Engine {

enum class SocketNews { Opened, Received, Failed, Closed };

// The connection of a WebSocket over the network. Any thread.
struct SocketLine {
  static inline std::atomic<int32_t> SilentSeconds = 120;                   // as long may the peer's machine not answer
  using Listener = std::function<void(SocketNews news, std::string text)>;  // on the network's thread
  virtual ~SocketLine() = default;
  virtual void Send(std::string text) = 0;
  virtual void Close() = 0;  // Closed comes when the peer has agreed, or did not in time
  static std::shared_ptr<SocketLine> To(const std::string& url, Listener listener);  // ws:// or wss://, else none
};

}  // namespace Engine
