#include "source/Features/Alliance/AllianceConversions.h"

#include "protocol/player_alliances.h"

namespace Quib {

using Client::TEAlliancePolicy;
using Client::TEStateInAlliance;

EAlliancePolicy AlliancePolicy::ConvertAlliancePolicy(TEAlliancePolicy policy) {
  switch (policy) {
    case TEAlliancePolicy::OPEN:
      return EAlliancePolicy::Open;
    case TEAlliancePolicy::INVITE_ONLY:
      return EAlliancePolicy::InviteOnly;
    default:
      return EAlliancePolicy::UnknownPolicy;
  }
}

TEAlliancePolicy AlliancePolicy::ConvertAlliancePolicy(EAlliancePolicy policy) {
  return policy == EAlliancePolicy::InviteOnly ? TEAlliancePolicy::INVITE_ONLY : TEAlliancePolicy::OPEN;
}

EStateInAlliance AllianceState::ConvertAllianceState(TEStateInAlliance state) {
  switch (state) {
    case TEStateInAlliance::NEW:
      return EStateInAlliance::New;
    case TEStateInAlliance::JOINED:
      return EStateInAlliance::Joined;
    case TEStateInAlliance::KICKED:
      return EStateInAlliance::Kicked;
    case TEStateInAlliance::LEFT:
      return EStateInAlliance::Left;
    default:
      return EStateInAlliance::UnknowState;
  }
}

}  // namespace Quib
