#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

namespace Battle {
class BattleInstance;
}
struct EndMatchMessage;

// A line of the list that explains a score.
struct ScoreInfo {
  std::string LocKey;
  int32_t ScoreAmount = 0;
  std::string SpecialScore;  // shown in place of the amount; "": the amount
  float ShowTimer = 0;       // the screen's own, like what follows
  bool Highlight = false;
};

// The last battle's points, rule by rule.
class ScoreFacade : public Engine::Object {
 public:
  static constexpr const char* BATTLE_POINTS_LOC_KEY = "battle_points";

  ScoreFacade();
  void GetScorePoints(std::vector<ScoreInfo>& scoreInfoList) const;  // adds them, the most first
  int32_t GetTotalScorePoints() const;                               // 0: it has ended without any

 private:
  bool DoesBattleResultGivePoints() const;

  std::shared_ptr<Battle::BattleInstance> _lastBattleInstance;
};

}  // namespace Quib
