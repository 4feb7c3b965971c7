#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

class EndMatchSystem;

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

  explicit ScoreFacade(Engine::Ref<EndMatchSystem> endMatchSystem) : _endMatchSystem(std::move(endMatchSystem)) {}
  void GetScorePoints(std::vector<ScoreInfo>& scoreInfoList) const;  // adds them, the most first
  int32_t GetTotalScorePoints() const;                               // 0: it has ended without any

 private:
  Engine::Ref<EndMatchSystem> _endMatchSystem;  // knows the battle
};

}  // namespace Quib
