#include "sdk/analytics/AnalyticsDiagnosticsApi.h"

#include "sdk/analytics/DnsUtils.h"
#include "sdk/analytics/HalvorCollectorRestUrls.h"

namespace Kestrix::Analytics {

static void CheckAddresses(const std::vector<std::string>& addresses) {
  if (addresses.empty()) throw Engine::Error("No IP address found.");
  for (const char* blocking : {"0.0.0.0", "::", "127.0.0.1", "::1"}) {
    if (std::ranges::find(addresses, blocking) == addresses.end()) continue;
    throw Engine::Error("Blocking IP address " + std::string(blocking) + " detected.");
  }
}

static HalvorDiagnosticsResult Check(const std::string& domain) {
  try {
    CheckAddresses(DnsUtils::GetHostEntry(domain));
    return {true, domain, "DNS resolution successful."};
  } catch (const std::exception& error) { return {false, domain, error.what()}; }
}

void AnalyticsDiagnosticsApi::PerformHalvorDiagnostics(
    Engine::Callback<void(const std::vector<HalvorDiagnosticsResult>&)> onCompleted) {
  std::vector<HalvorUrl> urls = HalvorCollectorRestUrlsProvider::RegisterUrls();
  std::ranges::copy(HalvorCollectorRestUrlsProvider::EventsUrls(), std::back_inserter(urls));
  auto check = Engine::RunInBackground([urls] {
    std::vector<HalvorDiagnosticsResult> results;
    for (const HalvorUrl& url : urls) results.push_back(Check(url.Domain));
    return results;
  });
  check.WhenDone([onCompleted](const std::vector<HalvorDiagnosticsResult>& results) { onCompleted(results); });
}

}  // namespace Kestrix::Analytics
