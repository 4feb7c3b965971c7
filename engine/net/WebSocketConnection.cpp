#include "engine/net/WebSocketConnection.h"

#include <utility>  // needed by the Boost headers, which don't include it

#define BOOST_ASIO_HAS_CO_AWAIT 1  // this version of Boost only recognises clang's experimental coroutines
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <thread>

#include "engine/net/Network.h"
#include "engine/net/WebRequest.h"

namespace Engine {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using PlainStream = beast::tcp_stream;
using SafeStream = beast::ssl_stream<beast::tcp_stream>;

namespace {

struct NetworkThread {
  NetworkThread() {
    Security.set_options(asio::ssl::context::default_workarounds | asio::ssl::context::no_tlsv1 |
                         asio::ssl::context::no_tlsv1_1);
    Security.set_verify_mode(asio::ssl::verify_peer);
    Thread = std::thread([this] { Context.run(); });
  }
  ~NetworkThread() {
    Context.stop();
    Thread.join();
  }
  // Loads the system's trusted certificates. It takes as long as several frames, so it runs on the network thread.
  void LoadTrustedCertificates() {
    if (!std::exchange(_hasLoadedCertificates, true)) Security.set_default_verify_paths();
  }
  asio::ssl::context Security{asio::ssl::context::tls_client};
  // Never destroyed, since the destructor would wait for a name server that doesn't respond.
  asio::io_context& Context = *new asio::io_context(1);
  asio::executor_work_guard<asio::io_context::executor_type> StaysReady{Context.get_executor()};
  std::thread Thread;

 private:
  bool _hasLoadedCertificates = false;
};
NetworkThread& TheNetwork() {
  static NetworkThread network;
  return network;
}

// Everything except the operations of WebSocketConnection runs on the network thread.
template <class Stream>
struct Connection : WebSocketConnection, std::enable_shared_from_this<Connection<Stream>> {
  template <class... A>
  Connection(Address address, Listener listener, A&&... arguments)
      : Target(std::move(address)), Report(std::move(listener)), Peer(std::forward<A>(arguments)...) {}

  void Send(std::string text) override {
    Run(
        [](std::shared_ptr<Connection> self, std::string text) -> asio::awaitable<void> {
          self->Unsent.push_back(std::move(text));
          if (self->Unsent.size() > 1) co_return;  // the call that sends the first text also sends the others
          for (; !self->Unsent.empty(); self->Unsent.pop_front()) {
            co_await self->Peer.async_write(asio::buffer(self->Unsent.front()), asio::use_awaitable);
          }
          self->EndAfter(UnconfirmedSeconds);
          // Restores the longer timeout before the next keep-alive probe, since that may get lost. A new text restarts
          // the timer.
          self->NextKeepAlive.expires_after(std::chrono::seconds(QuietSeconds()));
          self->NextKeepAlive.async_wait([connection = self->weak_from_this()](beast::error_code wasRestarted) {
            if (const auto open = connection.lock(); open && !wasRestarted) open->EndAfter(SilentSeconds);
          });
        },
        std::move(text));
  }

  void Close() override {
    Run(
        [](std::shared_ptr<Connection> self, std::string) -> asio::awaitable<void> {
          if (std::exchange(self->IsClosing, true)) co_return;
          if (self->Peer.is_open()) {
            co_await self->Peer.async_close(websocket::close_code::normal, asio::use_awaitable);
          } else {
            beast::get_lowest_layer(self->Peer).close();
          }
        },
        "");
  }

  void Start() {
    Run(
        [](std::shared_ptr<Connection> self, std::string) -> asio::awaitable<void> {
          try {
            co_await self->Open();
            self->Report(SocketEvent::Opened, "");
            while (true) {
              beast::flat_buffer text;
              co_await self->Peer.async_read(text, asio::use_awaitable);
              self->Report(SocketEvent::Received, beast::buffers_to_string(text.data()));
            }
          } catch (const boost::system::system_error& error) {
            const bool isExpected = self->IsClosing || error.code() == websocket::error::closed;
            if (!isExpected) self->Report(SocketEvent::Failed, error.code().message());
          }
          self->Report(SocketEvent::Closed, "");
        },
        "");
  }

 private:
  using Work = asio::awaitable<void> (*)(std::shared_ptr<Connection>, std::string);
  void Run(Work work, std::string text) {
    // Errors of a write or close aren't handled here, since the pending read reports them.
    asio::co_spawn(TheNetwork().Context, work(this->shared_from_this(), std::move(text)), asio::detached);
  }

  // Each probe wakes a phone's radio for ten seconds, so it is sent late, but early enough for the connection to
  // survive a tunnel.
  static int32_t QuietSeconds() { return SilentSeconds - SilentSeconds / 4; }
  void EndAfter(int32_t silentSeconds) {
    SetPeerTimeout(beast::get_lowest_layer(Peer).socket().native_handle(), silentSeconds, QuietSeconds());
  }

  void ThrowIfClosing() const {
    if (IsClosing) throw boost::system::system_error(asio::error::operation_aborted);
  }

  asio::awaitable<void> Open() {
    std::string host = Target.Host;
    if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
    auto& stream = beast::get_lowest_layer(Peer);
    stream.expires_after(std::chrono::seconds(30));
    asio::ip::tcp::resolver resolver(TheNetwork().Context);
    auto found = co_await resolver.async_resolve(host, std::to_string(Target.Port), asio::use_awaitable);
    ThrowIfClosing();
    co_await stream.async_connect(found, asio::use_awaitable);
    EndAfter(SilentSeconds);
    ThrowIfClosing();
    if constexpr (std::same_as<Stream, SafeStream>) {
      TheNetwork().LoadTrustedCertificates();
      SafeStream& safe = Peer.next_layer();
      SSL_set_tlsext_host_name(safe.native_handle(), host.c_str());
      safe.set_verify_callback(asio::ssl::host_name_verification(host));
      co_await safe.async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
      ThrowIfClosing();
    }
    stream.expires_never();  // from here on, the WebSocket handles timeouts itself
    Peer.set_option(websocket::stream_base::timeout::suggested(beast::role_type::client));
    co_await Peer.async_handshake(Target.Host + ":" + std::to_string(Target.Port),
                                  Target.Path + (Target.Query.empty() ? "" : "?" + Target.Query), asio::use_awaitable);
  }

  const Address Target;
  const WebSocketConnection::Listener Report;
  websocket::stream<Stream> Peer;
  std::deque<std::string> Unsent;
  asio::steady_timer NextKeepAlive{TheNetwork().Context};
  bool IsClosing = false;
};

template <class Stream, class... A>
std::shared_ptr<WebSocketConnection> Started(A&&... arguments) {
  auto connection = std::make_shared<Connection<Stream>>(std::forward<A>(arguments)...);
  connection->Start();
  return connection;
}
}  // namespace

std::shared_ptr<WebSocketConnection> WebSocketConnection::To(const std::string& url, Listener listener) {
  auto address = Address::Parse(url);
  if (!address || address->Host.empty()) return nullptr;
  NetworkThread& network = TheNetwork();
  if (address->Scheme == "ws") return Started<PlainStream>(*address, std::move(listener), network.Context);
  if (address->Scheme != "wss") return nullptr;
  return Started<SafeStream>(*address, std::move(listener), network.Context, network.Security);
}

}  // namespace Engine
