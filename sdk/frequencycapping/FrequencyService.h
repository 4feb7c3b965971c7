#pragma once

#include <set>

#include "sdk/core/ClockProvider.h"
#include "sdk/frequencycapping/Frequency.h"

namespace Kestrix::FrequencyCapping {

ENUM(NextOpportunityType, UNKNOWN, NEVER, NEXT_SESSION, DATE_TIME);

struct NextOpportunity {
  NextOpportunityType Type = NextOpportunityType::UNKNOWN;  // there is no cap
  std::optional<Engine::DateTime> NextTime;                 // of DATE_TIME
  bool operator==(const NextOpportunity&) const = default;
};

// Counts how often something is shown, and decides whether it may be shown again. The counts are stored in the item;
// its owner has to save them after each call that changes them.
class FrequencyService : public Engine::Object {
 public:
  explicit FrequencyService(AtomicReference<IClockProvider>& clock) : _clock(clock) {}
  void AddImpression(IFrequent& item) const;
  bool CanDisplay(IFrequent& item) const;
  std::set<FrequencyUnit> FrequencyUnitsUnfulfilled(IFrequent& item) const;  // of the caps that don't allow it
  // Also starts a new window for each cap whose window isn't open.
  Kestrix::FrequencyCapping::NextOpportunity NextOpportunity(IFrequent& item) const;

 private:
  Engine::DateTime Now() const { return _clock.Get()->GetServerTime(); }

  AtomicReference<IClockProvider>& _clock;
};

}  // namespace Kestrix::FrequencyCapping
