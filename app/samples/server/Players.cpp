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

static void GetPlayer(TGetPlayerResponse& response, ServerCall& call) {
  const ServerPlayer& player = call.Player();
  response.Player->PlayerName = player.Name;
  response.Player->PlayerRating = player.Level;
  response.Player->ActiveTitle = player.Title;
  response.Player->LastTeamUpdatedAt = call.Player().Of<UsedTeams>().UpdatedAt;
}
static const Endpoint _getPlayer("/player/v1/getPlayer", &GetPlayer);

static void ProcessAccessTasks(TProcessPlayerTasksResponse& response) { response.RequestIDFAPermission = false; }
static const Endpoint _accessTasks("/player/v1/processPlayerAccessTasksV2", &ProcessAccessTasks);

// ---- Names. The first change in a period is free, each further one has the configured price

struct NameChanges {
  int32_t Count = 0;
  int64_t FirstAt = 0;
};

static void ChangeName(const TPlayerNameChangeRequest& request, TPlayerNameChangeResponse& response, ServerCall& call) {
  response.Success = !request.PlayerName.empty();
  if (response.Success) call.Player().Name = request.PlayerName;
  response.PlayerName = call.Player().Name;
}
static const Endpoint _changeName("/player/v1/changePlayerName", &ChangeName);

static const Endpoint _nameConfig("/name/getGameNameConfig", TGameNameConfig::Own, "names");

// Returns the name changes in this period.
static NameChanges& ChangesOf(ServerCall& call) {
  auto& changes = call.Player().Of<NameChanges>();
  const int64_t period = Authored<TGameNameConfig>("names").CounterResetPeriod;
  if (call.Time >= changes.FirstAt + period) changes = {};
  return changes;
}

static void GetNameStatus(TGetPlayerNameStatusResponse& response, ServerCall& call) {
  const NameChanges& changes = ChangesOf(call);
  response.CurrentChanges = changes.Count;
  response.FirstNameChangeTimestamp = changes.FirstAt;
}
static const Endpoint _nameStatus("/name/getPlayerNameStatus", &GetNameStatus);

static void BuyNameChange(const TBuyNameChangeRequest& request, TBuyNameChangeResponse& response, ServerCall& call) {
  NameChanges& changes = ChangesOf(call);
  TGetPlayerNameStatusResponse status;
  GetNameStatus(status, call);
  const PlayerNameConfig config(Authored<TGameNameConfig>("names"), status, call.Time);
  if (request.DesiredName.empty()) {
    response.ChangeNameResult = TEChangeNameResult::FORBIDDEN_NAME;
  } else if (request.DesiredName == call.Player().Name) {  // already bought on another device
    response.ChangeNameResult = TEChangeNameResult::SUCCESS;
  } else if (changes.Count >= config.AllowedNameChanges) {
    response.ChangeNameResult = TEChangeNameResult::EXCEEDED_NAME_CHANGES;
  } else {
    for (const auto& price : config.GetCurrentChangeCost()) {
      if (price.ItemAmount > 0) Take(call, price.ItemIdentifier, price.ItemAmount);
    }
    if (changes.Count++ == 0) changes.FirstAt = call.Time;
    call.Player().Name = request.DesiredName;
    response.ChangeNameResult = TEChangeNameResult::SUCCESS;
  }
  response.CurrentNameChanges = changes.Count;
}
static const Endpoint _buyNameChange("/name/buyChangePlayerName", &BuyNameChange);

// ---- Titles

static const Endpoint _titles("/title/listGameTitles", TListGameTitleResponse::Own, "titles");

static void GetTitles(TGetPlayerTitlesResponse& response, ServerCall& call) {
  response.ActiveTitle = call.Player().Title;
  response.PlayerTitles->Id = call.Player().Id;
  for (const TGameTitle& title : Authored<TListGameTitleResponse>("titles").GameTitleList) {
    response.PlayerTitles->AvailableTitles.push_back(title.Id);
  }
}
static const Endpoint _playerTitles("/title/getPlayerTitles", &GetTitles);

static void ChangeTitle(const TChangePlayerActiveTitleRequest& request, ServerCall& call) {
  const auto titles = Authored<TListGameTitleResponse>("titles");
  if (std::ranges::count(titles.GameTitleList, request.NewTitle, &TGameTitle::Id) == 0) {
    ServerCall::Refuse(TECustomErrorType::ERROR_GAME_TITLE_NOT_FOUND, request.NewTitle);
  }
  call.Player().Title = request.NewTitle;
}
static const Endpoint _changeTitle("/title/changePlayerTitle", &ChangeTitle);

static void DisableTitle(ServerCall& call) { call.Player().Title.clear(); }
static const Endpoint _disableTitle("/title/disablePlayerTitle", &DisableTitle);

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

struct AllianceSearch {
  bool IsLooking = false;
};

// Fills in the player's characters, the team of their last raid, and their completed quests.
static void FillHistory(ServerPlayer& player, TPlayerProfile& profile) {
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

static TPlayerProfile ProfileOf(ServerCall& call, ServerPlayer& player) {
  auto profile = Authored<TPlayerProfile>("profile");
  profile.League = ListedProfile(call.World, player.Id).League;
  profile.ArenaLeague = ListedProfile(call.World, player.Id).ArenaLeague;
  profile.Id = player.Id;
  profile.Name = player.Name;
  profile.Level = player.Level;
  profile.Title = player.Title;
  profile.LookingForAlliance = player.Of<AllianceSearch>().IsLooking;
  if (IsResident(player)) {  // a resident's power is derived from the level
    for (auto& one : profile.Characters) one.Level = one.Level + player.Level / 5;
    profile.League->CurrentTrophies = profile.League->HighestTrophies = player.Of<Resident>().Trophies;
  } else {
    profile.League->CurrentTrophies = AmountOf(call.World, player, "trophies");
    profile.League->HighestTrophies = HighestAmountOf(call.World, player, "trophies");
    profile.ArenaLeague->CurrentMasks = AmountOf(call.World, player, "masks");
    profile.ArenaLeague->HighestMasks = HighestAmountOf(call.World, player, "masks");
    FillHistory(player, profile);
  }
  PlaceInLeagues(call.World, profile);
  const auto& alliances = call.World.Of<Alliances>().ById;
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

static void GetMyProfile(TPlayerProfileResponse& response, ServerCall& call) {
  response.PlayerProfile = ProfileOf(call, call.Player());
}
static const Endpoint _myProfile("/player/profile/getMyProfile", &GetMyProfile);

// Responds with a player's profile. The id of a rival in the arena has the form "player:tournament".
static void GetProfile(const TPlayerProfileRequest& request, TPlayerProfileResponse& response, ServerCall& call) {
  const std::string id = request.PlayerIdentifier.substr(0, request.PlayerIdentifier.find(':'));
  if (const auto player = call.World.Players.find(id); player != call.World.Players.end()) {
    response.PlayerProfile = ProfileOf(call, player->second);
    return;
  }
  const auto& listed = call.World.Of<ListedPlayers>().ById;
  const auto one = listed.find(id);
  if (one == listed.end()) ServerCall::Refuse(TECustomErrorType::ERROR_PLAYER_PROFILE_NOT_AVAILABLE);
  response.PlayerProfile = one->second;
  PlaceInLeagues(call.World, *response.PlayerProfile);
}
static const Endpoint _profile("/player/profile/getPlayerProfile", &GetProfile);

static void LookForAlliance(const TToggleLookingForAllianceRequest& request,
                            TToggleLookingForAllianceResponse& response, ServerCall& call) {
  response.LookingForAlliance = call.Player().Of<AllianceSearch>().IsLooking = request.LookingForAlliance;
}
static const Endpoint _lookForAlliance("/player/profile/toggleLookingForAlliance", &LookForAlliance);

}  // namespace Quib::Samples
