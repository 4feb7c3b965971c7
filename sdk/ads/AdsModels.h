#pragma once

#include <optional>

#include "engine/core/DateTime.h"
#include "engine/core/Type.h"

namespace Kestrix::FrequencyCapping {
struct NextOpportunity;
}  // namespace Kestrix::FrequencyCapping

namespace Kestrix::Ads {

ENUM(AdType, NONE, BANNER, INTERSTITIAL, REWARDED, OFFERWALL, NATIVE);
ENUM(AdSkipGameReason, GAME_AD_TYPE_CAPPED, GAME_USER_NOT_ELIGIBLE, GAME_NO_AD_READY, GAME_LOGIC_SKIP);
ENUM(AdNetworkType, UNKNOWN, TRADITIONAL, BACKFILL, ADVANCED_BIDDING);
ENUM(NextOpportunityType, UNKNOWN, NEVER, NEXT_SESSION, DATE_TIME);

// The place in the game where an ad is requested.
struct Placement {
  using ExtraData = std::optional<Engine::OrderedMap<std::string, std::string>>;

  Placement(std::string primary = "none", ExtraData extras = {})
      : Placement(std::move(primary), -1, std::move(extras)) {}
  Placement(std::string primary, int32_t opportunity, ExtraData extras = {})
      : Primary(std::move(primary)), Opportunity(opportunity), Extras(std::move(extras)) {}
  std::optional<std::string> SerializeExtras() const;  // a JSON object

  std::string Primary;
  int32_t Opportunity;  // number of the opportunity to show an ad; -1: none
  ExtraData Extras;     // sent with the events
};

struct ImpressionData {
  std::string AdUnitId, NetworkLineItemId, CreativeId;
  double Revenue = 0;  // of a single impression
  std::string Precision, Network;
  AdNetworkType NetworkType = AdNetworkType::UNKNOWN;
  std::optional<std::string> AuctionId;  // for an ad bought in real time

  // Returns the data from the load, updated with the values that were reported when the ad was shown.
  static ImpressionData MergeImpressionData(const ImpressionData& load, const ImpressionData& display);
};

struct Reward {
  std::string Currency;
  int32_t Quantity = 0;
  std::string Signature;
};
struct RewardOption {
  Ads::Reward Reward;
  double Probability = 0;
};

struct NextOpportunity {
  NextOpportunity() = default;
  explicit NextOpportunity(const FrequencyCapping::NextOpportunity& next);

  NextOpportunityType Type = NextOpportunityType::UNKNOWN;
  std::optional<Engine::DateTime> NextTime;  // only with DATE_TIME
};

}  // namespace Kestrix::Ads
