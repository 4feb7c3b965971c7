#pragma once

#include <string>
#include <vector>

#include "sdk/core/BrisomiPlayerPrefs.h"

namespace Kestrix::Analytics {

// An address of the collector.
struct HalvorUrl {
  std::string Domain, Url;
  bool IsDefault = false;  // derived from the API key, not one of the build's alternatives
};

struct HalvorCollectorRestUrlsProvider {
  static std::vector<HalvorUrl> RegisterUrls();
  static std::vector<HalvorUrl> EventsUrls();
};

// The endpoints for one kind of request. The one that accepted the last request comes first, also after a restart. Main
// thread only.
class HalvorCollectorRestUrlsPrioritizer {
 public:
  HalvorCollectorRestUrlsPrioritizer(std::vector<HalvorUrl> urls, std::string key, IBrisomiPlayerPrefs& prefs);
  const std::vector<HalvorUrl>& PrioritizedUrls() const { return _urls; }
  void Prioritize(const HalvorUrl& successfulUrl);

 private:
  void Sort();

  std::vector<HalvorUrl> _urls;
  const std::string _key;
  IBrisomiPlayerPrefs& _prefs;
};

}  // namespace Kestrix::Analytics
