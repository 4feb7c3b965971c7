#include "source/Features/Characters/Models/PredefinedStats.h"

#include "protocol/battle_modes.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

using Battle::CustomFloat;

static CustomFloat ShareOf(int32_t tenThousandths) {
  return CustomFloat(tenThousandths, Battle::BattleUtils::BoostExpParser);
}
static std::string RankToStars(int32_t rank) {
  return Battle::RankStarFragmentsConfig::GetStarsByRank(rank).RankDescription();
}

// ---- One limit

PredefinedStats::MinMaxStat::MinMaxStat(int32_t min, int32_t max) {
  if (min >= 0) Min = min;
  if (max >= 0) Max = max;
}

int32_t PredefinedStats::MinMaxStat::Clamp(int32_t value) const {
  if (Min && value < *Min) return *Min;
  return Max && value > *Max ? *Max : value;
}

std::string PredefinedStats::MinMaxStat::GetDescriptionText(LocalizationService& localization, std::string_view nameKey,
                                                            Writer write) const {
  if (!Min && !Max) return "";
  auto format = [&](std::string_view key, auto... bounds) {
    return StringUtils::TryFormat("{0}: {1}", localization.Localize(nameKey),
                                  StringUtils::TryFormat(localization.Localize(key), write(bounds)...));
  };
  if (!Min) return format("ui_predefined_stats_max", *Max);
  if (!Max) return format("ui_predefined_stats_min", *Min);
  return *Min == *Max ? format("ui_predefined_stats_specific", *Max)
                      : format("ui_predefined_stats_min_max", *Min, *Max);
}

// ---- All limits of a stage

PredefinedStats::PredefinedStats(const Client::TPredefinedStats& record)
    : Level(record.MinLevel, record.MaxLevel),
      Quality(record.MinQuality, record.MaxQuality),
      Evolution(record.MinEvolution, record.MaxEvolution),
      Promotion(record.MinPromotion, record.MaxPromotion),
      BoostsDescriptionLocKey(record.BoostsDescription) {
  for (const auto& [stat, bounds] : record.StatBoostsMinAndMax) {
    auto lower = bounds.find("lowerBound"), upper = bounds.find("upperBound");
    StatBoostMap[Battle::EStatBoostType(stat)] = {
        lower == bounds.end() ? CustomFloat::Zero : ShareOf(lower->second),
        upper == bounds.end() ? CustomFloat::MaxValue : ShareOf(upper->second)};
  }
}

PredefinedStats::PredefinedStats(int32_t maxLevel, int32_t maxQuality, int32_t maxEvolution, int32_t maxPromotion,
                                 const std::map<int32_t, int32_t>& maxStatBoostMap) {
  auto upTo = [](int32_t max) { return MinMaxStat(-1, max > 0 ? max : -1); };
  Level = upTo(maxLevel);
  Quality = upTo(maxQuality);
  Evolution = upTo(maxEvolution);
  Promotion = upTo(maxPromotion);
  for (auto [stat, max] : maxStatBoostMap)
    StatBoostMap[Battle::EStatBoostType(stat)] = {CustomFloat::Zero, ShareOf(max)};
}

// ---- Texts

std::string PredefinedStats::GetDescription(LocalizationService& localization, bool multiline) const {
  auto write = [](int32_t value) { return std::to_string(value); };
  const std::string lines[] = {Level.GetDescriptionText(localization, "ui_predefined_stats_level", write),
                               Quality.GetDescriptionText(localization, "ui_predefined_stats_rank", &RankToStars),
                               Evolution.GetDescriptionText(localization, "ui_predefined_stats_tune_up", write),
                               Promotion.GetDescriptionText(localization, "ui_predefined_stats_cosmic_star", write)};
  if (std::ranges::all_of(lines, &std::string::empty)) return "";
  const std::string separator = multiline ? "\n" : " | ";
  std::string text = localization.Localize("ui_predefined_stats_description");
  for (const std::string& line : lines) {
    if (line.empty()) continue;
    if (multiline || &line != lines) text += separator;  // on one line, the level directly follows the introduction
    text += line;
  }
  if (!StatBoostMap.empty() && !BoostsDescriptionLocKey.empty()) {
    text += separator + localization.Localize(BoostsDescriptionLocKey);
  }
  return text;
}

// The text's key names the limits that are set, such as "stats_cap_level_promotion".
std::string PredefinedStats::StatsAsDescription(LocalizationService& localization) const {
  std::string key = "stats_cap";
  std::vector<Engine::Any> values;
  auto add = [&](const MinMaxStat& stat, std::string_view name, std::string (*write)(int32_t)) {
    if (stat.Max.value_or(0) < 1) return;
    key.append("_").append(name);
    values.push_back(write(*stat.Max));
  };
  auto write = [](int32_t value) { return std::to_string(value); };
  add(Level, "level", write);
  add(Quality, "quality", &RankToStars);
  add(Evolution, "evolution", write);
  add(Promotion, "promotion", write);
  if (values.empty()) return "";
  return StringUtils::TryFormatList(localization.Localize(key), values);
}

std::string PredefinedStats::StatBoostsAsDescription(LocalizationService& localization) const {
  return StatBoostMap.empty() ? "" : localization.Localize("stats_boost_cap");
}

}  // namespace Quib
