#include "sdk/frequencycapping/FrequencyService.h"

#include "sdk/core/Packages.h"

namespace Kestrix::FrequencyCapping {

using Opportunity = NextOpportunity;

// This package starts nothing: each module with capped items creates its own FrequencyService.
static const Packages::Entry<> _entry(90, "com.kestrix.sdk.frequencycapping", "frequencycapping", "1.2.0");

static bool IsAllowed(const FrequencyOption& option, const FrequencyState& state, Engine::DateTime now) {
  if (option.Unit == FrequencyUnit::TOTAL) return state.totalImpressions < option.Impressions;
  if (option.Unit == FrequencyUnit::SESSION) return state.sessionImpressions < option.Impressions;
  auto window = state.Find(option);
  return !window || !window->IsOpen(now) || window->totalImpressions < option.Impressions;
}

void FrequencyService::AddImpression(IFrequent& item) const {
  FrequencyState& state = item.Frequency().Stats;
  ++state.totalImpressions;
  ++state.sessionImpressions;
  for (const auto& window : state.windows) {
    window->MoveToNextIfExpired(Now());
    ++window->totalImpressions;
  }
}

bool FrequencyService::CanDisplay(IFrequent& item) const {
  const Frequency& rule = item.Frequency();
  auto allows = [&, now = Now()](const FrequencyOption& option) { return IsAllowed(option, rule.Stats, now); };
  return rule.Operator == FrequencyOperator::AND ? std::ranges::all_of(rule.FrequencyOptions, allows)
                                                 : std::ranges::any_of(rule.FrequencyOptions, allows);
}

std::set<FrequencyUnit> FrequencyService::FrequencyUnitsUnfulfilled(IFrequent& item) const {
  const Frequency& rule = item.Frequency();
  std::set<FrequencyUnit> unfulfilled;
  for (const FrequencyOption& option : rule.FrequencyOptions) {
    if (!IsAllowed(option, rule.Stats, Now())) unfulfilled.insert(option.Unit);
  }
  return unfulfilled;
}

// ---- The next opportunity

// Sorts by availability: a known time first, then the next session, then never.
static bool IsSooner(const Opportunity& a, const Opportunity& b) {
  return a.Type == b.Type ? a.NextTime < b.NextTime : a.Type > b.Type;
}

static Opportunity NextFor(const FrequencyOption& option, const FrequencyState& state, Engine::DateTime now) {
  bool isAllowed = IsAllowed(option, state, now);
  auto window = state.Find(option);
  if (window) window->MoveToNextIfExpired(now);
  if (isAllowed) return {NextOpportunityType::DATE_TIME, now};
  if (window) return {NextOpportunityType::DATE_TIME, window->End};
  return {option.Unit == FrequencyUnit::SESSION ? NextOpportunityType::NEXT_SESSION : NextOpportunityType::NEVER, {}};
}

// If all caps must allow it, the latest of their opportunities counts, otherwise the earliest.
Opportunity FrequencyService::NextOpportunity(IFrequent& item) const {
  const Frequency& rule = item.Frequency();
  Opportunity decisive;
  for (const FrequencyOption& option : rule.FrequencyOptions) {
    Opportunity next = NextFor(option, rule.Stats, Now());
    bool decides = rule.Operator == FrequencyOperator::AND ? IsSooner(decisive, next) : IsSooner(next, decisive);
    if (decisive.Type == NextOpportunityType::UNKNOWN || decides) decisive = next;
  }
  return decisive;
}

}  // namespace Kestrix::FrequencyCapping
