#include "sdk/analytics/DnsUtils.h"

#include <arpa/inet.h>
#include <netdb.h>

#include <memory>

#include "engine/core/Error.h"

namespace Kestrix::Analytics {

std::vector<std::string> DnsUtils::GetHostEntry(const std::string& domainName) {
  addrinfo wanted{.ai_socktype = SOCK_STREAM};
  addrinfo* found = nullptr;
  int failure = getaddrinfo(domainName.c_str(), nullptr, &wanted, &found);
  if (failure != 0) throw Engine::Error(gai_strerror(failure), domainName);
  std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> list(found, &freeaddrinfo);
  std::vector<std::string> addresses;
  for (const addrinfo* entry = found; entry; entry = entry->ai_next) {
    char text[NI_MAXHOST];
    if (getnameinfo(entry->ai_addr, entry->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST) == 0) {
      addresses.emplace_back(text);
    }
  }
  return addresses;
}

}  // namespace Kestrix::Analytics
