#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Quib {

namespace Client {
struct TPlayerProfile;
}
class GICharacterAttributeData;

// What a player's profile shows, ready to be read.
struct PlayerProfileData {
  using Character = std::shared_ptr<GICharacterAttributeData>;

  PlayerProfileData() = default;
  PlayerProfileData(const Client::TPlayerProfile& profile, std::string title);
  // For a bot.
  PlayerProfileData(std::string name, int32_t level, const std::vector<Character>& defenders, std::string leagueId);

  std::string Id;  // empty: the opponent is a bot
  int32_t Level = 0;
  std::string Name, Title, TitleId;

  std::string LeagueId, Position, HighestTrophies, TrophiesLabel;
  int32_t TrophiesCount = 0;
  std::string ArenaLeagueId, ArenaPosition, Masks, HighestMasks;

  std::string AllianceId, AllianceName;
  int32_t AllianceRole = -1;  // as the server numbers it
  std::string AllianceFlagSourceId, AllianceFlagPaletteId;
  bool IsLookingForAlliance = false;

  std::string CompletedQuests = "-", LatestQuest = "-";

  Character HighestPowerGICharacterIcon;
  int64_t CollectionPower = 0, HighestCharacterPower = 0, TotalPvpTeamPower = 0;
  int32_t CollectionCount = 0;
  std::optional<std::vector<Character>> LatestPvpTeam;

  bool IsBot() const { return Id.empty(); }

 private:
  void ApplyCollection(const std::vector<Character>& characters);
  void ApplyOwnCollection(const std::vector<Character>& reportedCharacters);
};

}  // namespace Quib
