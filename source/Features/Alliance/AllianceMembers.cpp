// The members of the player's alliance, and the players who may join it.

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAlliance.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

using enum ERoleInAlliance;

static constexpr int32_t _popupLayer = 1;

static void Confirm(const std::string& about, Engine::Callback<void()> confirmed) {
  const std::string key = "alliance_" + about + "_popup_";
  ActionDialogHelper::ShowDialog(std::move(confirmed), EActionDialogueType::ConfirmOrCancel, key + "title",
                                 key + "message", key + "confirm_button", key + "cancel_button", true, {}, _popupLayer);
}

// ---- Roles: an officer or higher moves those who rank below

void AllianceFacade::PromoteAllianceMember(Id memberId) {
  const Member member = FindPlayerInAlliance(memberId);
  if (!member || !IsOfficerOrHigherRole() || GetPlayerRoleInAlliance() >= member->Role()) return;
  const ERoleInAlliance role = RoleInAllianceMethods::GetPromotedRole(member->Role());
  if (role == member->Role()) return;
  if (role != Leader) return ExecuteMemberPromotion(member, role);
  Confirm("leadership_transfer", Engine::Bind(this, [this, member] {
            if (FindPlayerInAlliance(member->Id)) ExecuteMemberPromotion(member, Leader);
          }));
}

void AllianceFacade::DemoteAllianceMember(Id memberId) {
  const Member member = FindPlayerInAlliance(memberId);
  if (!member || !IsOfficerOrHigherRole() || GetPlayerRoleInAlliance() >= member->Role()) return;
  const ERoleInAlliance role = RoleInAllianceMethods::GetDemotedRole(member->Role());
  if (role != member->Role() && member->Role() <= Officer) ExecuteMemberPromotion(member, role);
}

// The screens show the new role at once. If the server refuses it, a refresh brings back the true one.
void AllianceFacade::ExecuteMemberPromotion(const Member& member, ERoleInAlliance role) {
  const bool isPromotion = role < member->Role();
  member->SetRole(role);
  if (role == Leader) {
    if (PlayerItemAlliance->Leader) PlayerItemAlliance->Leader->SetRole(Coleader);
    PlayerItemAlliance->Leader = member;
  }
  NotifyMembersChanged();
  const Done done = Engine::Bind(this, [this] {
    if (_playerProfileFacade) _playerProfileFacade->ClearCache();
  });
  const Done failed = Engine::Bind<&AllianceFacade::OnPromoteDemoteKickFailure>(this);
  isPromotion ? _allianceService->Promote(member->Id, done, failed)
              : _allianceService->Demote(member->Id, done, failed);
}

void AllianceFacade::KickAllianceMember(Id memberId, Done success, Done failure) {
  _allianceService->KickAlliance(memberId, std::move(success), std::move(failure));
}
void AllianceFacade::KickAllianceMemberWithConfirmationPopup(Id memberId) {
  const Member member = FindPlayerInAlliance(memberId);
  if (!member || !IsOfficerOrHigherRole() || member->Role() != ERoleInAlliance::Member) return;
  Confirm("kick_member", Engine::Bind(this, [this, member] { ExecuteMemberKick(member); }));
}

void AllianceFacade::ExecuteMemberKick(const Member& member) {
  if (!PlayerItemAlliance || std::erase(PlayerItemAlliance->Players, member) == 0) return;  // the member has left
  NotifyMembersChanged();
  KickAllianceMember(member->Id, {}, Engine::Bind<&AllianceFacade::OnPromoteDemoteKickFailure>(this));
}

void AllianceFacade::NotifyMembersChanged() {
  std::ranges::stable_sort(PlayerItemAlliance->Players, AlliancePlayerComparer());
  OnAllianceDataRefreshed.Raise();
}

void AllianceFacade::OnPromoteDemoteKickFailure() {
  Refresh([lock = UIManagerUtils::Lock(true)] {});
}

int32_t AllianceFacade::GetMaxAllianceSize() const {
  static constexpr int32_t MAX_ALLIANCE_SIZE = 50;
  const auto config = _gameItemFacade->GetFirstOrDefaultItemByType<GIAllianceConfig>();
  return config && config->MaxAllianceSize() > 0 ? config->MaxAllianceSize() : MAX_ALLIANCE_SIZE;
}

// ---- Requests to join, and players to recruit

void AllianceFacade::RequestAllianceJoinRequestList(int32_t pageIndex, Engine::Callback<void(const Requests&)> found,
                                                    Done failure) {
  _allianceService->RequestAllianceJoinRequestList(pageIndex, std::move(found), std::move(failure));
}
void AllianceFacade::UpdateRequestsToJoinList(const Requests& requests) {
  AllianceRequestsToJoin = requests;
  OnAllianceDataRefreshed.Raise();
}
bool AllianceFacade::HasOpenRequestsToJoin() const {
  return std::ranges::any_of(AllianceRequestsToJoin, [](const auto& request) { return !request->RequestManaged; });
}

// The response may be lost after the server has acted, so the list of members decides whether the call has succeeded.
void AllianceFacade::AcceptJoinRequest(Id playerId, Engine::Callback<void(int32_t)> success, RequestFailed failure) {
  const auto check = [this, id = playerId, success, failure](EAllianceRequestError error) {
    Refresh([this, id, success, failure, error] {
      FindPlayerInAlliance(id) ? success(int32_t(PlayerItemAlliance->Players.size())) : failure(error);
    });
  };
  _allianceService->AcceptJoinRequest(playerId, success, Engine::Bind(this, check));
}
void AllianceFacade::DeclineJoinRequest(Id playerId, Done success, RequestFailed failure) {
  const auto check = [this, id = playerId, success, failure](EAllianceRequestError error) {
    if (error != EAllianceRequestError::ErrorAllianceRequestAlreadyProcessed) return failure(error);
    Refresh([this, id, success, failure, error] { FindPlayerInAlliance(id) ? failure(error) : success(); });
  };
  _allianceService->DeclineJoinRequest(playerId, success, Engine::Bind(this, check));
}

void AllianceFacade::RecruitPlayer(Id playerId, Engine::Callback<void(const AllianceRecruitmentData&)> success,
                                   Engine::Callback<void(bool)> failure) {
  _allianceService->RequestRecruitPlayer(playerId, std::move(success), std::move(failure));
}

}  // namespace Quib
