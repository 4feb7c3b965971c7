#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <string>
#include <thread>

// A web server that answers each caller in turn, and sends on until the caller hangs up.
class EndlessServer {
 public:
  EndlessServer() {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof place;
    bind(_door, reinterpret_cast<sockaddr*>(&place), size);
    listen(_door, 8);
    getsockname(_door, reinterpret_cast<sockaddr*>(&place), &size);
    _port = ntohs(place.sin_port);
    _thread = std::thread([this] {
      for (int caller; (caller = accept(_door, nullptr, nullptr)) >= 0; close(caller)) Answer(caller);
    });
  }
  ~EndlessServer() {
    _isEnding = true;
    shutdown(_door, SHUT_RDWR);
    _thread.join();
    close(_door);
  }
  std::string Address() const { return "http://127.0.0.1:" + std::to_string(_port); }

 private:
  void Answer(int caller) const {
    const std::string part(1 << 16, 'x');
    send(caller, "HTTP/1.1 200 OK\r\n\r\n", 19, MSG_NOSIGNAL);
    while (!_isEnding && send(caller, part.data(), part.size(), MSG_NOSIGNAL) > 0) {}
  }

  const int _door = socket(AF_INET, SOCK_STREAM, 0);
  int _port = 0;
  std::atomic<bool> _isEnding = false;
  std::thread _thread;
};
