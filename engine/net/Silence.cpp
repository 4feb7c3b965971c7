// Detects dead connections: without this, a client that only receives would wait for ever.
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include <algorithm>

#include "engine/net/Network.h"

namespace Engine {

void SetPeerTimeout(int socket, int32_t seconds, int32_t keepAliveAfter) {
  const auto set = [socket](int level, int option, int value) {
    setsockopt(socket, level, option, &value, sizeof value);
  };
  set(SOL_SOCKET, SO_KEEPALIVE, keepAliveAfter > 0);
  set(IPPROTO_TCP, TCP_KEEPIDLE, std::max(1, keepAliveAfter));
  // Up to 8, since a slow connection needs some seconds to acknowledge a probe.
  set(IPPROTO_TCP, TCP_KEEPINTVL, std::clamp(seconds, 1, 8));
  // Limits the time instead of the number of probes, and also applies to sent data.
  set(IPPROTO_TCP, TCP_USER_TIMEOUT, seconds * 1000);
}

}  // namespace Engine
