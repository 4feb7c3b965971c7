/*
 * Defines the names of ad events and of their values, and the builder that puts them together. A
 * caller creates a payload with its event type, chains the With methods and ends with Send. Until
 * then the values stay in a map inside the object. The ad type given at the start is more than a
 * value of the event: it also selects the settings that are looked up and decides whether frame
 * rates are measured.
 */
#pragma once

#include "engine/core/Text.h"
#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

// The name of AD_LOADED in events is "sys.ad_loaded".
ENUM(EventType, NONE, AD_INIT_COMPLETED, AD_GDPR_GRANTED, AD_GDPR_REVOKED, AD_LOAD_REQUESTED, AD_LOADED, AD_LOAD_FAILED,
     AD_DISPLAY_REQUESTED, AD_WILL_DISPLAY, AD_DISPLAYED, AD_DISPLAY_FAILED, AD_DISMISSED, AD_CLICKED, AD_REWARDED,
     AD_LOAD_OPP_SKIPPED, AD_DISPLAY_OPP_SKIPPED, AD_COMPETITION);

// The analytics receives the texts, not the identifiers, and some differ: FLOOR_PRICE is sent as
// "floor_price_nimbus". Changing a text therefore changes the data. UNIX_TIMESTAMP_MS is an input
// for Send, which replaces it with TIME_OVERRIDE.
struct EventKey {
  static constexpr const char *AD_TYPE = "ad_type", *LOAD_PLACEMENT = "load_placement",
                              *DISPLAY_PLACEMENT = "display_placement", *LOAD_FUNNEL_ID = "load_funnel_id",
                              *DISPLAY_FUNNEL_ID = "display_funnel_id", *AD_UNIT_ID = "ad_unit_id",
                              *CREATIVE_ID = "creative_id", *TAPJOY_TAG = "tapjoy_tag", *REASON = "reason",
                              *REASON_DETAIL = "reason_detail", *FROM_EXPIRATION = "from_expiration",
                              *FROM_REFRESH = "from_refresh", *AD_NETWORK = "ad_network",
                              *AD_NETWORK_TYPE = "ad_network_type", *AD_MEDIATOR = "ad_mediator",
                              *DURATION = "duration", *REWARD_ITEM = "reward_item",
                              *REWARD_QUANTITY = "reward_quantity", *AD_TRACKING_ENABLED = "ad_tracking_enabled",
                              *IMPRESSION_REVENUE = "impression_revenue",
                              *IMPRESSION_PRECISION = "impression_precision", *FLOOR_PRICE = "floor_price_nimbus",
                              *AUCTION_ID = "auction_id", *COMPETITION_ID = "competition_id",
                              *LOAD_FUNNEL_ID_MAX = "load_funnel_id_max",
                              *LOAD_FUNNEL_ID_NIMBUS = "load_funnel_id_nimbus",
                              *IMPRESSION_REVENUE_MAX = "impression_revenue_max",
                              *IMPRESSION_REVENUE_NIMBUS = "impression_revenue_nimbus", *MEDIATOR_WON = "mediator_won",
                              *ENGINE_VERSION = "engine_version", *ENGINE_STATUS = "engine_status",
                              *IMPRESSION_REVENUE_COMPETITOR = "impression_revenue_competitor",
                              *IMPRESSION_PRECISION_COMPETITOR = "impression_precision_competitor",
                              *AD_MEDIATOR_COMPETITOR = "ad_mediator_competitor",
                              *AD_NETWORK_EXTRAS = "ad_network_extras", *NETWORK_PLACEMENT_ID = "network_placement_id",
                              *SUPPLY_CONFIG_ID = "supply_config_id",
                              *SUPPLY_CONFIG_DESCRIPTION = "supply_config_description",
                              *SUPPLY_CONFIG_VERSION = "supply_config_version",
                              *ADS_ENABLED_ID = "ad_enabled_config_id",
                              *ADS_ENABLED_DESCRIPTION = "ad_enabled_config_description",
                              *ADS_ENABLED_VERSION = "ad_enabled_config_version",
                              *ADS_DEMAND_CONFIG = "ad_demand_config", *IS_TRACKED_SESSION = "is_tracked_session",
                              *FPS_AVG = "fps_avg", *FPS_MIN = "fps_min", *FPS_MAX = "fps_max",
                              *FPS_WELFORD_MEAN = "fps_welford_mean", *FPS_WELFORD_VARIANCE = "fps_welford_variance",
                              *UNIX_TIMESTAMP_MS = "unix_timestamp_ms", *TIME_OVERRIDE = "time_override";
};

// Builds an ad event for the publisher's analytics:
//   EventPayload(EventType::AD_CLICKED, AdType::REWARDED).With(EventKey::AD_UNIT_ID, unit).Send();
// Adding an existing key throws DuplicateKeyError.
class EventPayload {
 public:
  explicit EventPayload(EventType eventType, AdType adType = AdType::NONE);  // NONE: without "ad_type"

  // Returns this same object, so a chain that starts with a temporary must be finished in the same
  // statement.
  EventPayload& With(const char* key, Engine::Any value);
  // Chosen for enumerations, because it matches them without a conversion to Any: AdType::REWARDED
  // is stored as "rewarded".
  template <Engine::HasNames E>
  EventPayload& With(const char* key, E value) {  // in lower case
    // The explicit Any leads to the overload above instead of back to this one.
    return With(key, Engine::Any(Engine::ToLower(Engine::EnumName(value))));
  }
  EventPayload& WithPlacement(const char* key, const Placement& placement);  // its extras, too: "load_placement_extras"
  // Stores the name in lower case, or "unknown" if it is empty.
  EventPayload& WithNetwork(const std::string& network);
  // Add the publisher's settings that decide whether an ad may be loaded, or shown at a placement.
  EventPayload& WithAdsEnabled();
  EventPayload& WithSupplyConfig(const Placement& placement);
  // Records whether sampling is enabled, as the sampling service reports it at the time of this
  // call.
  EventPayload& AddIsSessionTracked();
  // The reference is valid as long as the payload exists. Before Send, the content lacks the frame
  // rates and the default time.
  const Engine::ValueMap& Build() const { return _info; }
  void Send();  // skips an optional event if this session sends only mandatory ones

 private:
  // Has an effect beyond this event: for banners, AD_DISPLAYED starts a recording in the
  // FpsReporter and AD_DISMISSED ends it. Other events and ad types are left unchanged.
  void AddFrames();
  // Makes sure that the event has a TIME_OVERRIDE, from the caller's timestamp if there is one.
  void AddTime();

  EventType _eventType;
  AdType _adType;
  Engine::ValueMap _info;
};

}  // namespace Kestrix::Ads
