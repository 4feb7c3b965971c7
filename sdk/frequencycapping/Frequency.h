#pragma once

#include <memory>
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

  bool HasWindow() const { return Unit >= FrequencyUnit::SECOND && Unit <= FrequencyUnit::MONTH; }
  Engine::DateTime CalculateEnd(Engine::DateTime start) const;  // ArgumentError without a window
  std::string ToText() const;
  RECORD(FrequencyOption)
};

// The time in which one cap counts at present. It begins with the first use after the window before, never by the
// calendar.
struct FrequencyWindow {
  std::optional<Engine::DateTime> Start, End;  // missing until the window has begun
  int32_t totalImpressions = 0;
  FrequencyOption frequencyOption;

  bool IsOpen(Engine::DateTime now) const;  // one that begins after now comes from a clock that was ahead: it is over
  void MoveToNextIfExpired(Engine::DateTime now);
  RECORD(FrequencyWindow)
};

// What has been shown so far. Whoever owns it stores it, as JSON.
struct FrequencyState {
  int32_t totalImpressions = 0;
  int32_t sessionImpressions = 0;  // never stored
  std::vector<std::shared_ptr<FrequencyWindow>> windows;

  FrequencyState() = default;
  explicit FrequencyState(const std::vector<FrequencyOption>& options);
  std::shared_ptr<FrequencyWindow> Find(const FrequencyOption& option) const;  // null: none
  // Takes over the counts of another state, and its windows for those caps that are still the same.
  void MergeState(const FrequencyState& stateToMerge);
  void HandleLoaded();
  RECORD(FrequencyState)
};

// How often something may be shown.
struct Frequency {
  std::vector<FrequencyOption> FrequencyOptions;
  FrequencyOperator Operator = FrequencyOperator::AND;
  FrequencyState Stats;

  Frequency() = default;
  explicit Frequency(std::vector<FrequencyOption> options, FrequencyOperator combination = FrequencyOperator::AND)
      : FrequencyOptions(std::move(options)), Operator(combination), Stats(FrequencyOptions) {}
  // {"freqOperator": "OR", "freqOptions": [{"impressions": 3, "unit": "DAY", "period": 1}]}, among other members.
  // ArgumentError for an option that can't be read.
  static Frequency GetFrequencyFromJson(const Engine::Any& json);
  std::string ToText() const;
};

struct IFrequent {
  virtual ~IFrequent() = default;
  virtual Kestrix::FrequencyCapping::Frequency& Frequency() = 0;
};

}  // namespace Kestrix::FrequencyCapping
