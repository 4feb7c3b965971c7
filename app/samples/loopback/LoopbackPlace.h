#pragma once

#include <chrono>
#include <cstdint>
#include <string>

// Where a server waits for its callers. A server whose place is taken, or isn't on this machine, throws a
// std::runtime_error that says so in a sentence.
struct LoopbackPlace {
  std::string Host = "127.0.0.1";  // "0.0.0.0": other machines reach it, too
  uint16_t Port = 0;               // 0: any free one
  bool OpensLater = false;         // callers wait until `Open`, so that nobody finds a server that is half set up
  // Who takes longer to send a request, or to take its answer, is hung up on: each holds a file and a thread.
  std::chrono::milliseconds Patience = std::chrono::minutes(1);
  // So is who asks nothing for so long. Games give up an idle connection after two minutes.
  std::chrono::milliseconds Rest = std::chrono::minutes(3);
};
