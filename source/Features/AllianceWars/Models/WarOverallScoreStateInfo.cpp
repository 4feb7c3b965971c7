#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"

#include "protocol/war_scores.h"

namespace Quib {

WarOverallScoreStateInfo::WarOverallScoreStateInfo(const Client::TGetAllianceWarOverallScoreResponse&,
                                                   const Alliances&) {
  Engine::NotBuilt("WarOverallScoreStateInfo");
}
WarOverallScoreStateInfo::~WarOverallScoreStateInfo() = default;

}  // namespace Quib
