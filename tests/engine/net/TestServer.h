#pragma once

#include <functional>
#include <memory>
#include <string>

// A web server on a free port of this machine, for as long as it lives.
class TestServer {
 public:
  struct Request {
    std::string Method, Target, Headers, Body;  // header names in small letters
  };
  // Gives the whole answer, its status line and headers too; "" never answers.
  explicit TestServer(std::function<std::string(const Request&)> answer);
  // A WebSocket server: each text goes to `answer`, what comes back to the caller; "" closes the connection.
  static TestServer Socket(std::function<std::string(const std::string&)> answer);
  TestServer(TestServer&&) noexcept;
  ~TestServer();
  std::string Address(const std::string& scheme = "http") const;

 private:
  struct State;
  explicit TestServer(std::unique_ptr<State> state);
  std::unique_ptr<State> _state;
};
