#pragma once

#include <atomic>
#include <thread>

#include "tests/engine/net/LocalDoor.h"

// A web server that handles one client at a time and sends data until the client disconnects.
class EndlessServer {
 public:
  EndlessServer() {
    _thread = std::thread([this] {
      for (int caller; (caller = accept(_door.Socket, nullptr, nullptr)) >= 0; close(caller)) Respond(caller);
    });
  }
  ~EndlessServer() {
    _isEnding = true;
    shutdown(_door.Socket, SHUT_RDWR);
    _thread.join();
  }
  std::string Address() const { return _door.Address(); }

 private:
  void Respond(int caller) const {
    const std::string part(1 << 16, 'x');
    send(caller, "HTTP/1.1 200 OK\r\n\r\n", 19, MSG_NOSIGNAL);
    while (!_isEnding && send(caller, part.data(), part.size(), MSG_NOSIGNAL) > 0) {}
  }

  const LocalDoor _door{8};
  std::atomic<bool> _isEnding = false;
  std::thread _thread;
};
