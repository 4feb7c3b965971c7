#include "source/Features/AllianceWars/Nodes/NodeCard.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Key = AllianceWarsConstants;
using Node = WarNodeStateInfo;
using enum ENodeState;

static std::string WithBonus(const std::string& amount, const Node& node) {
  return StringUtils::TryFormat(Key::NODE_POPUP_BOMBS_BONUS_FORMATTER, amount, node.Config->BonusBombsOnDestroy);
}
static std::string Total(const Node& node) { return std::to_string(node.Config->TotalDefeatsPerNode()); }
static std::string Remaining(const Node& node) {
  const int32_t total = node.Config->TotalDefeatsPerNode();
  return Localized(Key::NODE_POPUP_TEAMS_REMAINING_INFO, total - node.NumberOfDefeats, total);
}

int64_t NodeCard::ReservedUntil(const Node& node) {
  static constexpr int64_t window = 600'000;
  const int64_t end = node.NodeBusyInfo.AccessTime + window;
  return node.NodeBusyInfo.IsBusyByOtherPlayer() && The<GlobalTimeFacade>()->ServerTime() < end ? end : 0;
}

// ---- A node of the player's alliance

static bool IsPlayers(const Node& node) { return node.IsAssignedBy(AccountSystem::Instance().Owner()); }

// The defender, and members who rank higher.
static bool CanEdit(const Node& node, ERoleInAlliance role) {
  const auto defender = The<AllianceFacade>()->FindPlayerInAlliance(node.Defender);
  return IsPlayers(node) || role < (defender ? defender->Role() : ERoleInAlliance::Unknown);
}
static bool CanLock(const Node& node, ERoleInAlliance role) {
  return node.Config->IsRoleRestricted() && RoleInAllianceMethods::IsEqualOrHigherRole(role, node.Config->MinimumRole);
}
static Engine::Ref<WarMapStateInfo> MapOf(const Node& node) {
  return The<AllianceWarsFacade>()->GetWarGroupStateInfo()->GetMapData(node.AllianceId);
}

// Shows why the player can't defend the node. Officers who may lock the node see it beside that button.
static void Refuse(NodeCard& card, const char* reason) {
  card.HasBottomArea = true;
  (card.HasOfficerSection ? card.OfficerText : card.Feedback) = Localized(reason);
}

static void AddPreparation(NodeCard& card, const Node& node, ERoleInAlliance role) {
  const ENodeState state = node.GetCurrentState();
  if (state == Assigned) {
    card.HasBottomArea = true;
    card.HasEditButton = CanEdit(node, role);
    if (card.HasEditButton) {
      card.RightButton = Localized(Key::NODE_SAVE_BUTTON_TEXT);
    } else {
      card.Feedback = Localized(Key::NODE_ALREADY_ASSIGNED_MESSAGE);
    }
  } else if (NodeCard::ReservedUntil(node) != 0) {
    card.HasBottomArea = true;
    card.Feedback = Localized(Key::NodeAlreadyBeingAssignedMessage,
                              PlayerText::Show(EPlayerText::PlayerName, node.NodeBusyInfo.PlayerName));
  } else {
    card.HasOfficerSection = CanLock(node, role);
    if (MapOf(node)->IsMaxAssignedNodesReached()) return Refuse(card, Key::NodeMaxDefendedMessage);
    if (state == Locked) return Refuse(card, Key::NODE_LOCKED_LABEL_NON_LEADER);
    card.HasOfficerSection &= state == Available;
    card.HasBottomArea = card.HasOfficerSection;
  }
}

static NodeCard OwnCard(const Node& node, ERoleInAlliance role) {
  NodeCard card{
      .RightButton = Localized(Key::NODE_OK_BUTTON_TEXT),
      .LockButton = Localized(node.IsLocked() ? Key::NODE_UNLOCKED_BUTTON_TEXT : Key::NODE_LOCKED_BUTTON_TEXT),
      .PointsTitle = Localized(Key::PLAYER_NODE_POPUP_TITLE),
      .Points = WithBonus(Total(node), node)};
  const ENodeState state = node.GetCurrentState();
  if (node.IsPreparationPhase()) {
    AddPreparation(card, node, role);
    const auto assigned = int32_t(node.DefenderTeams.size()) * node.Config->DefeatsPerTeam;
    card.Status = state == Available ? Localized(Key::NodeAvailableMessage)
                                     : Localized(Key::NODE_POPUP_TEAMS_ASSIGNED_INFO, assigned, Total(node));
    return card;
  }
  card.HasBottomArea = true;
  card.Status = state == Defeated ? Localized(Key::NO_DEFENDER_ASSIGNED) : Remaining(node);
  card.Feedback = Localized(state == Defeated ? Key::NODE_BEATEN_MESSAGE : Key::PLAYER_NODE_POPUP_DEFENDED_LABEL);
  return card;
}

// ---- An enemy's node

static std::string AttackerOf(const Node& node) {
  if (NodeCard::ReservedUntil(node) != 0) return node.NodeBusyInfo.PlayerName;
  const auto attacker = The<AllianceFacade>()->FindPlayerInAlliance(node.AttackerId);
  return attacker ? attacker->Name : "";
}

static NodeCard EnemyCard(const Node& node) {
  NodeCard card{.HasBottomArea = true,
                .RightButton = Localized(Key::NODE_OK_BUTTON_TEXT),
                .Status = node.IsAssigned() ? Remaining(node) : Localized(Key::NO_DEFENDER_ASSIGNED),
                .PointsTitle = WithBonus(Localized(Key::ENEMY_NODE_POPUP_TITLE), node),
                .Points = node.IsBeaten() ? WithBonus(Total(node), node) : std::to_string(node.NumberOfDefeats),
                .PlayerPoints = std::to_string(node.PlayerWins)};
  const ENodeState state = node.GetCurrentState();
  card.HasAttackButton = state == AvailableToAttack;
  if (state == UnderAttack)
    card.Feedback =
        Localized(Key::NODE_UNDER_ATTACK_BY_PLAYER, PlayerText::Show(EPlayerText::PlayerName, AttackerOf(node)));
  if (state == Defeated) card.Feedback = Localized(Key::NODE_BEATEN_MESSAGE);
  return card;
}

NodeCard NodeCard::Of(const Node& node, ERoleInAlliance role) {
  return MapOf(node)->IsEnemy ? EnemyCard(node) : OwnCard(node, role);
}

}  // namespace Quib
