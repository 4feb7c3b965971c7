// The player's name, titles and profile.

#include "app/samples/server/Inventory.h"
#include "app/samples/server/Profiles.h"
#include "app/samples/server/Quests.h"
#include "app/samples/server/Residents.h"
#include "app/samples/server/Teams.h"
#include "protocol/account.h"
#include "protocol/account_progress.h"
#include "protocol/player_accounts.h"
#include "protocol/player_profiles.h"
#include "protocol/profile_settings.h"
#include "protocol/reverse_lookup.h"
#include "source/Features/Profile/PlayerNameConfig.h"

namespace Quib::Samples {

using namespace Client;

// ---- The player

static void GetPlayer(TGetPlayerResponse& told, Visit& visit) {
  const ServerPlayer& player = visit.Player();
  told.Player->PlayerName = player.Name;
  told.Player->PlayerRating = player.Level;
  told.Player->ActiveTitle = player.Title;
  told.Player->LastTeamUpdatedAt = visit.Player().Of<UsedTeams>().UpdatedAt;
}
static const Answer _getPlayer("/player/v1/getPlayer", &GetPlayer);

static void ProcessAccessTasks(TProcessPlayerTasksResponse& told) { told.RequestIDFAPermission = false; }
static const Answer _accessTasks("/player/v1/processPlayerAccessTasksV2", &ProcessAccessTasks);

// ---- Names. The first change in a period is free, each further one has the configured price

struct NameChanges {
  int32_t Count = 0;
  int64_t FirstAt = 0;
};

static void ChangeName(const TPlayerNameChangeRequest& asked, TPlayerNameChangeResponse& told, Visit& visit) {
  told.Success = !asked.PlayerName.empty();
  if (told.Success) visit.Player().Name = asked.PlayerName;
  told.PlayerName = visit.Player().Name;
}
static const Answer _changeName("/player/v1/changePlayerName", &ChangeName);

static const Answer _nameConfig("/name/getGameNameConfig", TGameNameConfig::Own, "names");

// Returns the name changes in this period.
static NameChanges& ChangesOf(Visit& visit) {
  auto& changes = visit.Player().Of<NameChanges>();
  const int64_t period = Authored<TGameNameConfig>("names").CounterResetPeriod;
  if (visit.Time >= changes.FirstAt + period) changes = {};
  return changes;
}

static void GetNameStatus(TGetPlayerNameStatusResponse& told, Visit& visit) {
  const NameChanges& changes = ChangesOf(visit);
  told.CurrentChanges = changes.Count;
  told.FirstNameChangeTimestamp = changes.FirstAt;
}
static const Answer _nameStatus("/name/getPlayerNameStatus", &GetNameStatus);

static void BuyNameChange(const TBuyNameChangeRequest& asked, TBuyNameChangeResponse& told, Visit& visit) {
  NameChanges& changes = ChangesOf(visit);
  TGetPlayerNameStatusResponse status;
  GetNameStatus(status, visit);
  const PlayerNameConfig config(Authored<TGameNameConfig>("names"), status, visit.Time);
  if (asked.DesiredName.empty()) {
    told.ChangeNameResult = TEChangeNameResult::FORBIDDEN_NAME;
  } else if (asked.DesiredName == visit.Player().Name) {  // already bought on another device
    told.ChangeNameResult = TEChangeNameResult::SUCCESS;
  } else if (changes.Count >= config.AllowedNameChanges) {
    told.ChangeNameResult = TEChangeNameResult::EXCEEDED_NAME_CHANGES;
  } else {
    for (const auto& price : config.GetCurrentChangeCost()) {
      if (price.ItemAmount > 0) Take(visit, price.ItemIdentifier, price.ItemAmount);
    }
    if (changes.Count++ == 0) changes.FirstAt = visit.Time;
    visit.Player().Name = asked.DesiredName;
    told.ChangeNameResult = TEChangeNameResult::SUCCESS;
  }
  told.CurrentNameChanges = changes.Count;
}
static const Answer _buyNameChange("/name/buyChangePlayerName", &BuyNameChange);

// ---- Titles

static const Answer _titles("/title/listGameTitles", TListGameTitleResponse::Own, "titles");

static void GetTitles(TGetPlayerTitlesResponse& told, Visit& visit) {
  told.ActiveTitle = visit.Player().Title;
  told.PlayerTitles->Id = visit.Player().Id;
  for (const TGameTitle& title : Authored<TListGameTitleResponse>("titles").GameTitleList) {
    told.PlayerTitles->AvailableTitles.push_back(title.Id);
  }
}
static const Answer _playerTitles("/title/getPlayerTitles", &GetTitles);

static void ChangeTitle(const TChangePlayerActiveTitleRequest& asked, Visit& visit) {
  const auto titles = Authored<TListGameTitleResponse>("titles");
  if (std::ranges::count(titles.GameTitleList, asked.NewTitle, &TGameTitle::Id) == 0) {
    Visit::Refuse(TECustomErrorType::ERROR_GAME_TITLE_NOT_FOUND, asked.NewTitle);
  }
  visit.Player().Title = asked.NewTitle;
}
static const Answer _changeTitle("/title/changePlayerTitle", &ChangeTitle);

static void DisableTitle(Visit& visit) { visit.Player().Title.clear(); }
static const Answer _disableTitle("/title/disablePlayerTitle", &DisableTitle);

// ---- Profiles

struct ListedPlayers {
  std::map<std::string, TPlayerProfile> ById;
};
TPlayerProfile& ListedProfile(World& world, const std::string& playerId) {
  auto& listed = world.Of<ListedPlayers>().ById;
  const auto [place, isNew] = listed.try_emplace(playerId);
  if (isNew) place->second = Authored<TPlayerProfile>("profile");
  place->second.Id = playerId;
  return place->second;
}

struct AllianceWish {
  bool IsLooking = false;
};

// Fills in the player's characters, the team of his last battle, and his achievements.
static void TellDeeds(ServerPlayer& player, TPlayerProfile& profile) {
  profile.Characters.clear();
  for (const auto& owned : player.Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList) {
    TPlayerProfileCharacter& character = profile.Characters.emplace_back();
    character.Id = owned.ItemId;
    character.Level = owned.Level;
    character.Quality = owned.Quality;
    character.Evolution = owned.Evolution;
    character.Promotion = owned.PromotionLevel;
  }
  const auto& lastTeam = player.Of<UsedTeams>().ByMode.Brawl->Attack->CharacterIds;
  if (!lastTeam.empty()) profile.Pvp->LastBattleCharacterIds = lastTeam;
  const auto& quests = player.Of<PlayerQuests>();
  if (quests.BeginsAtNothing) profile.Quests = TPlayerProfileQuests();
  if (quests.Claimed == 0) return;
  profile.Quests->CompletedCount = profile.Quests->CompletedCount + quests.Claimed;
  profile.Quests->LatestCompletedTitle = quests.LastClaimed;
}

static TPlayerProfile ProfileOf(Visit& visit, ServerPlayer& player) {
  auto profile = Authored<TPlayerProfile>("profile");
  profile.League = ListedProfile(visit.World, player.Id).League;
  profile.ArenaLeague = ListedProfile(visit.World, player.Id).ArenaLeague;
  profile.Id = player.Id;
  profile.Name = player.Name;
  profile.Level = player.Level;
  profile.Title = player.Title;
  profile.LookingForAlliance = player.Of<AllianceWish>().IsLooking;
  if (IsResident(player)) {  // a resident's power is derived from the level
    for (auto& one : profile.Characters) one.Level = one.Level + player.Level / 5;
    profile.League->CurrentTrophies = profile.League->HighestTrophies = player.Of<Resident>().Trophies;
  } else {
    profile.League->CurrentTrophies = AmountOf(visit.World, player, "trophies");
    profile.League->HighestTrophies = MostOf(visit.World, player, "trophies");
    profile.ArenaLeague->CurrentMasks = AmountOf(visit.World, player, "masks");
    profile.ArenaLeague->HighestMasks = MostOf(visit.World, player, "masks");
    TellDeeds(player, profile);
  }
  PlaceInLeagues(visit.World, profile);
  const auto& alliances = visit.World.Of<Alliances>().ById;
  if (const auto own = alliances.find(player.Of<Membership>().AllianceId); own != alliances.end()) {
    const TPlayerAlliance& facts = own->second.Facts;
    profile.Alliance->Id = facts.AllianceId;
    profile.Alliance->Name = facts.Name;
    profile.Alliance->Source = facts.Source;
    profile.Alliance->Palette = facts.Palette;
    for (const TAlliancePlayer& member : facts.Players) {
      if (member.Id == player.Id) profile.Alliance->Role = member.Role;
    }
  }
  return profile;
}

static void GetMyProfile(TPlayerProfileResponse& told, Visit& visit) {
  told.PlayerProfile = ProfileOf(visit, visit.Player());
}
static const Answer _myProfile("/player/profile/getMyProfile", &GetMyProfile);

// Responds with a player's profile. The id of a rival in the arena has the form "player:tournament".
static void GetProfile(const TPlayerProfileRequest& asked, TPlayerProfileResponse& told, Visit& visit) {
  const std::string id = asked.PlayerIdentifier.substr(0, asked.PlayerIdentifier.find(':'));
  if (const auto player = visit.World.Players.find(id); player != visit.World.Players.end()) {
    told.PlayerProfile = ProfileOf(visit, player->second);
    return;
  }
  const auto& listed = visit.World.Of<ListedPlayers>().ById;
  const auto one = listed.find(id);
  if (one == listed.end()) Visit::Refuse(TECustomErrorType::ERROR_PLAYER_PROFILE_NOT_AVAILABLE);
  told.PlayerProfile = one->second;
  PlaceInLeagues(visit.World, *told.PlayerProfile);
}
static const Answer _profile("/player/profile/getPlayerProfile", &GetProfile);

static void LookForAlliance(const TToggleLookingForAllianceRequest& asked, TToggleLookingForAllianceResponse& told,
                            Visit& visit) {
  told.LookingForAlliance = visit.Player().Of<AllianceWish>().IsLooking = asked.LookingForAlliance;
}
static const Answer _lookForAlliance("/player/profile/toggleLookingForAlliance", &LookForAlliance);

}  // namespace Quib::Samples
