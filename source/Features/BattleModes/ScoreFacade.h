#pragma once

#include <vector>
#include "engine/core/Error.h"

namespace Quib {

struct ScoreInfo;

// The last battle's points, rule by rule.
class ScoreFacade : public Engine::Object {
 public:
  // Adds to them.
  void GetScorePoints(std::vector<ScoreInfo>& /*scoreInfoList*/) { Engine::NotBuilt("ScoreFacade::GetScorePoints"); }
  // 0: it has ended without any.
  int32_t GetTotalScorePoints() { Engine::NotBuilt("ScoreFacade::GetTotalScorePoints"); }
};

}  // namespace Quib
