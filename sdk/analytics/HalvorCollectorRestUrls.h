#pragma once

#include <string>
#include <vector>

#include "sdk/core/BrisomiPlayerPrefs.h"

namespace Kestrix::Analytics {

// One place where the collector may be reached.
struct HalvorUrl {
  std::string Domain, Url;
  bool IsDefault = false;  // made from the API key, not an alternative of the build's
};

struct HalvorCollectorRestUrlsProvider {
  static std::vector<HalvorUrl> RegisterUrls();
  static std::vector<HalvorUrl> EventsUrls();
};

// The endpoints for one kind of call: the one that answered last comes first, at the next start, too. Main thread.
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
