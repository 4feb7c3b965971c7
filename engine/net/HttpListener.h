#pragma once

#include <functional>
#include <optional>
#include <string>

namespace Engine {

// loopback only; blocks, so worker threads only
struct HttpCall {
  std::string Path, Query, Body;
  std::function<void(const std::string& body)> Answer;
};
struct HttpListener {
  explicit HttpListener(int32_t port);
  ~HttpListener();
  std::optional<HttpCall> Next(double seconds);
};

}  // namespace Engine
