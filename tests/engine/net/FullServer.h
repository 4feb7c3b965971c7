#pragma once

#include <vector>

#include "tests/engine/net/LocalDoor.h"

// An address that never accepts a connection: some clients wait in its queue, further ones get no response at all.
class FullServer {
 public:
  FullServer() {
    for (int& caller : _callers) {
      caller = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
      connect(caller, reinterpret_cast<const sockaddr*>(&_door.Place), sizeof _door.Place);
    }
  }
  ~FullServer() {
    for (int caller : _callers) close(caller);
  }
  std::string Address() const { return _door.Address(); }

 private:
  const LocalDoor _door{0};
  std::vector<int> _callers = std::vector<int>(4);
};
