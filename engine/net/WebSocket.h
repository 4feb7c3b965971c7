#pragma once

#include "engine/core/Callback.h"

namespace Engine {

struct WebSocket : Object {  // events on the main thread, in order of arrival; answers pings itself
  void Connect(const std::string& url);
  void Send(const std::string& text);
  void Close();
  bool IsOpen() const;
  Event<> Opened, Closed;
  Event<const std::string&> Received, Failed;
  void Receive(const std::string& text);  // as if from the peer
  static void SetServer(Callback<void(WebSocket&, const std::string&)>
                            server);  // stands for every peer: connects succeed next frame, sent texts go there
};

}  // namespace Engine
