#pragma once

#include <memory>

#include "engine/core/Type.h"

namespace Quib {

namespace Battle {
struct IBattleAchievement;
}
class ZaphEventInfo;

ENUM(EZaphAchievementClaimState, Unavailable = 0, Available = 1, Claimed = 2);

// An achievement and its event, for a card.
struct ZaphAchievementCardContext {
  std::shared_ptr<Battle::IBattleAchievement> BattleAchievement;
  std::shared_ptr<Quib::ZaphEventInfo> ZaphEventInfo;

  bool operator==(const ZaphAchievementCardContext&) const = default;
};

}  // namespace Quib
