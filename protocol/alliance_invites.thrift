// Invitations into an alliance. They reach the invited player as inbox messages.
namespace * quib.protocol.alliance_invites

include "player_alliances.thrift"

enum TEAllianceRecruitmentResult {
  ALREADY_ON_ALLIANCE = 0,
  ALREADY_INVITED = 1,
  SUCCESS = 2,
}

struct TAcceptAllianceInviteRequest {
  1: optional string messageId
}

struct TAcceptAllianceInviteResponse {
  1: optional player_alliances.TPlayerAlliance playerAlliance
}

struct TRejectAllianceInviteRequest {
  1: optional string messageId
}

struct TRejectAllianceInviteResponse {
}

struct TRecruitmentInviteRequest {
  1: optional string invitedPlayerId
}

struct TRecruitmentInviteResponse {
  1: optional TEAllianceRecruitmentResult recruitmentResult
  2: optional i64 expirationTime  // of the invitation, in server time: milliseconds after SUCCESS, seconds after ALREADY_INVITED
}
