#pragma once

#include <memory>
#include <optional>

#include "engine/core/DateTime.h"
#include "engine/core/Type.h"

namespace Kestrix::FrequencyCapping {

ENUM(FrequencyUnit, TOTAL, SESSION, SECOND, MINUTE, HOUR, DAY, WEEK, MONTH);
ENUM(FrequencyOperator, AND, OR);  // AND: all caps must allow it; OR: one is enough

// One cap: the maximum number of impressions within a period.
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

// The period in which one cap currently counts. It begins with the first use after the previous window, not at a
// calendar date.
struct FrequencyWindow {
  std::optional<Engine::DateTime> Start, End;  // missing until the window has begun
  int32_t totalImpressions = 0;
  FrequencyOption frequencyOption;

  bool IsOpen(Engine::DateTime now) const;  // false for a start in the future, which comes from a clock that was fast
  void MoveToNextIfExpired(Engine::DateTime now);
  RECORD(FrequencyWindow)
};

// The impressions so far. The owner stores them as JSON.
struct FrequencyState {
  int32_t totalImpressions = 0;
  int32_t sessionImpressions = 0;  // not stored
  std::vector<std::shared_ptr<FrequencyWindow>> windows;

  FrequencyState() = default;
  explicit FrequencyState(const std::vector<FrequencyOption>& options);
  std::shared_ptr<FrequencyWindow> Find(const FrequencyOption& option) const;  // null if there is none
  // Takes over the counts of another state, and its windows for all caps that haven't changed.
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
  // Reads {"freqOperator": "OR", "freqOptions": [{"impressions": 3, "unit": "DAY", "period": 1}]} and ignores other
  // members. Throws ArgumentError for an invalid option.
  static Frequency GetFrequencyFromJson(const Engine::Any& json);
  std::string ToText() const;
};

struct IFrequent {
  virtual ~IFrequent() = default;
  virtual Kestrix::FrequencyCapping::Frequency& Frequency() = 0;
};

}  // namespace Kestrix::FrequencyCapping
