#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib {

ENUM(EFtueContextualData, CompetitivePlays = 0, CampaignStagesBeaten = 1, PlayerTitles = 2);

// Counters that contextual tutorials use. They are stored on the device until the account is removed from it.
struct ContextualTutorialContextData {
  // Returns `defaultValue` if the counter was never stored.
  static int32_t GetValue(EFtueContextualData counter, int32_t defaultValue = 0);
  static void UpdateValue(EFtueContextualData counter, int32_t value);
  static void IncrementValue(EFtueContextualData counter);
  static void DecrementValue(EFtueContextualData counter);
  static void DeleteAll();

  static int32_t LoadValue(const std::string& name, int32_t defaultValue);
  static void SaveValue(const std::string& name, int32_t value);
};

}  // namespace Quib
