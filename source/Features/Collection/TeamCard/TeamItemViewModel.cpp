#include "source/Features/Collection/TeamCard/TeamItemViewModel.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Common/Assets/CharacterTagAssetBundleHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/AllianceWars/Models/AllianceWarsNodeTeam.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Teams/CharacterSelectionInfo.h"
#include "source/Features/Teams/LiveOpsTeam.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Features/Teams/TeamTazoCharacterContext.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TeamItemViewModel, ViewModel, TeamName, TeamDescription, TeamNumber, TeamMaxPowerValue, TeamSlotsAvailable,
         TeamIcon, CharacterTazos, EnableHitBox, IsPlayerTeam, IsTagIcon, IsUpButtonEnabled, IsDownButtonEnabled,
         AnimationTriggerName, IsCertifiedTeam, HasFeaturedTeam, HasTeamIcon, CertifiedLabel, OwnedTotalAmount,
         FeaturedTeamBanner, RibbonMaterial, IsEmptyTeam, ShowCreateTeamText, ShowNewSlotsRibbon, IsSelectButtonEnabled,
         HasRestriction, RestrictionMessage, GrayChannel, LeftBorderColor, ShieldColor, NumberOfDefeats, OnTeamClicked,
         OnDeleteTeamButtonClicked, OnReorderUp, OnReorderDown, CertifiedBadgeTransform);

using Morvent::UIManager;

// ---- The kinds of teams. A card that gets another team begins with all bindings off

struct TeamItemViewModel::Kind {
  void (TeamItemViewModel::*Show)();
  void (TeamItemViewModel::*Click)();
  void (TeamItemViewModel::*Delete)();  // null: it can't be deleted here
};
constexpr TeamItemViewModel::Kind TeamItemViewModel::Saved{&TeamItemViewModel::ShowSaved, &TeamItemViewModel::EditTeam,
                                                           nullptr};
constexpr TeamItemViewModel::Kind TeamItemViewModel::Managed{
    &TeamItemViewModel::ShowManaged, &TeamItemViewModel::EditManagedTeam, &TeamItemViewModel::DeleteManaged};
constexpr TeamItemViewModel::Kind TeamItemViewModel::Restricted{
    &TeamItemViewModel::ShowRestricted, &TeamItemViewModel::LoadTeam, &TeamItemViewModel::DeleteRestricted};
constexpr TeamItemViewModel::Kind TeamItemViewModel::ReadyMade{&TeamItemViewModel::ShowReadyMade,
                                                               &TeamItemViewModel::EditTeam, nullptr};
constexpr TeamItemViewModel::Kind TeamItemViewModel::Featured{&TeamItemViewModel::ShowFeatured,
                                                              &TeamItemViewModel::EditTeam, nullptr};
constexpr TeamItemViewModel::Kind TeamItemViewModel::Empty{&TeamItemViewModel::ShowEmpty,
                                                           &TeamItemViewModel::CreateTeam, nullptr};
constexpr TeamItemViewModel::Kind TeamItemViewModel::EmptyPost{&TeamItemViewModel::ShowEmptyPost,
                                                               &TeamItemViewModel::AddDefenders, nullptr};
constexpr TeamItemViewModel::Kind TeamItemViewModel::Defenders{
    &TeamItemViewModel::ShowDefenders, &TeamItemViewModel::EditDefenders, &TeamItemViewModel::DeleteDefenders};

const TeamItemViewModel::Kind& TeamItemViewModel::FindKind() const {
  if (!_team) return Featured;
  const bool isEmpty = _team->Id == Team::EMPTY_TEAM;
  if (_row) {
    if (isEmpty) return Empty;
    if (_row->ManageContext == EManageContext::AllianceWarsManagement) return Defenders;
    return _row->ManageContext == EManageContext::Restricted ? Restricted : Managed;
  }
  if (dynamic_cast<const AllianceWarsNodeTeam*>(_team.get())) return isEmpty ? EmptyPost : Defenders;
  if (const auto* readyMade = dynamic_cast<const LiveOpsTeam*>(_team.get())) {
    return readyMade->IsFeatured ? Featured : ReadyMade;
  }
  return isEmpty ? Empty : Saved;
}

void TeamItemViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _kind = &Featured;
  ListenWhileShown<&TeamItemViewModel::HandleReorder>(this);
}

void TeamItemViewModel::SetData(const Engine::Any& data) {
  const auto* row = data.As<TeamManageContext>();
  const auto team = row ? row->PlayerTeam : data.TryShare<Team>();
  if (team != _team) ClearBindings();
  _row = row ? std::optional(*row) : std::nullopt;
  _team = team;
  _kind = &FindKind();
}

void TeamItemViewModel::OnShow() {
  ViewModel::OnShow();
  ForgetPictures();
  (this->*_kind->Show)();
}

void TeamItemViewModel::HandleDestruction() {
  ForgetPictures();
  ViewModel::HandleDestruction();
}

void TeamItemViewModel::OnTeamClicked() { (this->*_kind->Click)(); }
void TeamItemViewModel::OnDeleteTeamButtonClicked() {
  if (_kind->Delete) (this->*_kind->Delete)();
}

// ---- What several of them show

void TeamItemViewModel::ShowTazos(Tazos tazos) { CharacterTazos = RecyclerContext{.Elements = std::move(tazos)}; }

void TeamItemViewModel::ShowRow() {
  IsUpButtonEnabled = _row && _row->ListIndex > 0;
  IsDownButtonEnabled = _row && _row->ListIndex < _row->ListCount - 1;
}

void TeamItemViewModel::ShowBadge() {
  IsTagIcon = !CharacterTagAssetBundleHelper::GetAtlasPath(_team->Badge).empty();
  TeamIcon = _team->Badge;
}

// ---- A team that the player has saved

template <class T>
static std::vector<std::shared_ptr<T>> ListMembers(const Team& team) {
  std::vector<std::shared_ptr<T>> members;
  for (const auto& character : The<CharacterFacade>()->GetCharactersByGameItemId(team.CharacterIds)) {
    members.push_back(std::make_shared<T>(character));
  }
  return members;
}

void TeamItemViewModel::ShowSaved() {
  IsPlayerTeam = EnableHitBox = true;
  TeamName = _team->Name;
  TeamNumber = Localized("teams_tab_edit_team_team_label", _team->Priority + 1);
  TeamMaxPowerValue = StringUtils::ToUnitPresentationCommaOnly(_team->GetTotalPower());
  ShowBadge();
  const auto members = ListMembers<TeamTazoCharacterContext>(*_team);
  ShowTazos(members);
}

void TeamItemViewModel::EditTeam() { The<TeamSelectionFacade>()->OpenCreateTeamSelectionScreen(_team); }

// ---- In the list in which the player reorders teams

void TeamItemViewModel::ShowManaged() {
  ShowSaved();
  EnableHitBox = false;
  ShowRow();
}

void TeamItemViewModel::EditManagedTeam() {
  EditTeam();
  UIManager::Instance().DisableLayer(UILayerConstants::COLLECTION_TEAMS_MANAGE);
}

void TeamItemViewModel::DeleteManaged() {
  const auto reopen = [] {
    UIManager::Instance().ChangeState(CollectionStates::COLLECTION_TEAMS_MANAGE,
                                      The<TeamTabsFacade>()->GetListedTeams());
  };
  The<TeamTabsFacade>()->OpenDeleteTeamsDialog(_team->Id, reopen, reopen);
}

void TeamItemViewModel::OnReorderUp() { Reorder(true); }
void TeamItemViewModel::OnReorderDown() { Reorder(false); }
void TeamItemViewModel::Reorder(bool moveUp) {
  if (_row && _row->OnReorderCallback) _row->OnReorderCallback(_team, moveUp);
}

// The cards already show their new teams. So the card of a team that has moved up begins below its place, and glides
// up.
void TeamItemViewModel::HandleReorder(const AnimateReorderMessage& message) {
  if (_kind != &Managed) return;
  AnimationTriggerName = "team_list_idle";
  const bool isMoved = _team == message.AffectedTeam;
  if (!isMoved && _team != message.SwappedTeam) return;
  AnimationTriggerName = isMoved == message.MoveUp ? "team_list_down" : "team_list_up";
}

// ---- In the list from which the player copies a saved team into the one being chosen

static bool IsBlocked(CharacterDataInfo& character) {
  using enum ECharacterSelectionState;
  const auto info = The<TeamSelectionFacade>()->GetCharacterSelectionInfo(*character.GetAttributes());
  return !info || (info->State != Available && info->State != Selected);
}

void TeamItemViewModel::ShowRestricted() {
  ShowSaved();
  EnableHitBox = false;
  ShowRow();
  const bool isSelected = The<TeamSelectionFacade>()->GetPlayerTeam()->IsSameTeam(_team->CharacterIds);
  const auto members = ListMembers<RestrictedTeamTazoCharacterContext>(*_team);
  for (const auto& member : members) member->IsBlockedToSelect = isSelected || IsBlocked(*member->Character);
  const auto blocked = std::ranges::count_if(members, [](const auto& member) { return member->IsBlockedToSelect; });
  HasRestriction = isSelected || blocked > 0;
  IsSelectButtonEnabled = !isSelected && size_t(blocked) < members.size();
  RestrictionMessage = Localized(isSelected ? "teams_tab_already_selected" : "teams_tab_restricted_selection");
  ShowTazos({members.begin(), members.end()});
}

void TeamItemViewModel::LoadTeam() {
  The<TeamSelectionFacade>()->LoadTeam(*_team);
  UIManager::Instance().DisableLayer(UILayerConstants::CHARACTER_SELECTION_POPUP);
}

void TeamItemViewModel::DeleteRestricted() {
  const auto reopen = [] { UIManager::Instance().ChangeState(TeamsStates::CHARACTER_SELECTION_TEAMS_POPUP); };
  The<TeamTabsFacade>()->OpenDeleteTeamsDialog(_team->Id, reopen, reopen);
}

// ---- The place for one more

void TeamItemViewModel::ShowEmpty() {
  const auto teams = The<TeamTabsFacade>();
  const int32_t free = teams->AvailableTeamSlotsAmount();
  IsPlayerTeam = IsEmptyTeam = EnableHitBox = true;
  ShowCreateTeamText = free > 0;
  TeamSlotsAvailable = free > 0 ? StringUtils::TryFormat("{0}/{1} {2}", free, teams->TeamSlotsMaxNumber(),
                                                         Localized("teams_tab_teams_slots"))
                                : Localized("teams_tab_no_teams_slot_available");
  ShowNewSlotsRibbon = teams->HasNewAvailableSlots();
}

void TeamItemViewModel::CreateTeam() {
  const auto teams = The<TeamTabsFacade>();
  if (!teams->HasTeamSlotsAvailable()) {
    return ActionDialogHelper::ShowDialog({}, EActionDialogueType::Confirm, "teams_tab_error_popup_out_of_slot_title",
                                          "teams_tab_error_popup_out_of_slot_description", "bt_ok", "", true, {}, 1);
  }
  if (ShowNewSlotsRibbon) {
    teams->DismissNewSlotsNotificationBadges();
    ShowNewSlotsRibbon = false;
  }
  const bool isManaged = UIManagerUtils::IsAtUIState(CollectionStates::COLLECTION_TEAMS_MANAGE);
  The<TeamSelectionFacade>()->OpenCreateTeamSelectionScreen(nullptr);
  if (isManaged) UIManager::Instance().DisableLayer(UILayerConstants::COLLECTION_TEAMS_MANAGE);
}

}  // namespace Quib
