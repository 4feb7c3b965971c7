/*
 * Reads the settings that need more than a single typed lookup: the retry policy from JSON, the
 * settings of the price service from several keys, and the mandatory events from a list. Each
 * falls back to a default if nothing is configured. A retry policy goes through RetryConfig, which
 * mirrors the remote format, and ToPolicy turns it into the type for the retry engine.
 */
#include "sdk/ads/config/AdsInternalConfig.h"

#include <ranges>

#include "sdk/core/Utilities.h"

namespace Kestrix::Ads {
namespace {

// A retry policy in the publisher's format.
struct RetryConfig {
  std::string strategy = "Fixed";
  int32_t minDelaySeconds = 1, maxDelaySeconds = 128, maxRetries = INT32_MAX;
  std::vector<int32_t> sequenceSeconds = {1, 2, 4, 8, 16, 32, 64, 128};
  float scaleFactor = 1;
  double jitterFactor = 0;
  int32_t exponent = 1;

  static RetryConfig GetDefault(AdMediator mediator);
  RetryPolicy ToPolicy() const;
  RECORD(RetryConfig)
};
DESCRIBE(RetryConfig, void, strategy, minDelaySeconds, maxDelaySeconds, maxRetries, sequenceSeconds, scaleFactor,
         jitterFactor, exponent);

RetryConfig RetryConfig::GetDefault(AdMediator mediator) {
  RetryConfig config;
  if (mediator != AdMediator::NIMBUS) return config;
  // The limit equals the last delay of the sequence, as in the general defaults, where both are
  // 128.
  config.maxDelaySeconds = 300;
  config.sequenceSeconds = {1, 5, 10, 30, 60, 150, 300};
  return config;
}

// Fixed delays need a sequence; without one, the default delays apply.
RetryPolicy RetryConfig::ToPolicy() const {
  // An unknown strategy name counts as Fixed and doesn't reject the rest of the policy.
  RetryPolicy policy{.Strategy = Engine::EnumValue<BackOffStrategies>(strategy).value_or(BackOffStrategies::Fixed),
                     .MaxRetries = maxRetries,
                     .BaseDelay = Engine::TimeSpan::Seconds(minDelaySeconds),
                     .MaxDelay = Engine::TimeSpan::Seconds(maxDelaySeconds),
                     .ScaleFactor = scaleFactor,
                     .JitterFactor = jitterFactor,
                     .Exponent = exponent};
  // An empty sequence gets the general delays of 1 to 128 seconds, whatever the mediator.
  const std::vector<int32_t> sequence = sequenceSeconds.empty() ? RetryConfig().sequenceSeconds : sequenceSeconds;
  for (int32_t seconds : sequence) policy.Sequence.push_back(Engine::TimeSpan::Seconds(seconds));
  return policy;
}

}  // namespace

RetryPolicy AdsInternalConfig::GetRetryPolicy(AdType type, AdMediator mediator) {
  // The tag of `Other` outweighs type and mediator in the choice of the setting.
  const auto property = GetProperty("retry_config", {.Type = type, .Mediator = mediator, .Other = "retry_load_ad"});
  try {
    if (property) return Engine::Json::Read<RetryConfig>(property->value).ToPolicy();
  } catch (const Engine::Error&) {}  // an invalid policy counts as none
  return RetryConfig::GetDefault(mediator).ToPolicy();
}

PexwoldConfig AdsInternalConfig::GetPexwoldConfig() {
  // Each default comes from the new struct, so it is defined in one place.
  PexwoldConfig config;
  config.PexwoldEnabled = Get("pexwold_enabled", config.PexwoldEnabled);
  config.PexwoldAuthToken = Get("pexwold_auth_token", config.PexwoldAuthToken);
  config.PexwoldSignatureSecret = Get("pexwold_signature_secret", config.PexwoldSignatureSecret);
  config.PexwoldRequestTimeoutSeconds = Get("pexwold_request_timeout_seconds", config.PexwoldRequestTimeoutSeconds);
  config.PexwoldCacheRefreshIntervalHours =
      Get("pexwold_cache_refresh_interval_hours", config.PexwoldCacheRefreshIntervalHours);
  return config;
}

// Reads a list such as "sys.ad_loaded, sys.ad_clicked".
std::vector<std::string> AdsInternalConfig::GetEventsMandatory(const std::vector<std::string>& otherwise) {
  const auto property = GetProperty("events_mandatory");
  // A setting that exists but is empty gives an empty list, not `otherwise`.
  if (!property) return otherwise;
  std::vector<std::string> names;
  for (auto piece : std::views::split(property->value, ',')) {
    std::string_view name = TextUtils::Trim(std::string_view(piece.begin(), piece.end()));
    // Empty pieces are skipped: "a, ,b" gives "a" and "b". The view is copied, since the property
    // ends with this function.
    if (!name.empty()) names.emplace_back(name);
  }
  return names;
}

}  // namespace Kestrix::Ads
