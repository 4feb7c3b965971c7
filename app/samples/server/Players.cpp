// What the server knows of a player himself: his name, titles and profile.

#include "app/samples/server/Answer.h"
#include "app/samples/server/Teams.h"
#include "protocol/account.h"
#include "protocol/account_progress.h"
#include "protocol/player_accounts.h"
#include "protocol/player_profiles.h"
#include "protocol/profile_settings.h"
#include "protocol/reverse_lookup.h"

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

// ---- Names: the first change of a period is free, each further one costs what the configuration says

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

static void GetNameStatus(TGetPlayerNameStatusResponse& told, Visit& visit) {
  const auto& changes = visit.Player().Of<NameChanges>();
  told.CurrentChanges = changes.Count;
  told.FirstNameChangeTimestamp = changes.FirstAt;
}
static const Answer _nameStatus("/name/getPlayerNameStatus", &GetNameStatus);

static void BuyNameChange(const TBuyNameChangeRequest& asked, TBuyNameChangeResponse& told, Visit& visit) {
  auto& changes = visit.Player().Of<NameChanges>();
  if (asked.DesiredName.empty()) {
    told.ChangeNameResult = TEChangeNameResult::FORBIDDEN_NAME;
  } else if (changes.Count >= Authored<TGameNameConfig>("names").AllowedNameChanges) {
    told.ChangeNameResult = TEChangeNameResult::EXCEEDED_NAME_CHANGES;
  } else {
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
  visit.Player().Title = asked.NewTitle;
}
static const Answer _changeTitle("/title/changePlayerTitle", &ChangeTitle);

static void DisableTitle(Visit& visit) { visit.Player().Title.clear(); }
static const Answer _disableTitle("/title/disablePlayerTitle", &DisableTitle);

// ---- Profiles

struct AllianceWish {
  bool IsLooking = false;
};

static TPlayerProfile ProfileOf(ServerPlayer& player) {
  auto profile = Authored<TPlayerProfile>("profile");
  profile.Id = player.Id;
  profile.Name = player.Name;
  profile.Level = player.Level;
  profile.Title = player.Title;
  profile.LookingForAlliance = player.Of<AllianceWish>().IsLooking;
  return profile;
}

static void GetMyProfile(TPlayerProfileResponse& told, Visit& visit) { told.PlayerProfile = ProfileOf(visit.Player()); }
static const Answer _myProfile("/player/profile/getMyProfile", &GetMyProfile);

static void GetProfile(const TPlayerProfileRequest& asked, TPlayerProfileResponse& told, Visit& visit) {
  auto player = visit.World.Players.find(asked.PlayerIdentifier);
  if (player == visit.World.Players.end()) Visit::Refuse(TECustomErrorType::ERROR_PLAYER_PROFILE_NOT_AVAILABLE);
  told.PlayerProfile = ProfileOf(player->second);
}
static const Answer _profile("/player/profile/getPlayerProfile", &GetProfile);

static void LookForAlliance(const TToggleLookingForAllianceRequest& asked, TToggleLookingForAllianceResponse& told,
                            Visit& visit) {
  told.LookingForAlliance = visit.Player().Of<AllianceWish>().IsLooking = asked.LookingForAlliance;
}
static const Answer _lookForAlliance("/player/profile/toggleLookingForAlliance", &LookForAlliance);

}  // namespace Quib::Samples
