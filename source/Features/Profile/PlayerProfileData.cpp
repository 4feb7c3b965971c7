#include "source/Features/Profile/PlayerProfileData.h"

#include <ranges>

#include "protocol/player_alliances.h"
#include "protocol/player_profiles.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Characters = std::vector<PlayerProfileData::Character>;

static constexpr size_t _charactersOfTeam = 4;

static Characters CharactersOf(const Client::TPlayerProfile& profile) {
  // The first profile may arrive before the facades exist.
  const Engine::Ref<GameItemService> catalogue = ServiceLookup();
  Characters characters;
  for (const auto& record : profile.Characters) {
    auto item = catalogue->GetGameItemById<GICharacter>(record.Id);
    if (!item) continue;  // only a newer catalogue has the item
    characters.push_back(std::make_shared<GICharacterAttributeData>(std::move(item), record));
  }
  return characters;
}

// Includes only the characters' own progress: boosts and gadgets don't count for the team's power.
static Characters LatestTeamOf(const Client::TPlayerProfile& profile, const Characters& characters) {
  Characters team;
  for (const std::string& id : profile.Pvp->LastBattleCharacterIds | std::views::take(_charactersOfTeam)) {
    const auto found = std::ranges::find(characters, id, [](const auto& known) { return known->GameItem->Id(); });
    if (found == characters.end()) continue;
    const GICharacterAttributeData& fighter = **found;
    team.push_back(std::make_shared<GICharacterAttributeData>(
        fighter.GameItem, CharacterProgress{.Level = fighter.Level(),
                                            .Quality = fighter.Quality(),
                                            .Evolution = fighter.Evolution(),
                                            .ActivePromotion = fighter.ActivePromotionLevel()}));
  }
  return team;
}

PlayerProfileData::PlayerProfileData(const Client::TPlayerProfile& profile, std::string title)
    : Id(profile.Id),
      Level(profile.Level),
      Name(profile.Name),
      Title(std::move(title)),
      TitleId(profile.Title),
      IsLookingForAlliance(profile.LookingForAlliance) {
  if (profile.Alliance.IsSet()) {
    AllianceId = profile.Alliance->Id;
    AllianceName = profile.Alliance->Name;
    AllianceRole = profile.Alliance->Role;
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
  if (profile.Characters.empty()) return;
  const Characters characters = CharactersOf(profile);
  if (Id.empty() || Id == AccountSystem::Instance().Owner()) {
    ApplyOwnCollection(characters);
  } else {
    ApplyCollection(characters);
  }
  if (!profile.Pvp.IsSet()) return;
  LatestPvpTeam = LatestTeamOf(profile, characters);
  for (const auto& character : *LatestPvpTeam) TotalPvpTeamPower += character->Power();
}

PlayerProfileData::PlayerProfileData(std::string name, int32_t level, const Characters& defenders, std::string leagueId)
    : Level(level),
      Name(std::move(name)),
      Title("player_profile_bot_title"),
      LeagueId(std::move(leagueId)),
      Position("-"),
      HighestTrophies("-"),
      AllianceRole(int32_t(Client::TERoleInAlliance::MEMBER)),
      LatestPvpTeam(defenders) {
  TrophiesLabel = Localized("player_profile_trophy_count_unknown");
  AllianceName = Localized("player_profile_bot_alliance_name");
  ApplyCollection(defenders);
  TotalPvpTeamPower = CollectionPower;
}

void PlayerProfileData::ApplyCollection(const Characters& characters) {
  CollectionCount = int32_t(characters.size());
  for (const auto& character : characters) {
    const int32_t power = character->Power();
    CollectionPower += power;
    if (power <= HighestCharacterPower) continue;
    HighestCharacterPower = power;
    HighestPowerGICharacterIcon = character;
  }
}

// For the player's own profile. Once the game has begun, it knows the characters better than the server's last report.
void PlayerProfileData::ApplyOwnCollection(const Characters& reportedCharacters) {
  const auto characters = The<CharacterFacade>();
  if (!characters) return ApplyCollection(reportedCharacters);
  Characters own;
  for (const auto& character : characters->GetUnlockedCharactersList()) own.push_back(character->GetAttributes());
  ApplyCollection(own);
}

}  // namespace Quib
