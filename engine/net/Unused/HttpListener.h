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
  std::map<std::string, std::string> Headers = {};  // beside its length; without "Content-Type" it is HTML
};

// loopback only; blocks, so worker threads only
struct HttpCall {
  std::string Path, Query, Body;
  std::function<void(const HttpPage& page)> Answer;  // once; never called: the caller gets nothing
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
