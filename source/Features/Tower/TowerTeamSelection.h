#pragma once

#include "source/Features/Teams/TeamSelectionContext.h"

namespace Quib {

class EnduranceTowerStageInfo;

struct EnduranceTowerSetAttackersContext : SetAttackerTeamSelectionContext {
  std::shared_ptr<EnduranceTowerStageInfo> StageData;
  bool OpenHealPopupAutomatically = false;
  bool CanFight(const std::string& characterId) const override;
};

}  // namespace Quib
