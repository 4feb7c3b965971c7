#pragma once

#include <memory>

#include "engine/core/Type.h"

namespace Quib {

class ZaphEventStageInfo;

ENUM(EZaphStageInfoPopupTab, Details = 1, ScoringRules = 2, Members = 4, TrendingToons = 8);

// The context of the popup that explains a stage.
struct ZaphStageInfoPopupContext {
  std::shared_ptr<ZaphEventStageInfo> StageInfo;
  EZaphStageInfoPopupTab Tab = EZaphStageInfoPopupTab::Details;
  bool DetailsTabOnly = false;  // true during a battle

  bool operator==(const ZaphStageInfoPopupContext&) const = default;
};

}  // namespace Quib
