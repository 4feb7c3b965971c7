#pragma once

#include <string>
#include <vector>

namespace Quib {

// The ribbon that shows an achievement of the battle.
struct BattleAchievementFeedbackContext {
  std::string TitleKey, RibbonImage, RibbonColor;
  std::vector<std::string> RelatedToons;
  bool IsVictory = false;
  float AnimationDelay = 0;  // seconds

  bool operator==(const BattleAchievementFeedbackContext&) const = default;
};

}  // namespace Quib
