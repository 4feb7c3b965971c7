#pragma once

#include <unordered_map>

#include "engine/core/Routine.h"
#include "sdk/ads/bidding/AdUnit.h"
#include "sdk/ads/config/AdsInternalConfig.h"
#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Ads {

// Requests the prices of the main mediator's ads from the publisher's ad-unit service. A response is cached for hours,
// also across restarts. A failed request changes nothing.
class RtbAdUnitsLoader : public Engine::Object {
 public:
  using AdUnits = std::unordered_map<std::string, Waterfall>;  // by ad unit id

  explicit RtbAdUnitsLoader(PexwoldConfig config) : _config(std::move(config)) {}
  void LoadAdUnits(const std::vector<std::string>& adUnitIds, const std::string& country);
  const AdUnits& GetAdUnits() const { return _adUnits; }

  // Returns a signature of "A:B:key", by which the service authenticates the request.
  static std::string GenerateRequestSignature(const std::string& apiKey, std::vector<std::string> adUnitIds,
                                              const std::string& secret);

 private:
  bool IsCacheTimeAboveRefreshInterval() const;
  Engine::Routine Request(std::vector<std::string> adUnitIds, std::string country);
  void HandleResponse(const std::string& body);

  const PexwoldConfig _config;
  IBrisomiPlayerPrefs& _prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>();
  AdUnits _adUnits;
};

}  // namespace Kestrix::Ads
