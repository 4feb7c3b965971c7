/*
 * Applies the display limits by joining stored counts with the rules the caller passes in.
 * CanDisplay and NextOpportunity only ask the frequency service, while AddImpression also changes
 * the counts. They reach the counts through Stats, which switches to the signed-in player first.
 */
#include "sdk/ads/capping/CappingService.h"

#include "sdk/core/Providers.h"

namespace Kestrix::Ads {

// The current rules, with the player's stored counts for an ad type and placement.
struct CountedRule : FrequencyCapping::IFrequent {
  CountedRule(const CappingService::Rules& rules, const AdsUserStats& stats, const std::string& id)
      : _frequency(rules) {
    if (auto found = stats.find(id); found != stats.end()) _frequency.Stats.MergeState(found->second);
  }
  FrequencyCapping::Frequency& Frequency() override { return _frequency; }

 private:
  FrequencyCapping::Frequency _frequency;
};

static std::string GetAdsStatsKey(AdType type, const std::string& placementName) {
  return Engine::EnumName(type) + "." + placementName;
}

// ---- The player's counts

// Returns the current player's counts. When another player signs in, the previous player's are stored.
AdsUserStats& CappingService::Stats() {
  std::string userId = KestrixServiceFactory::GetService<UserIdProvider>().UserId.Get();
  if (_userId != userId) {
    // Must happen before the next line replaces the counts, or those since the last loss of focus
    // would be lost.
    if (_userId) _cappingStorage.Store(*_userId, _currentStats);
    _currentStats = _cappingStorage.Restore(userId);
    _userId = userId;
  }
  return _currentStats;
}
void CappingService::OnApplicationFocus(bool hasFocus) {
  // _userId is the owner of the loaded counts, who may differ from the player signed in by now.
  if (!hasFocus && _userId) _cappingStorage.Store(*_userId, _currentStats);
}

// ---- Counting

bool CappingService::CanDisplay(AdType type, const std::string& placementName, const Rules& rules) {
  const std::string id = GetAdsStatsKey(type, placementName);
  if (rules.empty() || !Stats().contains(id)) return true;
  CountedRule rule(rules, Stats(), id);
  return _frequencyService.CanDisplay(rule);
}

FrequencyCapping::NextOpportunity CappingService::NextOpportunity(AdType type, const std::string& placementName,
                                                                  const Rules& rules) {
  CountedRule rule(rules, Stats(), GetAdsStatsKey(type, placementName));
  return _frequencyService.NextOpportunity(rule);
}

void CappingService::AddImpression(AdType type, const std::string& placementName, const Rules& rules) {
  const std::string id = GetAdsStatsKey(type, placementName);
  if (rules.empty()) {
    // Old impressions must not count if rules are configured again later.
    Stats().erase(id);
    return;
  }
  CountedRule rule(rules, Stats(), id);
  _frequencyService.AddImpression(rule);
  // The rule holds a copy of the state, so the new impression has to be written back. It is stored
  // when the focus is lost or the player changes.
  Stats()[id] = rule.Frequency().Stats;
}

}  // namespace Kestrix::Ads
