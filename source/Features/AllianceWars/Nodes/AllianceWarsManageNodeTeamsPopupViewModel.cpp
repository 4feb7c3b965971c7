#include "source/Features/AllianceWars/Nodes/AllianceWarsManageNodeTeamsPopupViewModel.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using Popup = AllianceWarsManageNodeTeamsPopupViewModel;

DESCRIBE(AllianceWarsManageNodeTeamsPopupViewModel, ViewModel, StructureIconIndex, BuffAssetPath, TeamsList,
         DefenderName, DefenderLevel, HealthFill, DividersChannel, CanEdit, ShowPlayerName, HasBuff, OnPlayerNameClick,
         OnCloseButton, OnDoneButtonClicked);

static std::string Me() { return AccountSystem::Instance().Owner(); }

void Popup::SetData(const Engine::Any& data) { _node.Follow(data); }

void Popup::OnShow() {
  ViewModel::OnShow();
  _node.Follow({});  // the popup may be reopened without a context
  if (_node && !_node->IsActionFlagSet(EDirtyActionsFlags::Reorder)) BeginReordering();
  Update();
}
void Popup::OnHide() {
  _node.Leave();
  ViewModel::OnHide();
}

// ---- What the popup shows

void Popup::Update() {
  if (!IsShown()) return;  // the player is choosing a team on another screen
  if (!_node || !_node->Config) return Close();
  if (_node->GetCurrentState() == ENodeState::Busy) return OnCloseButton();  // another member has taken it
  ShowNode();
  ShowTeams();
}

void Popup::ShowNode() {
  const auto war = The<AllianceWarsFacade>()->GetCurrentEventData();
  StructureIconIndex = int32_t(_node->Config->NodeType);
  CanEdit = _node->IsAssignedBy(Me());
  const auto buff = war->GetBuffPoolByNode(*_node);
  HasBuff = buff != nullptr;
  if (buff) BuffAssetPath = BuffPaletteLoadData{buff->BuffMap->BuffPaletteId, _node->IsBeaten()};
  const auto alliance = war->StateData()->WarGroup->GetWarGroupAlliance(_node->AllianceId);
  const auto defender = alliance ? alliance->GetPlayer(_node->Defender) : nullptr;
  ShowPlayerName = defender != nullptr;
  if (!defender) return;
  DefenderName = defender->Name;
  DefenderLevel = defender->Level;
}

void Popup::ShowTeams() {
  const auto count = int32_t(_node->DefenderTeams.size());
  std::vector<TeamManageContext> rows;
  for (const auto& team : _node->DefenderTeams) {
    rows.push_back({.PlayerTeam = team,
                    .ListIndex = int32_t(rows.size()),
                    .ListCount = count,
                    .ManageContext = EManageContext::AllianceWarsManagement,
                    .OnReorderCallback = Engine::Bind<&Popup::OnReorderTeamsCallback>(this),
                    .OnEditTeamCallback = Engine::Bind<&Popup::Update>(this),
                    .OnDeleteTeamCallback = Engine::Bind<&Popup::OnDeleteTeamCallback>(this)});
  }
  TeamsList = RecyclerContext{.Elements = std::move(rows), .Behavior = ERecyclerListBehavior::KeepPositionOnUpdate};
  const int32_t total = _node->Config->TotalDefeatsPerNode();
  HealthFill = float(count * _node->Config->DefeatsPerTeam) / float(std::max(total, 1));
  DividersChannel = _node->Config->PartsOfBar();
}

// ---- What the player changes

void Popup::BeginReordering() {
  _node->ReorderingMap.clear();
  for (const auto& team : _node->DefenderTeams) _node->ReorderingMap[team->Priority] = team->Priority;
}

// Maps each place to the priority of its team on the server, however often the teams are moved.
void Popup::OnReorderTeamsCallback(const std::shared_ptr<Team>& team, bool moveUp) {
  if (!_node) return;
  TeamTabsFacade::Teams teams(_node->DefenderTeams.begin(), _node->DefenderTeams.end());
  The<TeamTabsFacade>()->ReorderTeam(team, moveUp, teams, [this] {
    const auto before = std::exchange(_node->ReorderingMap, {});
    for (int32_t place = 0; const auto& nodeTeam : _node->DefenderTeams) {
      const auto previous = before.find(++place);
      _node->ReorderingMap[nodeTeam->Priority] = previous == before.end() ? place : previous->second;
    }
    std::ranges::stable_sort(_node->DefenderTeams, {}, &Team::Priority);
    _node->SetReorderAction();
    ShowTeams();
  });
}

void Popup::OnDeleteTeamCallback(int32_t priority) {
  if (!_node) return;
  _node->DefenderTeams.size() > 1 ? _node->RemoveTeam(priority) : RemoveAll();
}

// Removes the last team on the server at once. The popup keeps showing it until the server confirms.
void Popup::RemoveAll() {
  const auto wars = The<AllianceWarsFacade>();
  const std::string id = _node->Id;
  const auto leave = [this] {
    if (_node) _node->DisableBusyState();
    Close();
  };
  if (_node->IsActionFlagSet(EDirtyActionsFlags::NotOwner)) {  // the server knows nothing of these teams
    _node->ClearNode();
    leave();
    return wars->UpdateAssignedNode(id);
  }
  wars->RemoveNodeDefenders(id, Me(), Engine::Bind(this, [leave, lock = UIManagerUtils::Lock(true)] { leave(); }));
}

// ---- Closing

void Popup::Close() { ClosePopup(*this); }

void Popup::OnCloseButton() {
  Close();
  if (_node)
    UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_PLAYER_NODE_POPUP, Engine::Ref(*_node));
}

void Popup::OnPlayerNameClick() {
  if (!_node) return;
  UIManager::Instance().ChangeState(
      ProfileStates::PLAYER_PROFILE,
      std::pair(_node->Defender, UIManagerUtils::CreateChangeToCurrentStateAction(
                                     UILayerConstants::ALLIANCE_WARS_MANAGE_NODE_TEAMS_POPUP)));
}

}  // namespace Quib
