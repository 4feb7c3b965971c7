#include "app/samples/loopback/LoopbackSocket.h"

#include <utility>  // missing in Boost's headers

#define BOOST_ASIO_HAS_CO_AWAIT 1  // this version of Boost only detects coroutines of the draft standard
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <set>
#include <thread>

#include "app/samples/loopback/LoopbackDoor.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::use_awaitable;
using asio::ip::tcp;

namespace {

using Context = std::shared_ptr<asio::io_context>;

struct SocketLine : LoopbackSocket::Line, std::enable_shared_from_this<SocketLine> {
  SocketLine(Context context, tcp::socket socket) : Keeps(std::move(context)), Stream(std::move(socket)) {}

  void Send(std::string text) override {
    Do([text = std::move(text)](SocketLine& self) {
      self.UnsentBytes += text.size();
      if (self.UnsentBytes > LoopbackSocket::MaxUnsent) return self.Drop();
      self.Unsent.push_back(text);
      if (self.Unsent.size() == 1) self.Spawn(&SocketLine::Write);
    });
  }
  void Close() override {
    Do([](SocketLine& self) { self.Spawn(&SocketLine::SayGoodbye); });
  }
  void Cut() override {
    Do([](SocketLine& self) {
      self.IsCut = true;
      self.StopSendingWhenCut();
    });
  }

  // Runs `step` on the server's thread, like everything below.
  template <class F>
  void Do(F step) {
    asio::post(*Keeps, [self = shared_from_this(), step = std::move(step)] { step(*self); });
  }
  void Spawn(asio::awaitable<void> (*step)(std::shared_ptr<SocketLine>)) {
    asio::co_spawn(*Keeps, step(shared_from_this()), asio::detached);  // if `step` fails, the connection has ended
  }
  static asio::awaitable<void> Write(std::shared_ptr<SocketLine> self) {
    for (; !self->Unsent.empty(); self->Unsent.pop_front()) {
      co_await self->Stream.async_write(asio::buffer(self->Unsent.front()), use_awaitable);
      self->UnsentBytes -= self->Unsent.front().size();
    }
    self->StopSendingWhenCut();
  }
  static asio::awaitable<void> SayGoodbye(std::shared_ptr<SocketLine> self) {
    co_await self->Stream.async_close(beast::websocket::close_code::normal, use_awaitable);
  }
  // Lets the peer end the connection. Closing it here could lose data that was already sent.
  void StopSendingWhenCut() {
    beast::error_code ignored;
    if (IsCut && Unsent.empty()) Stream.next_layer().shutdown(tcp::socket::shutdown_send, ignored);
  }
  void Drop() {  // also discards unsent data in the system's buffers
    beast::error_code ignored;
    Stream.next_layer().set_option(asio::socket_base::linger(true, 0), ignored);
    End();
  }
  void End() {
    using Limits = beast::websocket::stream_base;
    Stream.set_option(Limits::timeout{Limits::none(), Limits::none(), false});  // otherwise its timer keeps running
    beast::error_code ignored;
    Stream.next_layer().close(ignored);
  }

  Context Keeps;  // used by the stream
  beast::websocket::stream<tcp::socket> Stream;
  std::deque<std::string> Unsent;
  size_t UnsentBytes = 0;
  bool IsCut = false;
};

}  // namespace

struct LoopbackSocket::State {
  State(Events events, const LoopbackPlace& place)
      : Events(std::move(events)), Place(place), Door(OpenDoor(*Network, place)), Address("ws://" + AddressOf(Door)) {
    asio::co_spawn(*Network, Accept(), asio::detached);
    Thread = std::thread([this] { Network->run(); });
  }
  ~State() {
    asio::post(*Network, [this] {
      Door.close();
      for (const auto& line : Lines) line->End();
    });
    Thread.join();  // ends when no work is left
  }

  asio::awaitable<void> Accept() {
    asio::steady_timer pause(*Network);
    while (true) {
      beast::error_code code;
      tcp::socket socket = co_await Door.async_accept(asio::redirect_error(use_awaitable, code));
      if (!Door.is_open()) co_return;
      if (code) {  // this process has no free file: new connections wait in the queue until others have ended
        pause.expires_after(std::chrono::milliseconds(20));
        co_await pause.async_wait(use_awaitable);
        continue;
      }
      Admit(std::move(socket));
    }
  }
  void Admit(tcp::socket socket) {
    auto line = std::make_shared<SocketLine>(Network, std::move(socket));
    Lines.insert(line);
    asio::co_spawn(*Network, Serve(line), asio::detached);
  }
  asio::awaitable<void> Serve(std::shared_ptr<SocketLine> line) {
    // Clients may be silent, but must answer pings.
    line->Stream.set_option(beast::websocket::stream_base::timeout{Place.Patience, Place.Rest, true});
    bool isOpen = false;
    try {
      co_await line->Stream.async_accept(use_awaitable);
      isOpen = true;
      if (Events.Opened) Events.Opened(line);
      while (true) {
        beast::flat_buffer text;
        co_await line->Stream.async_read(text, use_awaitable);
        if (Events.Received) Events.Received(line, beast::buffers_to_string(text.data()));
      }
    } catch (const boost::system::system_error&) {}  // the connection has ended
    Lines.erase(line);
    line->End();
    if (isOpen && Events.Closed) Events.Closed(line);
  }

  Events Events;
  const LoopbackPlace Place;
  Context Network = std::make_shared<asio::io_context>(1);
  tcp::acceptor Door;
  const std::string Address;
  std::set<std::shared_ptr<SocketLine>> Lines;
  std::thread Thread;
};

LoopbackSocket::LoopbackSocket(Events events, const LoopbackPlace& place)
    : _state(std::make_unique<State>(std::move(events), place)) {}
LoopbackSocket::~LoopbackSocket() = default;
void LoopbackSocket::Adopt(int caller) {
  asio::post(*_state->Network,
             [state = _state.get(), caller] { state->Admit(tcp::socket(*state->Network, tcp::v4(), caller)); });
}
std::string LoopbackSocket::Address() const { return _state->Address; }
