#pragma once

#include <string>
#include <vector>

namespace Kestrix::Analytics {

struct DnsUtils {
  // The addresses of a host by name: "127.0.0.1", "::1". Blocks; an unknown host is an Error.
  static std::vector<std::string> GetHostEntry(const std::string& domainName);
};

}  // namespace Kestrix::Analytics
