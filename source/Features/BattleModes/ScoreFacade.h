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

  // Set by the screen.
  float ShowTimer = 0;
  bool Highlight = false;
};

// The points of the last battle, by rule.
class ScoreFacade : public Engine::Object {
 public:
  static constexpr const char* BATTLE_POINTS_LOC_KEY = "battle_points";

  explicit ScoreFacade(Engine::Ref<EndMatchSystem> endMatchSystem) : _endMatchSystem(std::move(endMatchSystem)) {}
  void GetScorePoints(std::vector<ScoreInfo>& scoreInfoList) const;  // adds to the list, most points first
  int32_t GetTotalScorePoints() const;                               // 0: the battle gives no points

 private:
  bool DoesBattleResultGivePoints() const;

  Engine::Ref<EndMatchSystem> _endMatchSystem;  // knows the battle
};

}  // namespace Quib
