#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>

namespace Engine {

enum class SocketNews { Opened, Received, Failed, Closed };

// The connection of a WebSocket over the network. Any thread.
struct SocketLine {
  // For so long may the peer's machine stay silent, and for so long not confirm what was sent: whoever writes in the
  // chat waits for answers.
  static inline std::atomic<int32_t> SilentSeconds = 120, UnconfirmedSeconds = 60;
  using Listener = std::function<void(SocketNews news, std::string text)>;  // on the network's thread
  virtual ~SocketLine() = default;
  virtual void Send(std::string text) = 0;
  virtual void Close() = 0;  // Closed comes when the peer has agreed, or did not in time
  static std::shared_ptr<SocketLine> To(const std::string& url, Listener listener);  // ws:// or wss://, else none
};

}  // namespace Engine
