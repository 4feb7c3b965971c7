#include "source/Features/Profile/PlayerProfileData.h"

#include "engine/core/Error.h"
#include "protocol/player_profiles.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"

namespace Quib {

PlayerProfileData::PlayerProfileData(const Client::TPlayerProfile& profile, std::string title)
    : Id(profile.Id),
      Level(profile.Level),
      Name(profile.Name),
      Title(std::move(title)),
      IsLookingForAlliance(profile.LookingForAlliance) {
  if (profile.Alliance.IsSet()) {
    AllianceId = profile.Alliance->Id;
    AllianceName = profile.Alliance->Name;
    AllianceRole = RoleInAllianceMethods::FromTPlayerAllianceRoleIndex(profile.Alliance->Role);
    AllianceFlagSourceId = profile.Alliance->Source;
    AllianceFlagPaletteId = profile.Alliance->Palette;
  }
  if (profile.League.IsSet()) {
    LeagueId = profile.League->Id;
    Position = std::to_string(profile.League->Position);
    HighestTrophies = std::to_string(profile.League->HighestTrophies);
    TrophiesCount = profile.League->CurrentTrophies;
    TrophiesLabel = std::to_string(TrophiesCount);
  }
  if (profile.ArenaLeague.IsSet()) {
    ArenaLeagueId = profile.ArenaLeague->LeagueId;
    ArenaPosition = std::to_string(profile.ArenaLeague->Position);
    Masks = std::to_string(profile.ArenaLeague->CurrentMasks);
    HighestMasks = std::to_string(profile.ArenaLeague->HighestMasks);
  }
  if (!profile.Quests->LatestCompletedTitle.empty()) {
    CompletedQuests = std::to_string(profile.Quests->CompletedCount);
    LatestQuest = profile.Quests->LatestCompletedTitle;
  }
  if (!profile.Characters.empty()) Engine::NotBuilt("GICharacterAttributeData");
}

}  // namespace Quib
