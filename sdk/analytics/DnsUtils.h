#pragma once

#include <string>
#include <vector>

namespace Kestrix::Analytics {

struct DnsUtils {
  // Returns the addresses of a host: "127.0.0.1", "::1". Blocks; throws Error for an unknown host.
  static std::vector<std::string> GetHostEntry(const std::string& domainName);
};

}  // namespace Kestrix::Analytics
