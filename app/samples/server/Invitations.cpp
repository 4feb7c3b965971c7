// Invitations to alliances, which players receive by mail.

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Mail.h"
#include "engine/files/Crypto.h"
#include "protocol/alliance_invites.h"

namespace Quib::Samples {

using namespace Client;
using enum TEAllianceInviteState;

static constexpr int64_t _day = 24 * 60 * 60 * 1000;

// Returns the player's open invitation to that alliance.
static const TInboxMessage* Invitation(Visit& visit, ServerPlayer& player, const std::string& allianceId) {
  for (const TInboxMessage& letter : player.Of<Mail>().Letters) {
    const TInboxMessageAllianceInviteData& invitation = *letter.CustomData->AllianceInviteData;
    const bool isOpen = invitation.AllianceInviteState == OPEN && letter.ExpireDate > visit.Time;
    if (isOpen && invitation.PlayerAlliance->AllianceId == allianceId) return &letter;
  }
  return nullptr;
}

static int64_t Invite(Visit& visit, ServerPlayer& player, const Alliance& alliance, const std::string& recruiterName) {
  TInboxMessage letter;
  letter.Id = Engine::Uuid();
  letter.ReceiveDate = visit.Time;
  letter.ExpireDate = visit.Time + _day;
  letter.Status = TEInboxMessageStatus::UNREAD;
  letter.BodyLocKey = "alliance_invite_body";
  letter.CustomData->AllianceInviteData->PlayerAlliance = FactsOf(visit, alliance);
  letter.CustomData->AllianceInviteData->AllianceInviteState = OPEN;
  letter.CustomData->AllianceInviteData->RecruiterName = recruiterName;
  player.Of<Mail>().Letters.push_back(letter);
  return letter.ExpireDate;
}

// Lets the first open alliance invite a player who has none.
static void InviteByItself(Visit& visit) {
  ServerPlayer& player = visit.Player();
  if (player.Of<Membership>().State == TEStateInAlliance::JOINED) return;
  for (const auto& [id, alliance] : visit.World.Of<Alliances>().ById) {
    if (alliance.Facts.Policy != TEAlliancePolicy::OPEN || alliance.Facts.BannedPlayers.contains(player.Id)) continue;
    if (!Invitation(visit, player, id)) Invite(visit, player, alliance, "");
    return;
  }
}
static const Answer _byItself("/allianceinvite/triggerAutomaticInvites", &InviteByItself);

static void Recruit(const TRecruitmentInviteRequest& asked, TRecruitmentInviteResponse& told, Visit& visit) {
  using enum TEAllianceRecruitmentResult;
  RequireRole(visit, 1);
  const auto invited = visit.World.Players.find(asked.InvitedPlayerId);
  if (invited == visit.World.Players.end()) Visit::Refuse(TECustomErrorType::ERROR_ALLIANCE_RECRUITMENT_INVITE);
  const Alliance& alliance = AllianceOf(visit);
  ServerPlayer& player = invited->second;
  if (player.Of<Membership>().AllianceId == alliance.Facts.AllianceId) {
    told.RecruitmentResult = ALREADY_ON_ALLIANCE;
  } else if (const TInboxMessage* letter = Invitation(visit, player, alliance.Facts.AllianceId)) {
    told.RecruitmentResult = ALREADY_INVITED;
    told.ExpirationTime = letter->ExpireDate / 1000;
  } else {
    told.RecruitmentResult = SUCCESS;
    told.ExpirationTime = Invite(visit, player, alliance, visit.Player().Name);
  }
}
static const Answer _recruit("/allianceinvite/sendRecruitmentInvite", &Recruit);

// ---- The player's response

static TInboxMessageAllianceInviteData& OpenInvitation(Visit& visit, const std::string& letterId) {
  TInboxMessageAllianceInviteData& invitation = *OpenLetter(visit, letterId).CustomData->AllianceInviteData;
  if (invitation.AllianceInviteState != OPEN) Visit::Refuse(TECustomErrorType::ERROR_ALLIANCE_INVITE, letterId);
  return invitation;
}
static void Accept(const TAcceptAllianceInviteRequest& asked, TAcceptAllianceInviteResponse& told, Visit& visit) {
  TInboxMessageAllianceInviteData& invitation = OpenInvitation(visit, asked.MessageId);
  told.PlayerAlliance = JoinInvited(visit, invitation.PlayerAlliance->AllianceId);
  invitation.AllianceInviteState = ACCEPTED;
}
static const Answer _accept("/allianceinvite/acceptInvite", &Accept);
static void Reject(const TRejectAllianceInviteRequest& asked, Visit& visit) {
  OpenInvitation(visit, asked.MessageId).AllianceInviteState = REJECTED;
}
static const Answer _reject("/allianceinvite/rejectInvite", &Reject);

}  // namespace Quib::Samples
