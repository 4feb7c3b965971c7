#pragma once

#include "engine/core/Callback.h"

namespace Engine {

struct SocketLine;
enum class SocketNews;
struct WebSocket : Object {  // events on the main thread, in order of arrival; answers pings itself
  WebSocket() = default;
  ~WebSocket() override;
  void Connect(const std::string& url);  // leaves the peer it had, without an event
  void Send(const std::string& text);    // not open: ignored
  void Close();
  bool IsOpen() const { return _state == State::Open; }
  Event<> Opened, Closed;  // each Connect ends in one Closed, also when it failed
  Event<const std::string&> Received, Failed;
  void Receive(const std::string& text);  // as if from the peer: reported in the next frame
  // Stands for every peer: connects succeed next frame, sent texts go there.
  static void SetServer(Callback<void(WebSocket&, const std::string&)> server);

 private:
  enum class State { Closed, Connecting, Open, Closing };
  void Post(SocketNews news, const std::string& text = "");
  void Handle(SocketNews news, const std::string& text);
  void Leave();

  std::shared_ptr<SocketLine> _line;  // none while a test's server stands for the peer
  State _state = State::Closed;
  Callback<void(SocketNews, std::string)> _report;  // of this connection, not of an earlier one
  int32_t _connection = 0;
};

}  // namespace Engine
