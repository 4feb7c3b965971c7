#include "source/Features/AllianceWars/Models/AllianceWarsNodeStageInfo.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/Models/WarNodeStateInfo.h"

namespace Quib {

std::shared_ptr<Quib::TotemInfo> AllianceWarsNodeStageInfo::GetTotem() const { return TotemInfo; }

void AllianceWarsNodeStageInfo::HandleStageTotemClicked() {
  if (!SpamBlocker::IsSpamFree()) return;
  Morvent::UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_TOTEM_POPUP_ATTACK, TotemInfo);
}

static std::string Joined(const std::vector<std::string>& texts) {
  std::string all;
  for (const std::string& text : texts) all += (all.empty() ? "" : ", ") + text;
  return "{" + all + "}";
}
std::string AllianceWarsNodeStageInfo::ToString() const {
  return "\"AllianceNodeAttackInfo\":\"[AllianceId" + AllianceId + ", BattleId" + BattleId + ", WarGroupId" +
         WarGroupId + ", EventId" + EventId + ", NodeId" + NodeId + ", RegionId" + RegionId +
         ", AttackerInjectedSkills:" + Joined(AttackerInjectedSkills) +
         ", DefenderInjectedSkills:" + Joined(DefenderInjectedSkills) + "]\"";
}

}  // namespace Quib
