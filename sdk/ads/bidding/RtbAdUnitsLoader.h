#pragma once

#include <unordered_map>

#include "engine/core/Routine.h"
#include "sdk/ads/bidding/AdUnit.h"
#include "sdk/ads/config/AdsInternalConfig.h"
#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Ads {

// Asks the publisher's ad-unit service what the ads of the main mediator are worth. An answer is kept for hours, also
// over a restart; a failure leaves what is known as it was.
class RtbAdUnitsLoader : public Engine::Object {
 public:
  using AdUnits = std::unordered_map<std::string, Waterfall>;  // by the ad unit's id

  explicit RtbAdUnitsLoader(PexwoldConfig config) : _config(std::move(config)) {}
  void LoadAdUnits(const std::vector<std::string>& adUnitIds, const std::string& country);
  const AdUnits& GetAdUnits() const { return _adUnits; }

  // "A:B:key", signed: the service knows by it that the request is ours.
  static std::string GenerateRequestSignature(const std::string& apiKey, std::vector<std::string> adUnitIds,
                                              const std::string& secret);

 private:
  bool IsCacheTimeAboveRefreshInterval() const;
  Engine::Routine Request(std::vector<std::string> adUnitIds, std::string country);
  void TakeAnswer(const std::string& body);

  const PexwoldConfig _config;
  IBrisomiPlayerPrefs& _prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>();
  AdUnits _adUnits;
};

}  // namespace Kestrix::Ads
