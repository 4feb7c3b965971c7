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
static const TInboxMessage* Invitation(ServerCall& call, ServerPlayer& player, const std::string& allianceId) {
  for (const TInboxMessage& letter : player.Of<Mail>().Letters) {
    const TInboxMessageAllianceInviteData& invitation = *letter.CustomData->AllianceInviteData;
    const bool isOpen = invitation.AllianceInviteState == OPEN && letter.ExpireDate > call.Time;
    if (isOpen && invitation.PlayerAlliance->AllianceId == allianceId) return &letter;
  }
  return nullptr;
}

static int64_t Invite(ServerCall& call, ServerPlayer& player, const Alliance& alliance,
                      const std::string& recruiterName) {
  TInboxMessage letter;
  letter.Id = Engine::Uuid();
  letter.ReceiveDate = call.Time;
  letter.ExpireDate = call.Time + _day;
  letter.Status = TEInboxMessageStatus::UNREAD;
  letter.BodyLocKey = "alliance_invite_body";
  letter.CustomData->AllianceInviteData->PlayerAlliance = FactsOf(call, alliance);
  letter.CustomData->AllianceInviteData->AllianceInviteState = OPEN;
  letter.CustomData->AllianceInviteData->RecruiterName = recruiterName;
  player.Of<Mail>().Letters.push_back(letter);
  return letter.ExpireDate;
}

// Lets the first open alliance invite a player who has none.
static void InviteAutomatically(ServerCall& call) {
  ServerPlayer& player = call.Player();
  if (player.Of<Membership>().State == TEStateInAlliance::JOINED) return;
  for (const auto& [id, alliance] : call.World.Of<Alliances>().ById) {
    if (alliance.Facts.Policy != TEAlliancePolicy::OPEN || alliance.Facts.BannedPlayers.contains(player.Id)) continue;
    if (!Invitation(call, player, id)) Invite(call, player, alliance, "");
    return;
  }
}
static const Endpoint _inviteAutomatically("/allianceinvite/triggerAutomaticInvites", &InviteAutomatically);

static void Recruit(const TRecruitmentInviteRequest& request, TRecruitmentInviteResponse& response, ServerCall& call) {
  using enum TEAllianceRecruitmentResult;
  RequireRole(call, Role::Officer);
  const auto invited = call.World.Players.find(request.InvitedPlayerId);
  if (invited == call.World.Players.end()) ServerCall::Refuse(TECustomErrorType::ERROR_ALLIANCE_RECRUITMENT_INVITE);
  const Alliance& alliance = OwnAlliance(call);
  ServerPlayer& player = invited->second;
  if (player.Of<Membership>().AllianceId == alliance.Facts.AllianceId) {
    response.RecruitmentResult = ALREADY_ON_ALLIANCE;
  } else if (const TInboxMessage* letter = Invitation(call, player, alliance.Facts.AllianceId)) {
    response.RecruitmentResult = ALREADY_INVITED;
    response.ExpirationTime = letter->ExpireDate / 1000;
  } else {
    response.RecruitmentResult = SUCCESS;
    response.ExpirationTime = Invite(call, player, alliance, call.Player().Name);
  }
}
static const Endpoint _recruit("/allianceinvite/sendRecruitmentInvite", &Recruit);

// ---- The player's response

static TInboxMessageAllianceInviteData& OpenInvitation(ServerCall& call, const std::string& letterId) {
  TInboxMessageAllianceInviteData& invitation = *OpenLetter(call, letterId).CustomData->AllianceInviteData;
  if (invitation.AllianceInviteState != OPEN) ServerCall::Refuse(TECustomErrorType::ERROR_ALLIANCE_INVITE, letterId);
  return invitation;
}
static void Accept(const TAcceptAllianceInviteRequest& request, TAcceptAllianceInviteResponse& response,
                   ServerCall& call) {
  TInboxMessageAllianceInviteData& invitation = OpenInvitation(call, request.MessageId);
  response.PlayerAlliance = JoinInvited(call, invitation.PlayerAlliance->AllianceId);
  invitation.AllianceInviteState = ACCEPTED;
}
static const Endpoint _accept("/allianceinvite/acceptInvite", &Accept);
static void Reject(const TRejectAllianceInviteRequest& request, ServerCall& call) {
  OpenInvitation(call, request.MessageId).AllianceInviteState = REJECTED;
}
static const Endpoint _reject("/allianceinvite/rejectInvite", &Reject);

}  // namespace Quib::Samples
