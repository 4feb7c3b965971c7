#include "tests/engine/net/TestServer.h"

#include <sys/socket.h>
#include <unistd.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <list>
#include <thread>

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::ip::tcp;

struct TestServer::State {
  asio::io_context Context;
  tcp::acceptor Door{Context, {asio::ip::address_v4::loopback(), 0}};
  std::list<tcp::socket> Callers;
  std::vector<int> Handles;        // of the same sockets, for whoever ends them
  std::list<std::thread> Threads;  // the first accepts, one more for each caller
  std::atomic<bool> IsEnding = false;

  void Start(std::function<void(tcp::socket&)> serve) {
    Threads.emplace_back([this, serve] {
      while (true) {
        tcp::socket& caller = Callers.emplace_back(Context);
        beast::error_code code;
        Door.accept(caller, code);
        if (code || IsEnding) return;
        Handles.push_back(dup(caller.native_handle()));
        Threads.emplace_back([&caller, serve] {
          try {
            serve(caller);
          } catch (const boost::system::system_error&) {}  // the caller left
        });
      }
    });
  }
};

static void ServeRequests(tcp::socket& caller, const std::function<std::string(const TestServer::Request&)>& answer) {
  beast::flat_buffer buffer;
  while (true) {
    beast::http::request<beast::http::string_body> read;
    beast::http::read(caller, buffer, read);
    TestServer::Request request{std::string(read.method_string()), std::string(read.target()), "", read.body()};
    for (const auto& field : read) {
      std::string name(field.name_string());
      for (char& c : name) c = char(std::tolower(c));
      request.Headers += name + ": " + std::string(field.value()) + "\n";
    }
    std::string reply = answer(request);
    if (!reply.empty()) asio::write(caller, asio::buffer(reply));
    if (reply.find("Connection: close") == std::string::npos) continue;
    caller.shutdown(tcp::socket::shutdown_both);
    return;
  }
}

static void ServeSocket(tcp::socket& caller, const std::function<std::string(const std::string&)>& answer) {
  beast::websocket::stream<tcp::socket&> peer(caller);
  peer.accept();
  while (true) {
    beast::flat_buffer text;
    peer.read(text);
    std::string reply = answer(beast::buffers_to_string(text.data()));
    if (reply.empty()) {
      peer.close(beast::websocket::close_code::normal);
      return;
    }
    peer.write(asio::buffer(reply));
  }
}

TestServer::TestServer(std::unique_ptr<State> state) : _state(std::move(state)) {}
TestServer::TestServer(std::function<std::string(const Request&)> answer) : _state(std::make_unique<State>()) {
  _state->Start([answer](tcp::socket& caller) { ServeRequests(caller, answer); });
}
TestServer TestServer::Socket(std::function<std::string(const std::string&)> answer) {
  TestServer server(std::make_unique<State>());
  server._state->Start([answer](tcp::socket& caller) { ServeSocket(caller, answer); });
  return server;
}
TestServer::TestServer(TestServer&&) noexcept = default;

TestServer::~TestServer() {
  if (!_state) return;
  _state->IsEnding = true;
  beast::error_code ignored;
  tcp::socket last(_state->Context);
  last.connect(_state->Door.local_endpoint(), ignored);  // wakes the one who accepts
  _state->Threads.front().join();
  _state->Threads.pop_front();
  for (int handle : _state->Handles) shutdown(handle, SHUT_RDWR), close(handle);
  for (std::thread& thread : _state->Threads) thread.join();
}

std::string TestServer::Address(const std::string& scheme) const {
  return scheme + "://127.0.0.1:" + std::to_string(_state->Door.local_endpoint().port());
}
