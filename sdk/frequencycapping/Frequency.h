#pragma once

#include <optional>

#include "engine/core/DateTime.h"
#include "engine/core/Type.h"

namespace Kestrix::FrequencyCapping {

ENUM(FrequencyUnit, TOTAL, SESSION, SECOND, MINUTE, HOUR, DAY, WEEK, MONTH);
ENUM(FrequencyOperator, AND, OR);  // every cap must allow, or one

// One cap: so many impressions in so many units of time.
struct FrequencyOption {
  int32_t Impressions = 0;
  FrequencyUnit Unit = FrequencyUnit::TOTAL;
  int32_t Period = 0;
  bool operator==(const FrequencyOption&) const = default;
};

// The time in which one cap counts at present; without an end none has begun.
struct FrequencyWindow {
  std::optional<Engine::DateTime> Start, End;
  int32_t totalImpressions = 0;
  FrequencyOption frequencyOption;
};

// What has been shown so far.
struct FrequencyState {
  int32_t totalImpressions = 0;
  int32_t sessionImpressions = 0;  // never stored
  std::vector<FrequencyWindow> windows;
};

// How often something may be shown.
struct Frequency {
  std::vector<FrequencyOption> FrequencyOptions;
  FrequencyOperator Operator = FrequencyOperator::AND;
  FrequencyState Stats;
};

struct IFrequent {
  virtual ~IFrequent() = default;
  virtual Kestrix::FrequencyCapping::Frequency& Frequency() = 0;
};

}  // namespace Kestrix::FrequencyCapping
