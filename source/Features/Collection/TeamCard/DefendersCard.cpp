// The card of a war's defenders, and how players change their own. Each response of the server replaces the war's
// nodes, so the team's node is looked up whenever it is needed.

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/AllianceWarsTeamSelection.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/TeamCard/TeamItemViewModel.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTazoCharacterContext.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;
using Node = Engine::Ref<WarNodeStateInfo>;
using View = EAllianceWarsNodeTeamViewState;
using NodeTeam = AllianceWarsNodeTeam;

static std::string Me() { return AccountSystem::Instance().Owner(); }
static bool IsEnemy(const NodeTeam& team) {
  const auto map = The<AllianceWarsFacade>()->GetMapData(team.AllianceId);
  return map && map->IsEnemy;
}

// ---- How it looks

struct DefendersLook {
  Engine::Color LeftBorder, Shield;
  float Gray;
};
static const DefendersLook& LookOf(View state) {
  static constexpr Engine::Color grey{0.55f, 0.55f, 0.55f, 1}, white{1, 1, 1, 1}, green{0, 0.5f, 0, 1};
  static constexpr DefendersLook defeated{grey, white, 1}, visible{{0.7922f, 0.5804f, 0.3608f, 1}, green, 0},
      hidden{grey, green, 0.6f};
  return state == View::Defeated ? defeated : state == View::Visible ? visible : hidden;
}

void TeamItemViewModel::ShowDefenders() {
  const auto& team = dynamic_cast<const NodeTeam&>(*_team);
  const Node node = team.GetWarNodeStateInfo();
  EnableHitBox =
      !IsEnemy(team) && !UIManagerUtils::IsAtUIState(AllianceWarsStates::ALLIANCE_WARS_MANAGE_NODE_TEAMS_POPUP);
  TeamSlotsAvailable = std::to_string(team.Priority);
  TeamMaxPowerValue = team.ViewState == View::Hidden ? Localized("alliance_wars_enemy_node_popup_team_power_hidden")
                                                     : StringUtils::ToUnitPresentationCommaOnly(team.GetTotalPower());
  NumberOfDefeats = Localized("alliance_wars_node_popup_defeated_text", team.NumberOfDefeats,
                              node && node->Config ? node->Config->DefeatsPerTeam : 0);
  ShowRow();
  const DefendersLook& look = LookOf(team.ViewState);
  LeftBorderColor = look.LeftBorder;
  ShieldColor = look.Shield;
  GrayChannel = look.Gray;
  ShowTazos(ListDefenders());
}

// The limit here is that of the node, not that of the player's saved teams.
void TeamItemViewModel::ShowEmptyPost() {
  IsPlayerTeam = IsEmptyTeam = EnableHitBox = ShowCreateTeamText = true;
  ShowNewSlotsRibbon = false;
  const Node node = dynamic_cast<const NodeTeam&>(*_team).GetWarNodeStateInfo();
  TeamSlotsAvailable = node && node->Config ? Localized("alliance_wars_node_popup_teams_assigned_info",
                                                        node->DefenderTeams.size(), node->Config->MaxAllowedTeams)
                                            : "";
}

TeamItemViewModel::Tazos TeamItemViewModel::ListDefenders() const {
  const auto& team = dynamic_cast<const NodeTeam&>(*_team);
  const Node node = team.GetWarNodeStateInfo();
  const auto buffs = node ? The<AllianceWarsFacade>()->GetNodeDefenseBuffsTotemData(*node)
                          : std::vector<std::shared_ptr<TotemBuffData>>();
  Tazos members;
  for (const auto& defender : team.GetCharacters()) {
    const auto character = defender && defender->GameItem
                               ? The<CharacterFacade>()->GetCharacterByGameItemId(defender->GameItem->Id())
                               : nullptr;
    if (!character) continue;
    auto member = std::make_shared<DefenderTeamTazoCharacterContext>(character);
    member->CharacterAttributeData = defender;
    member->Unlocked = team.ViewState == View::Visible;
    member->IsComingSoon = team.ViewState == View::Hidden;
    if (member->Unlocked && defender->IsAlive) {
      member->HealthBar = AllianceWarsFacade::GetCharacterCurrentPercentageHp(*defender, buffs);
    }
    member->IsOwner = node && node->IsAssignedBy(Me());
    members.push_back(member);
  }
  return members;
}

// ---- Changing the defenders

using Chosen = Engine::Callback<void(WarNodeStateInfo& node, const Team& team)>;

// The node is looked up again once the player has chosen, since the server may have replaced it meanwhile, or given it
// to another member.
static std::shared_ptr<AllianceWarsSetDefendersContext> DefendersOf(const std::shared_ptr<NodeTeam>& place,
                                                                    const WarNodeStateInfo& node, Chosen assign) {
  const auto wars = The<AllianceWarsFacade>();
  auto context = std::make_shared<AllianceWarsSetDefendersContext>();
  context->TeamSelectionKind = ETeamSelectionKind::AllianceWars;
  context->NodeConfig = node.Config;
  if (node.Config) {
    context->MatchTitle = node.Config->Title;
    context->Restrictions = node.Config->DefenderRestrictions;
  }
  context->PlayerPowerBonusPercent = AllianceWarsFacade::GetDefenseBuffsPowerBonusPercentage(node);
  context->TeamKey = "aw_defense_" + wars->GetWarGroupStateInfo()->Identifier + "_" + node.Id;
  context->EndsAt = Engine::Bind<&AllianceWarsFacade::GetCurrentPhaseEndTimestamp>(&*wars);
  context->OpenInfo = [totem = wars->GetTotemInfo(node)] {
    UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_TOTEM_POPUP_DEFENSE, totem);
  };
  context->OnTeamSelectionCompleted = [place, assign](const std::shared_ptr<Team>& team, TeamSelectionContext&) {
    const Node now = place->GetWarNodeStateInfo();
    if (now && (!now->IsAssigned() || now->IsAssignedBy(Me()))) assign(*now, *team);
    return true;
  };
  const bool wasManaging = UIManagerUtils::IsAtUIState(AllianceWarsStates::ALLIANCE_WARS_MANAGE_NODE_TEAMS_POPUP);
  context->CloseCallback = [place, wasManaging](bool isAssigned) {
    const Node now = place->GetWarNodeStateInfo();
    const bool isPreparation = now && now->IsPreparationPhase();  // otherwise the next phase opens its screen
    if (!isPreparation || UIManagerUtils::IsAtUIState(CharactersStates::COLLECTION_STATS)) return;
    if (isAssigned) The<BackButtonFacade>()->ClearStack();  // the map is entered again
    UIManager::Instance().ChangeState(State::ALLIANCE_WARS_PREPARATION);
    const char* popup = wasManaging ? AllianceWarsStates::ALLIANCE_WARS_MANAGE_NODE_TEAMS_POPUP
                                    : AllianceWarsStates::ALLIANCE_WARS_PLAYER_NODE_POPUP;
    UIManager::Instance().ChangeState(popup, now);
  };
  return context;
}

static void Open(std::shared_ptr<AllianceWarsSetDefendersContext> context) {
  The<TeamSelectionFacade>()->OpenDefenseScreen(std::move(context));
  UIManager::Instance().DisableLayer(UILayerConstants::ALLIANCE_WARS_NODE_POPUP);
}

// A player may hold one node only, and a node belongs to one player.
static bool CanAssign(const WarNodeStateInfo& node) {
  const auto map = The<AllianceWarsFacade>()->GetMapData(node.AllianceId);
  const bool isOwn = node.IsAssignedBy(Me());
  return map && node.GetCurrentState() != ENodeState::Locked && !node.NodeBusyInfo.IsBusyByOtherPlayer() &&
         (isOwn || (!map->IsMaxAssignedNodesReached() && !node.IsAssigned()));
}

void TeamItemViewModel::AddDefenders() {
  const auto place = std::dynamic_pointer_cast<NodeTeam>(_team);
  const Node node = place->GetWarNodeStateInfo();
  if (!node || !CanAssign(*node)) return;
  auto context = DefendersOf(place, *node, [](WarNodeStateInfo& now, const Team& team) { now.AddTeam(team); });
  node->EnableBusyState();
  Open(std::move(context));
}

void TeamItemViewModel::EditDefenders() {
  const auto team = std::dynamic_pointer_cast<NodeTeam>(_team);
  const Node node = team->GetWarNodeStateInfo();
  const bool isPreparation = The<AllianceWarsFacade>()->GetWarPhase() == EAllianceWarsPhase::Preparation;
  if (!isPreparation || !node || IsEnemy(*team) || !node->IsAssignedBy(Me())) return;
  const auto edited = _row ? _row->OnEditTeamCallback : Engine::Callback<void()>();
  auto context = DefendersOf(team, *node, [team, edited](WarNodeStateInfo& now, const Team& chosen) {
    now.UpdateTeam(team->Priority - 1, chosen);
    if (edited) edited();
  });
  context->TeamToLoad = team;
  context->IsEditingTeam = true;
  Open(std::move(context));
}

void TeamItemViewModel::DeleteDefenders() {
  if (!_row) return;
  ActionDialogHelper::ShowDialog([erase = _row->OnDeleteTeamCallback, place = _team->Priority] { erase(place); },
                                 EActionDialogueType::ConfirmOrCancel, "teams_tab_delete_team_popup_title",
                                 "teams_tab_delete_team_popup_description",
                                 "teams_tab_tab_delete_team_popup_yes_delete_it", "bt_cancel", true, {}, 2);
}

}  // namespace Quib
