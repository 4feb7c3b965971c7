#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

namespace Engine {

struct HttpPage {
  std::string Body;
  int32_t Status = 200;
  std::map<std::string, std::string> Headers = {};  // in addition to Content-Length; default Content-Type: HTML
};

struct HttpCall {
  std::string Path, Query, Body;
  // Call it once. If it is never called, the browser gets no response.
  std::function<void(const HttpPage& page)> Answer;
};
// Accepts connections from this machine only. It blocks, so use it on worker threads.
class HttpListener {
 public:
  explicit HttpListener(int32_t port);  // 0: any free port; throws Error if the port is in use
  ~HttpListener();
  int32_t Port() const;
  std::optional<HttpCall> Next(double seconds);

 private:
  struct State;
  std::shared_ptr<State> _state;
};

}  // namespace Engine
