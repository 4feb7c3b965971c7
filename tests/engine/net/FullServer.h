#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>
#include <vector>

// An address that swallows what is sent to it: as many callers wait there as it has room for, and nobody lets them in.
class FullServer {
 public:
  FullServer() {
    _place.sin_family = AF_INET;
    _place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof _place;
    bind(_door, reinterpret_cast<sockaddr*>(&_place), size);
    listen(_door, 0);
    getsockname(_door, reinterpret_cast<sockaddr*>(&_place), &size);
    for (int& caller : _callers) {
      caller = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
      connect(caller, reinterpret_cast<sockaddr*>(&_place), size);
    }
  }
  ~FullServer() {
    for (int caller : _callers) close(caller);
    close(_door);
  }
  FullServer(const FullServer&) = delete;
  std::string Address() const { return "http://127.0.0.1:" + std::to_string(ntohs(_place.sin_port)); }

 private:
  const int _door = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in _place{};
  std::vector<int> _callers = std::vector<int>(4);
};
