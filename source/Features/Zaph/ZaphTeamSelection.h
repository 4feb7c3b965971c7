#pragma once

#include "source/Features/Teams/TeamSelectionContext.h"

namespace Quib {

class ZaphEventStageInfo;

struct ZaphSetAttackerContext : SetAttackerTeamSelectionContext {
  std::shared_ptr<ZaphEventStageInfo> StageData;
  std::string TotemPath;
};

}  // namespace Quib
