#pragma once

#include <linux/filter.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <string>

// Simulates a dead connection: the current clients of this address receive nothing, not even a disconnect, until a call
// with `silent` = false. Returns false if there is no client, or if the system doesn't allow it.
inline bool SilenceCallersOf(const std::string& address, bool silent = true) {
  const int port = std::stoi(address.substr(address.rfind(':') + 1));
  sock_filter nothing{.code = BPF_RET | BPF_K, .jt = 0, .jf = 0, .k = 0};
  const sock_fprog filter{.len = 1, .filter = &nothing};
  int silenced = 0;
  for (int socket = 0; socket < 1024; ++socket) {
    sockaddr_in place{};
    socklen_t size = sizeof place;
    if (getpeername(socket, reinterpret_cast<sockaddr*>(&place), &size) != 0 || ntohs(place.sin_port) != port) continue;
    if (setsockopt(socket, SOL_SOCKET, silent ? SO_ATTACH_FILTER : SO_DETACH_FILTER, &filter, sizeof filter) != 0)
      return false;
    ++silenced;
  }
  return silenced > 0;
}
