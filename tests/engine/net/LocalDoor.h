#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>

// An open port of this machine, where clients wait until their connection is accepted.
struct LocalDoor {
  const int Socket = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in Place{};

  explicit LocalDoor(int waitingCallers) {
    Place.sin_family = AF_INET;
    Place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof Place;
    bind(Socket, reinterpret_cast<sockaddr*>(&Place), size);
    listen(Socket, waitingCallers);
    getsockname(Socket, reinterpret_cast<sockaddr*>(&Place), &size);
  }
  ~LocalDoor() { close(Socket); }
  LocalDoor(const LocalDoor&) = delete;
  std::string Address() const { return "http://127.0.0.1:" + std::to_string(ntohs(Place.sin_port)); }
};
