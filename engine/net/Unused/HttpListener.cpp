#include "engine/net/Unused/HttpListener.h"

#include <utility>  // needed by the Boost headers, which don't include it

#define BOOST_ASIO_HAS_CO_AWAIT 1  // this version of Boost only recognises clang's experimental coroutines
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <deque>

#include "engine/core/Error.h"

namespace Engine {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;

struct HttpListener::State : std::enable_shared_from_this<HttpListener::State> {
  struct Caller {
    std::shared_ptr<State> Listener;  // set by a request, which may be answered after the listener's end
    beast::tcp_stream Stream;
  };

  asio::awaitable<void> Listen() {
    while (true) {
      auto socket = co_await Door.async_accept(asio::use_awaitable);
      auto caller = std::make_shared<Caller>(nullptr, beast::tcp_stream(std::move(socket)));
      asio::co_spawn(Context, Read(caller), asio::detached);
    }
  }

  // Each connection is read separately, since browsers open some in advance and leave them idle.
  asio::awaitable<void> Read(std::shared_ptr<Caller> caller) {
    beast::flat_buffer buffer;
    http::request<http::string_body> request;
    caller->Stream.expires_after(std::chrono::seconds(30));
    co_await http::async_read(caller->Stream, buffer, request, asio::use_awaitable);
    std::string target(request.target());
    size_t mark = std::min(target.find('?'), target.size());
    caller->Listener = shared_from_this();
    Calls.push_back({target.substr(0, mark), target.substr(std::min(mark + 1, target.size())), request.body(),
                     [caller](const HttpPage& page) { Answer(caller->Stream, page); }});
  }

  static void Answer(beast::tcp_stream& stream, const HttpPage& page) {
    http::response<http::string_body> response(http::status(page.Status), 11, page.Body);
    response.set(http::field::content_type, "text/html; charset=utf-8");
    for (const auto& [name, value] : page.Headers) response.set(name, value);
    response.keep_alive(false);
    response.prepare_payload();
    beast::error_code gone;  // the browser may have closed the connection
    http::write(stream, response, gone);
    stream.socket().shutdown(asio::ip::tcp::socket::shutdown_both, gone);
  }

  asio::io_context Context{1};
  asio::ip::tcp::acceptor Door{Context};
  std::deque<HttpCall> Calls;
};

HttpListener::HttpListener(int32_t port) : _state(std::make_shared<State>()) {
  try {
    asio::ip::tcp::endpoint place(asio::ip::address_v4::loopback(), uint16_t(port));
    _state->Door.open(place.protocol());
    _state->Door.set_option(asio::socket_base::reuse_address(true));
    _state->Door.bind(place);
    _state->Door.listen();
  } catch (const boost::system::system_error& error) {
    throw Error("Port " + std::to_string(port) + " can't be opened for connections: " + error.code().message() + ".");
  }
  asio::co_spawn(_state->Context, _state->Listen(), asio::detached);
}

HttpListener::~HttpListener() {
  _state->Calls.clear();
  _state->Door.close();
}

int32_t HttpListener::Port() const { return _state->Door.local_endpoint().port(); }

std::optional<HttpCall> HttpListener::Next(double seconds) {
  auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
  while (_state->Calls.empty()) {
    auto left = std::chrono::duration_cast<std::chrono::nanoseconds>(end - std::chrono::steady_clock::now());
    if (_state->Context.run_one_for(left) == 0) return std::nullopt;
  }
  HttpCall call = std::move(_state->Calls.front());
  _state->Calls.pop_front();
  return call;
}

}  // namespace Engine
