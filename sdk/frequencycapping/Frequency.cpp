#include "sdk/frequencycapping/Frequency.h"

#include <set>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::FrequencyCapping {

DESCRIBE(FrequencyOption, void, Impressions, Unit, Period);
DESCRIBE(FrequencyWindow, void, totalImpressions, frequencyOption);
DESCRIBE(FrequencyState, void, totalImpressions, windows);

// ---- Time windows

// The times of a window are stored in seconds since 1970; 0 means none.
static int64_t ToSeconds(const std::optional<Engine::DateTime>& date) {
  return date ? DateTimeExt::ToUnixTime(*date) : 0;
}
static std::optional<Engine::DateTime> FromSeconds(int64_t seconds) {
  return seconds == 0 ? std::nullopt : std::optional(DateTimeExt::FromUnixTime(seconds));
}
static const Engine::Type::Properties _times(FrequencyWindow::OwnType, [](Engine::Type& type) {
  type.AddProperty<FrequencyWindow>(
      "startJson", [](FrequencyWindow& window) { return ToSeconds(window.Start); },
      [](FrequencyWindow& window, int64_t seconds) { window.Start = FromSeconds(seconds); });
  type.AddProperty<FrequencyWindow>(
      "endJson", [](FrequencyWindow& window) { return ToSeconds(window.End); },
      [](FrequencyWindow& window, int64_t seconds) { window.End = FromSeconds(seconds); });
});

// Limits periods to a thousand years, so that the end is always a valid date.
Engine::DateTime FrequencyOption::CalculateEnd(Engine::DateTime start) const {
  static constexpr double secondsOfUnit[] = {0, 0, 1, 60, 3600, 86400, 604800};
  if (!HasWindow()) throw Engine::ArgumentError("Not supported FrequencyUnit: " + Engine::EnumName(Unit));
  if (Unit == FrequencyUnit::MONTH) return start.AddMonths(std::min(Period, 12'000));
  return start + Engine::TimeSpan::Seconds(std::min(secondsOfUnit[size_t(Unit)] * Period, 3.15e10));
}

std::string FrequencyOption::ToText() const {
  return Engine::Format("Impressions: {0}, Unit: {1}, Period: {2}", Impressions, Engine::EnumName(Unit), Period);
}

bool FrequencyWindow::IsOpen(Engine::DateTime now) const {
  // In seconds; even a correct clock is sometimes adjusted backwards by so much.
  static constexpr double correction = 60;
  return End && now <= *End && (!Start || (*Start - now).Seconds() <= correction);
}
void FrequencyWindow::MoveToNextIfExpired(Engine::DateTime now) {
  if (IsOpen(now)) return;
  Start = now;
  End = frequencyOption.CalculateEnd(now);
  totalImpressions = 0;
}

// ---- States

FrequencyState::FrequencyState(const std::vector<FrequencyOption>& options) {
  for (const FrequencyOption& option : options) {
    if (!option.HasWindow()) continue;
    windows.push_back(std::make_shared<FrequencyWindow>());
    windows.back()->frequencyOption = option;
  }
}

std::shared_ptr<FrequencyWindow> FrequencyState::Find(const FrequencyOption& option) const {
  auto found = std::ranges::find(windows, option, [](const auto& window) { return window->frequencyOption; });
  return found == windows.end() ? nullptr : *found;
}

void FrequencyState::MergeState(const FrequencyState& stateToMerge) {
  std::set<std::shared_ptr<FrequencyWindow>> taken;  // windows already used, since each of two equal caps needs its own
  for (auto& window : windows) {
    auto kept = std::ranges::find_if(stateToMerge.windows, [&](const auto& other) {
      return other->frequencyOption == window->frequencyOption && !taken.contains(other);
    });
    if (kept != stateToMerge.windows.end()) taken.insert(window = *kept);
  }
  totalImpressions = stateToMerge.totalImpressions;
  sessionImpressions = stateToMerge.sessionImpressions;
}

// Repairs the data of a damaged file: removes windows without a cap, and limits the counts, so that the next impression
// never overflows them.
void FrequencyState::HandleLoaded() {
  auto mend = [](int32_t& count) { count = std::clamp(count, 0, 1'000'000'000); };
  std::erase_if(windows, [](const auto& window) {
    return !window || !window->frequencyOption.HasWindow() || window->frequencyOption.Period < 0;
  });
  for (const auto& window : windows) mend(window->totalImpressions);
  mend(totalImpressions);
}

// ---- Rules

static FrequencyOption ReadOption(const Engine::Any& json) {
  FrequencyOption option{.Impressions = JsonUtils::Get<int32_t>(json, "impressions")};
  const auto name = JsonUtils::Get<std::string>(json, "unit");
  const auto unit = Engine::EnumValue<FrequencyUnit>(name);
  if (!unit || TableOf(*unit).Name(int64_t(*unit)) != name) throw Engine::ArgumentError("Unknown unit.", "unit");
  option.Unit = *unit;
  option.Period = JsonUtils::Get<int32_t>(json, "period", 0);
  return option;
}

Frequency Frequency::GetFrequencyFromJson(const Engine::Any& json) {
  std::vector<FrequencyOption> options;
  const Engine::Any list = json["freqOptions"];
  for (size_t i = 0; i < list.Count(); ++i) options.push_back(ReadOption(list[i]));
  auto combination = Engine::EnumValue<FrequencyOperator>(json["freqOperator"].ToText());
  return Frequency(std::move(options), combination.value_or(FrequencyOperator::AND));
}

std::string Frequency::ToText() const {
  std::string options;
  for (const FrequencyOption& option : FrequencyOptions) options += (options.empty() ? "" : "; ") + option.ToText();
  return Engine::Format("Operator: {0}, Frequencies: {1}", Engine::EnumName(Operator), options);
}

}  // namespace Kestrix::FrequencyCapping
