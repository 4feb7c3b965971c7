#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace Engine {

// loopback only; blocks, so worker threads only
struct HttpCall {
  std::string Path, Query, Body;
  std::function<void(const std::string& body)> Answer;  // once, with a page; never called: the caller gets nothing
};
class HttpListener {
 public:
  explicit HttpListener(int32_t port);  // 0: any free one; taken already: Error
  ~HttpListener();
  int32_t Port() const;
  std::optional<HttpCall> Next(double seconds);

 private:
  struct State;
  std::shared_ptr<State> _state;
};

}  // namespace Engine
