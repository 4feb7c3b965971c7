#include "engine/net/WebSocket.h"

#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/net/Network.h"
#include "engine/net/WebSocketConnection.h"

namespace Engine {

static Callback<void(WebSocket&, const std::string&)> _server;
static const ApplicationPart _part(ApplicationPart::Phase::Network, nullptr, [] { _server = nullptr; });

void WebSocket::SetServer(Callback<void(WebSocket&, const std::string&)> server) { _server = std::move(server); }

WebSocket::~WebSocket() { Leave(); }

void WebSocket::Leave() {
  if (_connection) _connection->Close();
  _connection = nullptr;
  _state = State::Closed;
}

void WebSocket::Connect(const std::string& url) {
  Leave();
  _state = State::Connecting;
  _report = Bind(this, [this, number = ++_connectionNumber](SocketEvent event, std::string text) {
    if (number == _connectionNumber) Handle(event, text);
  });
  bool hasServer = _server && !_server.IsDead();
  if (auto address = RealAddress(url, hasServer)) {
    // Tests that wait for background work wait for the connection, but not for messages from the peer.
    auto open = std::make_shared<std::optional<PendingWork>>(std::in_place);
    _connection = WebSocketConnection::To(*address, [report = _report, open](SocketEvent event, std::string text) {
      RunOnMainThread([report, event, open, text = std::move(text)] {
        open->reset();
        report(event, text);
      });
    });
    if (_connection) return;
  }
  if (hasServer) {
    Post(SocketEvent::Opened);
  } else {
    Post(SocketEvent::Failed, "Can't connect to " + url + ".");
    Post(SocketEvent::Closed);
  }
}

void WebSocket::Post(SocketEvent event, const std::string& text) {
  RunOnMainThread([report = _report, event, text] { report(event, text); }, true);
}

void WebSocket::Handle(SocketEvent event, const std::string& text) {
  if (_state == State::Closed) return;
  switch (event) {
    case SocketEvent::Opened:
      if (_state != State::Connecting) return;  // closed in the meantime
      _state = State::Open;
      Opened.Raise();
      break;
    case SocketEvent::Received:
      if (_state == State::Open) Received.Raise(text);
      break;
    case SocketEvent::Failed:
      Failed.Raise(text);
      break;
    case SocketEvent::Closed:
      _state = State::Closed;
      _connection = nullptr;
      Closed.Raise();
      break;
  }
}

void WebSocket::Send(const std::string& text) {
  if (_state != State::Open) return;
  if (_connection) {
    _connection->Send(text);
  } else {
    auto server = _server;  // copied, since the call may set another server
    server(*this, text);
  }
}

void WebSocket::Close() {
  if (_state == State::Closed || _state == State::Closing) return;
  _state = State::Closing;
  if (_connection) {
    _connection->Close();
  } else {
    Post(SocketEvent::Closed);
  }
}

void WebSocket::Receive(const std::string& text) { Post(SocketEvent::Received, text); }

}  // namespace Engine
