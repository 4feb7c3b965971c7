#pragma once

#include <chrono>
#include <cstdint>
#include <string>

// The address and limits of a local server. If the address is taken or not on this machine, the server throws a
// std::runtime_error with a full sentence.
struct LoopbackPlace {
  std::string Host = "127.0.0.1";  // "0.0.0.0": other machines can connect, too
  uint16_t Port = 0;               // 0: any free one
  bool OpensLater = false;         // connections wait until `Open`, when the server is fully set up
  // The time to send a request or to receive a response. Slower connections are closed, because each one uses a file
  // and a thread.
  std::chrono::milliseconds Patience = std::chrono::minutes(1);
  // The time after which an idle connection is closed. Games close their own after two minutes.
  std::chrono::milliseconds Rest = std::chrono::minutes(3);
};
