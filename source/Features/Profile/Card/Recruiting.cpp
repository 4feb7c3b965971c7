// The part of a player's card by which an officer invites that player into the alliance.
#include "source/Common/Localization/Localized.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Profile/Card/PlayerProfileViewModel.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static int64_t Now() { return The<GlobalTimeFacade>()->ServerTime(); }

// ---- What the officer sees

void PlayerProfileViewModel::SetupRecruiting() {
  CanRecruit = ShowRecruitButton = ShowInviteFeedback = ShowInviteExpires = false;
  const auto alliances = The<AllianceFacade>();
  if (alliances->FindPlayerInAlliance(_playerId)) {
    CanRecruit = true;
    return ShowFeedback("alliance_disco_player_profile_card_same_alliance_feedback");
  }
  if (!alliances->IsOfficerOrHigherRole()) return;
  CanRecruit = true;
  auto& invitations = The<PlayerProfileFacade>()->ProfilesInviteExpires;
  const auto open = invitations.find(_playerId);
  if (open != invitations.end() && open->second > Now()) return ShowInvitation(open->second);
  if (open != invitations.end()) invitations.erase(open);

  EnableRecruitButton = true;
  const auto& own = *alliances->PlayerItemAlliance;
  ShowRecruitButton = _profile->Level >= own.MinimumEntryLevel && _profile->TrophiesCount >= own.MinimumTrophyCount;
  if (!ShowRecruitButton) ShowFeedback("alliance_disco_player_profile_card_dont_fit_policy_feedback");
}

void PlayerProfileViewModel::ShowFeedback(const char* key) {
  ShowRecruitButton = false;
  InviteFeedback = Localized(key);
  ShowInviteFeedback = true;
}

void PlayerProfileViewModel::ShowInvitation(int64_t expires) {
  ShowFeedback("alliance_disco_player_profile_card_invited_feedback");
  _invitation.Set(expires);
  ShowInviteExpires = true;
}

// ---- The invitation

// The question opens above the card, which still exists when it is answered.
void PlayerProfileViewModel::OnRecruitPlayerPressed() {
  if (_isOwn || !EnableRecruitButton) return;
  if (!The<AllianceFacade>()->IsPlayerKickedFromAlliance(_playerId)) return Recruit();
  ActionDialogHelper::ShowDialog(
      Engine::Bind<&PlayerProfileViewModel::Recruit>(this), EActionDialogueType::ConfirmOrCancel,
      "alliance_disco_player_removed_previously_popup_title", "alliance_disco_player_removed_previously_popup_desc",
      "alliance_disco_invite_anyway_btn", "bt_cancel", true, {}, UILayerConstants::LAYER_TWO);
}

void PlayerProfileViewModel::Recruit() {
  EnableRecruitButton = false;
  const auto handleResponse = [this, playerId = _playerId](const AllianceRecruitmentData& response) {
    HandleRecruited(playerId, response);
  };
  // If alliances are only temporarily closed to the other player, they get the invitation later, in the inbox. Below
  // the level that unlocks alliances there will be none, so the failure is shown.
  const auto failed = [this, playerId = _playerId, handleResponse](bool isAllianceUnavailable) {
    if (isAllianceUnavailable && _profile && _profile->Level >= ALLIANCE_FEATURE_UNLOCK_LEVEL) {
      return handleResponse({ERecruitmentResult::Success, Now() + ALLIANCE_INVITE_DEFAULT_EXPIRE_TIME});
    }
    if (playerId != _playerId) return;
    EnableRecruitButton = !isAllianceUnavailable;
    if (isAllianceUnavailable) ShowFeedback("alliance_disco_player_has_alliance_locked_feedback");
  };
  The<AllianceFacade>()->RecruitPlayer(_competitorId.empty() ? _playerId : _competitorId,
                                       Engine::Bind(this, handleResponse), Engine::Bind(this, failed));
}

// When the response arrives, the card may already show another player.
void PlayerProfileViewModel::HandleRecruited(const std::string& playerId, const AllianceRecruitmentData& response) {
  AnalyticsManager::TrackAllianceRecruitment();
  const bool isOnCard = playerId == _playerId;
  if (response.RecruitmentResult == ERecruitmentResult::AlreadyOnAlliance) {
    if (isOnCard) ShowFeedback("alliance_disco_player_profile_card_same_alliance_feedback");
    return;
  }
  const bool wasInvited = response.RecruitmentResult == ERecruitmentResult::AlreadyInvited;
  const int64_t expires = response.ExpirationTime * (wasInvited ? 1000 : 1);
  The<PlayerProfileFacade>()->ProfilesInviteExpires[playerId] = expires;
  if (!isOnCard) return;
  ShowInvitation(expires);
  if (!wasInvited || !IsShown()) return;
  ActionDialogHelper::ShowDialog({}, EActionDialogueType::Confirm, "alliance_disco_player_already_invited_popup_title",
                                 "alliance_disco_player_already_invited_popup_description", "btn_ok", "", true, {},
                                 UILayerConstants::LAYER_TWO);
}

}  // namespace Quib
