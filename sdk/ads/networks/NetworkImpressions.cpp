#include "sdk/ads/networks/NetworkImpressions.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "sdk/ads/AdUtils.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::Ads {

static std::string Member(const Engine::Any& json, std::string_view name) {
  return JsonUtils::Get<std::string>(json, name, "");
}

// ---- MAX

// Returns the network for a name with additions, such as "APPLOVIN_EXCHANGE" or "Google AdMob".
static std::string MaxNetwork(const std::string& name) {
  static constexpr std::string_view networks[] = {"mopub",     "tapjoy",    "admob",  "applovin",   "chartboost",
                                                  "facebook",  "engineads", "vungle", "apponboard", "ironsource",
                                                  "inmobi",    "iqzone",    "hyprmx", "amazon",     "fyber",
                                                  "mintegral", "nimbus",    "meta",   "unknown"};
  if (name.empty()) return "unknown";
  std::string first = Engine::ToLower(name.substr(0, name.find('_')));
  if (first.empty()) return "UNKNOWN";
  std::erase_if(first, [](unsigned char letter) { return letter >= 128 || !std::isalnum(letter); });
  for (std::string_view network : networks) {
    if (first.find(network) != std::string::npos) return std::string(network);
  }
  return name;
}

static std::string MaxPrecision(const std::string& text) {
  if (text.empty()) return "unknown";
  for (ImpressionPrecision precision : Engine::EnumValues<ImpressionPrecision>()) {
    std::string name = Engine::ToLower(Engine::EnumName(precision));
    if (text.find(name) != std::string::npos) return name;
  }
  return text;
}

// Derives the way in which the network competed from the precision of the price.
static AdNetworkType MaxNetworkType(const std::string& precision, const std::string& network) {
  switch (AdUtils::ToImpressionPrecision(precision)) {
    case ImpressionPrecision::ESTIMATED:
      if (network == "facebook" || network == "meta") return AdNetworkType::ADVANCED_BIDDING;
      [[fallthrough]];
    case ImpressionPrecision::PUBLISHER_DEFINED:
      return AdNetworkType::TRADITIONAL;
    case ImpressionPrecision::EXACT:
    case ImpressionPrecision::UNDISCLOSED:
    case ImpressionPrecision::UNDEFINED:
      return AdNetworkType::ADVANCED_BIDDING;
    default:
      return AdNetworkType::UNKNOWN;
  }
}

ImpressionData NetworkImpressions::ReadMax(const std::string& json) {
  Engine::Any values = Engine::Json::TryParse(json).value_or(nullptr);
  ImpressionData impression{.AdUnitId = Member(values, "ad_unit_id"),
                            .NetworkLineItemId = Member(values, "network_placement_id"),
                            .CreativeId = Member(values, "creative_id"),
                            .Revenue = TextUtils::ParseNumber(Member(values, "impression_revenue")),
                            .Precision = MaxPrecision(Member(values, "impression_precision")),
                            .Network = MaxNetwork(Member(values, "network_name"))};
  impression.NetworkType = MaxNetworkType(impression.Precision, impression.Network);
  return impression;
}

// ---- Nimbus

ImpressionData NetworkImpressions::ReadNimbus(const std::string& json) {
  Engine::Any values = Engine::Json::TryParse(json).value_or(nullptr);
  std::string network = Engine::ToLower(Member(values, "network"));
  return {.CreativeId = Member(values, "creative_id"),
          .Revenue = AdUtils::ToImpressionRevenue(TextUtils::ParseNumber(Member(values, "bid_raw"))),
          .Network = network == "aps" ? "amazon" : network,
          .AuctionId = Member(values, "auction_id")};
}

}  // namespace Kestrix::Ads
