#include "source/Features/AllianceWars/Nodes/AllianceWarsNodePopupViewModel.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Animation/ProgressBarUtils.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/AllianceWars/AllianceWarsAnalyticsController.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Enlistment/AllianceWarsGenericPopupData.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Nodes/NodeCard.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Key = AllianceWarsConstants;
using Morvent::UIManager;
using Popup = AllianceWarsNodePopupViewModel;
using UI = UIStateConstants;

DESCRIBE(AllianceWarsNodePopupViewModel, ViewModel, StructureIconIndex, NodeName, AllianceFlag, IsAllyTeam,
         IsPreparationPhase, HasBuff, BuffAssetPath, GeneratedBuffAssetPath, HpBarFillPercent, DividersChannel,
         CharacterStatusText, BombsAreaTitle, BonusBombsText, YourBombsText, HasCharacterRestriction,
         CharacterRestrictions, ShowDefenderName, DefenderName, DefenderLevel, CanAssign, HasDefenders, Teams,
         ShowBottomArea, ShowEditButton, ShowAttackButton, RightButtonText, UnlockButtonText, ShowOfficerSection,
         ShowOfficerSectionText, ShowFeedbackSection, OfficerSectionText, FeedbackText, AttackCost, AttackEnergy,
         AttackCostColor, OnPlayerNameClick, AssignDefenders, RemoveDefenders, ToggleLockNode, Attack,
         OnEditButtonClick, OnBuffInfoButtonClick, Close, ParentBuffsViewModel, AnimationComponent,
         CostColorRequirementMet, CostColorRequirementNotMet);

void Popup::SetData(const Engine::Any& data) { _node.Follow(data); }

void Popup::OnShow() {
  ViewModel::OnShow();
  _node.Follow({});  // after a dialog the popup is reopened without a context
  OnTransition();
}

void Popup::OnTransition() {
  StopRoutine(_healing);
  Update();
  if (_node && IsOwn()) AllianceWarsAnalyticsController::Instance().TrackAssignTeams(*_node);
}

void Popup::OnHide() {
  _node.Leave();
  _release.Clear();
  ViewModel::OnHide();
}

bool Popup::IsOwn() const { return _node->AllianceId == The<AllianceFacade>()->GetCurrentAllianceId(); }
bool Popup::IsPlayers() const { return _node->IsAssignedBy(AccountSystem::Instance().Owner()); }

// ---- What the popup shows

void Popup::Update() {
  if (!_node || !_node->Config) return Close();  // the war is over, or another one has begun
  // The popup was reopened over the selection of a team.
  if (!IsOwn() && UIManagerUtils::IsAtUIState(TeamsStates::SET_ATTACKERS)) {
    return UIManager::Instance().ChangeState(UI::ALLIANCE_WARS_INVASION);
  }
  ShowNode();
  ShowDefender();
  ShowCard(NodeCard::Of(*_node, The<AllianceFacade>()->GetPlayerRoleInAlliance()));
  ShowHealth();
  ShowTeams();
  if (!IsOwn()) ShowVictory();
  if (const int64_t end = NodeCard::ReservedUntil(*_node)) _release.Set(end);
}

static std::string DescribeRestrictions(const WarNodeConfig& config) {
  std::string rules;
  if (!config.DefenderRestrictions) return rules;
  for (const auto& rule : config.DefenderRestrictions->SlotRuleLocalizations) rules += Localized(rule.LocKey) + "\n";
  return rules;
}

void Popup::ShowNode() {
  const auto wars = The<AllianceWarsFacade>();
  const WarNodeConfig& config = *_node->Config;
  StructureIconIndex = int32_t(config.NodeType);
  NodeName = Localized(config.Title);
  AllianceFlag = wars->GetWarGroupStateInfo()->GetAllianceFlag(_node->AllianceId);
  IsAllyTeam = IsOwn();
  IsPreparationPhase = _node->IsPreparationPhase();
  DividersChannel = config.PartsOfBar();
  CharacterRestrictions = IsOwn() ? DescribeRestrictions(config) : "";
  HasCharacterRestriction = !CharacterRestrictions.Value().empty();
  const auto buff = wars->GetCurrentEventData()->GetBuffPoolByNode(*_node);
  HasBuff = buff != nullptr;
  if (buff) {
    BuffAssetPath = BuffPaletteLoadData{buff->BuffMap->BuffPaletteId};
    GeneratedBuffAssetPath = BuffPaletteLoadData{buff->BuffMap->BuffPaletteId, _node->IsBeaten()};
  }
  ShowPart(ParentBuffsViewModel, *_node);
}

void Popup::ShowDefender() {
  const auto alliance = The<AllianceWarsFacade>()->GetWarGroupStateInfo()->GetWarGroupAlliance(_node->AllianceId);
  const auto defender = alliance ? alliance->GetPlayer(_node->Defender) : nullptr;
  ShowDefenderName = defender != nullptr;
  if (!defender) return;
  DefenderName = defender->Name;
  DefenderLevel = defender->Level;
}

void Popup::ShowCard(const NodeCard& card) {
  ShowBottomArea = card.HasBottomArea;
  ShowEditButton = card.HasEditButton;
  ShowOfficerSection = card.HasOfficerSection;
  ShowOfficerSectionText = !card.OfficerText.empty();
  ShowFeedbackSection = !card.Feedback.empty();
  OfficerSectionText = card.OfficerText;
  FeedbackText = card.Feedback;
  RightButtonText = card.RightButton;
  UnlockButtonText = card.LockButton;
  CharacterStatusText = card.Status;
  BombsAreaTitle = card.PointsTitle;
  BonusBombsText = card.Points;
  YourBombsText = card.PlayerPoints;
  ShowAttackButton = card.HasAttackButton;
  if (!card.HasAttackButton) return;
  const auto wars = The<AllianceWarsFacade>();
  const auto energy = wars->GetWarEnergyPlayerItem();
  AttackCost = std::to_string(_node->Config->AttackCost);
  AttackEnergy = wars->WarEnergy();
  AttackCostColor =
      energy && energy->Quantity >= _node->Config->AttackCost ? CostColorRequirementMet : CostColorRequirementNotMet;
}

// Animates the bar if the player has added or removed a team.
void Popup::ShowHealth() {
  const auto total = float(std::max(_node->Config->TotalDefeatsPerNode(), 1));
  if (!IsOwn()) {
    HpBarFillPercent = 1 - float(_node->NumberOfDefeats) / total;
    return;
  }
  const int32_t now = int32_t(_node->DefenderTeams.size()) * _node->Config->DefeatsPerTeam;
  const int32_t before = IsPlayers() ? std::exchange(_node->PreviousTeamCount, now) : now;
  if (before == now && _healing.IsRunning()) return;
  StopRoutine(_healing);
  if (before == now) {
    HpBarFillPercent = float(now) / total;
    return;
  }
  _healing =
      StartRoutine(ProgressBarUtils::DoAnimatedProgress(HpBarFillPercent, float(before) / total, float(now) / total));
  if (now > before && AnimationComponent) AnimationComponent->Play(Key::PLAYER_NODE_ADD_TEAM_ANIMATION_NAME);
}

void Popup::ShowTeams() {
  std::vector<std::shared_ptr<Team>> teams(_node->DefenderTeams.begin(), _node->DefenderTeams.end());
  const bool isPreparation = _node->IsPreparationPhase();
  HasDefenders = !teams.empty();
  CanAssign = IsOwn() && !The<AllianceWarsFacade>()->GetMapData(_node->AllianceId)->IsMaxAssignedNodesReached();
  int32_t target = 0;
  const bool isFree = CanAssign && !_node->IsAssigned();
  if (isPreparation && !_node->IsAssignComplete() && (isFree || IsPlayers())) {
    auto place = std::make_shared<AllianceWarsNodeTeam>();
    place->NodeId = _node->Id;
    place->AllianceId = _node->AllianceId;
    teams.push_back(place);
    if (_node->IsActionFlagSet(EDirtyActionsFlags::EditTeam)) target = int32_t(teams.size()) - 1;
  }
  if (!isPreparation && !_node->IsBeaten()) target = _node->GetCurrentDefenderIndex();
  Teams = RecyclerContext{
      .Elements = std::move(teams), .TargetIndex = target, .Behavior = ERecyclerListBehavior::CenterAtTargetSmooth};
}

void Popup::ShowVictory() {
  if (std::exchange(The<AllianceWarsFacade>()->IsBattleWinner, false)) StartRoutine(PlayVictory());
}
Engine::Routine Popup::PlayVictory() {
  co_await Engine::Seconds(Key::ENEMY_NODE_WIN_BATTLE_ANIMATION_DELAY);
  if (AnimationComponent) AnimationComponent->Play(Key::ENEMY_NODE_WIN_BATTLE_ANIMATION_NAME);
}

// ---- The buttons

void Popup::Close() { ClosePopup(*this); }

void Popup::Reopen() {
  if (_node)
    UIManager::Instance().ChangeState(IsOwn() ? AllianceWarsStates::ALLIANCE_WARS_PLAYER_NODE_POPUP
                                              : AllianceWarsStates::ALLIANCE_WARS_ENEMY_NODE_POPUP);
}

void Popup::OnPlayerNameClick() {
  if (!_node) return;
  UIManager::Instance().ChangeState(
      ProfileStates::PLAYER_PROFILE,
      std::pair(_node->Defender,
                Engine::Callback<void()>(Engine::Bind<&AllianceWarsNodePopupViewModel::Reopen>(this))));
}

void Popup::OnEditButtonClick() {
  if (_node)
    UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_MANAGE_NODE_TEAMS_POPUP, Engine::Ref(*_node));
}
void Popup::OnBuffInfoButtonClick() {
  if (_node) UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_BUFF_DESCRIPTION, Engine::Ref(*_node));
}

void Popup::Attack() {
  if (!_node) return;
  const std::string allianceId = _node->AllianceId, nodeId = _node->Id;
  Close();
  _node->EnableBusyState();
  The<AllianceWarsFacade>()->StartNodeAttack(allianceId, nodeId);
}

void Popup::AssignDefenders() {
  using enum EDirtyActionsFlags;
  if (!_node || !IsOwn() || _node->DirtyActionsFlags == None) return Close();
  const auto wars = The<AllianceWarsFacade>();
  const auto close = Engine::Bind(this, [this, lock = UIManagerUtils::Lock(true)] { Close(); });
  if (_node->DirtyActionsFlags == Reorder) return wars->ReorderToNode(_node->Id, _node->ReorderingMap, close);
  _node->DisableBusyState();
  const AllianceWarsFacade::Teams teams(_node->DefenderTeams.begin(), _node->DefenderTeams.end());
  wars->AssignToNode(_node->Id, teams, close);
}

// ---- Confirmations before an action

void Popup::RemoveDefenders() {
  if (!_node) return;
  AllianceWarsGenericPopupData popup;
  popup.Title = Localized(Key::NodeRemoveDefendersPopupTitle);
  popup.ConfirmationButtonText = Localized(Key::TEAM_REMOVAL_CONFIRMATION_POPUP_CONFIRM_BUTTON_LOC_KEY);
  popup.HasCloseButton = true;
  popup.SelectedLayer = UILayerConstants::ALLIANCE_WARS_GENERIC_POPUP;
  popup.OnOkButtonClick = Engine::Bind<&AllianceWarsNodePopupViewModel::ConfirmRemoval>(this);
  popup.OnCloseButtonClick = Engine::Bind<&AllianceWarsNodePopupViewModel::Reopen>(this);
  if (const auto defender = The<AllianceFacade>()->FindPlayerInAlliance(_node->Defender)) {
    popup.PlayerName = defender->Name;
    popup.PlayerLevel = defender->Level;
    popup.Message = Localized(Key::NodeRemoveDefendersPopupDesc);
  } else {
    popup.TopMessage = Localized(Key::NodeRemoveDefendersPopupDesc);
    popup.Message = Localized(Key::NODE_TEAM_REMOVAL_POPUP_REMOVED_PLAYER_DESC_LOC_KEY);
  }
  UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_GENERIC_POPUP, popup);
}

void Popup::ConfirmRemoval() {
  if (!_node) return;
  const auto wars = The<AllianceWarsFacade>();
  const std::string id = _node->Id;
  if (_node->IsActionFlagSet(EDirtyActionsFlags::NotOwner)) {  // the server knows nothing of these teams
    _node->ClearNode();
    _node->DisableBusyState();
    wars->UpdateAssignedNode(id);
    return Reopen();
  }
  const auto removed = [this, lock = UIManagerUtils::Lock(true)] {
    if (_node) _node->DisableBusyState();
  };
  wars->RemoveNodeDefenders(id, _node->Defender, Engine::Bind(this, removed));
  Close();
}

void Popup::ToggleLockNode() {
  if (!_node) return;
  const bool isLocked = _node->IsLocked();
  AllianceWarsGenericPopupData popup;
  popup.Title = NodeName;
  popup.Message = Localized(isLocked ? Key::UNLOCK_POPUP_DESCRIPTION : Key::LOCK_POPUP_DESCRIPTION);
  popup.ConfirmationButtonText = Localized(isLocked ? Key::NODE_UNLOCKED_BUTTON_TEXT : Key::NODE_LOCKED_BUTTON_TEXT);
  popup.HasCloseButton = true;
  popup.SelectedLayer = UILayerConstants::ALLIANCE_WARS_GENERIC_POPUP;
  popup.OnOkButtonClick = Engine::Bind(this, [this, isLocked] { ConfirmLock(!isLocked); });
  popup.OnCloseButtonClick = Engine::Bind<&AllianceWarsNodePopupViewModel::Reopen>(this);
  UIManager::Instance().ForceState(AllianceWarsStates::ALLIANCE_WARS_GENERIC_POPUP, popup);
}

void Popup::ConfirmLock(bool isLocked) {
  if (!_node) return;
  const auto wars = The<AllianceWarsFacade>();
  isLocked ? wars->LockNode(*_node) : wars->UnlockNode(*_node);
  Reopen();
}

}  // namespace Quib
