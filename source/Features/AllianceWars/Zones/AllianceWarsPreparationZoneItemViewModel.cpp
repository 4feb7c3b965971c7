/*
 * Shows how far the player's alliance has filled one zone with defenders. SetupPlayer hands in the
 * war and the map, and from then on a change of a node on that map runs UpdateZone again, which
 * rebuilds the counts, the bar, the badge and the buffs together.
 */
#include "source/Features/AllianceWars/Zones/AllianceWarsPreparationZoneItemViewModel.h"

#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Game/Account/AccountSystem.h"

namespace Quib {

DESCRIBE(AllianceWarsPreparationZoneItemViewModel, AllianceWarsZoneItemViewModel, ShowPreparationPhase,
         ShowNotificationBadge, TeamsAssignedValues);

void AllianceWarsPreparationZoneItemViewModel::SetupPlayer(const std::shared_ptr<WarGroupStateInfo>& war,
                                                           const Map& map) {
  CheckInitialized();
  _war = war;
  Follow(map);
  // Needs both the war and the map, so it comes after they are stored.
  UpdateZone();
}

void AllianceWarsPreparationZoneItemViewModel::UpdateZone() {
  const auto [assigned, total] = _warMapData->GetTotalAndAssignedNodesCount(_zone);
  TeamsAssignedValues = std::to_string(assigned) + "/" + std::to_string(total);
  ShowPreparationPhase = total > 0;
  // An empty zone skips the division by zero; its bar keeps the last value. The casts keep the
  // fraction, since 3 / 10 in integers is 0.
  if (total > 0) HpBarFillPercent = float(assigned) / float(total);
  ShowNotificationBadge = IsTeamMissing();
  std::vector<BuffInfo> buffs;
  for (const std::string& id : _warMapData->GetBuffIdsByZone(_zone)) buffs.push_back({id, _warMapData->AllianceId});
  Buffs = buffs;
}

bool AllianceWarsPreparationZoneItemViewModel::IsTeamMissing() const {
  // A player with a node in this zone is told about that node alone, even as an officer.
  if (const auto own = _warMapData->GetPlayerAssignedNodeByZone(_zone)) return !own->IsAssignComplete();
  const auto alliance = _war->GetWarGroupAlliance(_warMapData->AllianceId);
  const auto player = alliance ? alliance->GetPlayer(AccountSystem::Instance().Owner()) : nullptr;
  // Without a node here, only officers and higher roles see gaps that others left.
  return player && RoleInAllianceMethods::IsEqualOrHigherRole(player->Role(), ERoleInAlliance::Officer) &&
         _warMapData->HasNodeAssignmentIncomplete(_zone);
}

}  // namespace Quib
