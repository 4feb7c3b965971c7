#include "source/Features/AllianceWars/Enlistment/AllianceWarsMemberListViewModel.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "protocol/war_config.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsMemberListViewModel, WarPanelViewModel, MemberList, Title, AllianceName, Description, MemberCount,
         IsAllianceLeader, PlayerAllianceFlag, CloseMemberListWindowPressed, ManagerMembersPressed);

using Morvent::UIManager;
using Rows = std::vector<AllianceWarsMemberItemData>;
using enum Client::EEligibilityStatus;

void AllianceWarsMemberListViewModel::OnHide() {
  WarPanelViewModel::OnHide();
  MemberList = Rows();
}

// ---- The rows

// The members at the start of the war, all of whom may fight.
static Rows Fighters(const WarGroupAlliance& alliance) {
  Rows rows;
  for (const auto& [id, member] : alliance.AlliancePlayers) rows.push_back({member, ELIGIBLE});
  return rows;
}

static Rows Members(const PlayerItemAlliance& alliance) {
  const auto eligibility = The<AllianceWarsFacade>()->GetPlayersEligibility();
  Rows rows;
  for (const auto& member : alliance.Players) {
    const auto status = eligibility.find(member->Id);
    rows.push_back({member, status == eligibility.end() ? ELIGIBLE : status->second});
  }
  return rows;
}

// Those who may fight come first. Both parts are sorted by role, the leader on top.
static Rows InOrder(Rows rows) {
  const auto mayFight = [](const AllianceWarsMemberItemData& row) { return row.EligibilityReason == ELIGIBLE; };
  std::ranges::stable_sort(rows, {}, [&](const auto& row) { return std::pair(!mayFight(row), row.Member->Role()); });
  const auto firstOther = std::ranges::find_if_not(rows, mayFight);
  if (firstOther != rows.end()) rows.insert(firstOther, AllianceWarsMemberItemData());
  return rows;
}

void AllianceWarsMemberListViewModel::UpdateView() {
  const auto wars = The<AllianceWarsFacade>();
  const auto alliances = The<AllianceFacade>();
  const int32_t minimum = wars->GetMinimumAptPlayersCount();
  Title = Localized(AllianceWarsConstants::MEMBERS_LIST_TITLE);
  Description = Localized(AllianceWarsConstants::MEMBERS_LIST_DESCRIPTION, minimum);
  MemberCount = std::to_string(wars->GetAptPlayerList().size()) + "/" + std::to_string(minimum);
  IsAllianceLeader = alliances->GetPlayerRoleInAlliance() == ERoleInAlliance::Leader;
  if (!alliances->IsPlayerInAlliance()) return;
  const PlayerItemAlliance& own = *alliances->PlayerItemAlliance;
  AllianceName = own.Name;
  PlayerAllianceFlag = own.AllianceFlagSourceAndPaletteAssetIds();
  const auto war = wars->GetWarGroupStateInfo();
  const auto fighting = war ? war->GetWarGroupAlliance(own.AllianceId) : nullptr;
  MemberList = InOrder(fighting ? Fighters(*fighting) : Members(own));
}

// ---- The buttons

void AllianceWarsMemberListViewModel::CloseMemberListWindowPressed() { ClosePopup(*this); }
void AllianceWarsMemberListViewModel::ManagerMembersPressed() {
  CloseMemberListWindowPressed();
  UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_JOINED_ACTIVITIES);
}

}  // namespace Quib
