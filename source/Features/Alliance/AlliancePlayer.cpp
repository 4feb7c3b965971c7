#include "source/Features/Alliance/AlliancePlayer.h"

#include "engine/core/Text.h"
#include "protocol/player_alliances.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"

namespace Quib {

AlliancePlayer::AlliancePlayer(const Client::TAlliancePlayer& record, int32_t currentEventContributionRank,
                               int32_t currentEventContribution)
    : Id(record.Id),
      Name(record.Name),
      TitleId(record.ActiveTitle),
      Level(record.Level),
      Trophies(record.Trophies),
      LastActiveTime(record.LastLogin),
      LastEventContribution(int32_t(record.LastContribution)),
      CurrentEventContribution(currentEventContribution),
      ContributionsRank(currentEventContributionRank),
      _role(RoleInAllianceMethods::FromTPlayerAllianceRoleIndex(record.Role)) {}

void AlliancePlayer::SetRole(ERoleInAlliance role) {
  _role = role;
  OnAlliancePlayerModified();
}

void AlliancePlayer::SetIsOnline(bool isOnline) {
  _isOnline = isOnline;
  OnAlliancePlayerModified();
}

bool AlliancePlayerComparer::operator()(const std::shared_ptr<AlliancePlayer>& a,
                                        const std::shared_ptr<AlliancePlayer>& b) const {
  if (a->Role() != b->Role()) return a->Role() < b->Role();
  if (a->Level != b->Level) return a->Level < b->Level;
  return Engine::CompareText(a->Name, b->Name, true) < 0;
}

}  // namespace Quib
