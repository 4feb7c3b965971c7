/*
 * Works out, for each kind of lock, whether an event may have changed it, and writes the text for
 * that lock. Events come as an Any, and a requirement that reads one returns false for a type it
 * doesn't know. The weekday lock reads the server's time instead, so its answer doesn't depend on
 * the event.
 */
#include "source/Features/Campaign/CampaignRequirements.h"

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardLeagueInfo.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::string BaseRequirement::Key() const { return "locked_" + Engine::ToLower(Engine::EnumName(_lockType)); }

// ---- Levels

bool LevelBasedRequirement::HasReached(const Engine::Any& experience, int32_t level) {
  const auto* item = experience.As<PlayerItemExperience>();
  // Equality ties the change to one level: for level 5, an event with level 6 gives false.
  // AboveLevelRequirement passes Level + 1, so a limit of 5 reacts at 6.
  return item && item->Level == level;
}

std::string BelowLevelRequirement::GetLockDescription() const { return Localized(Key(), Level); }

// ---- Characters

CharacterRequirement::CharacterRequirement(const Client::TCharacterRequirement& record, std::string parentName)
    : BaseRequirement(ELockReason::MissingCharacter),
      AmountRequired(record.AmountRequired),
      RequiredCharacters(record.RequiredCharacters),
      _parentName(std::move(parentName)) {}

bool CharacterRequirement::HasChanged(const UnlockStatus&, const Engine::Any& data) const {
  const auto* newCharacter = data.As<PlayerItemCharacter>();
  if (!newCharacter) return false;
  const auto inventory = The<InventoryFacade>();
  // The new character counts even if the inventory doesn't hold it yet. With 2 required of A, B
  // and C, A in the inventory and B just won, owned is 2 and the lock changes.
  const auto owned = std::ranges::count_if(RequiredCharacters, [&](const std::string& id) {
    return id == newCharacter->ItemId || inventory->GetItem(id) != nullptr;
  });
  return owned >= AmountRequired;
}

std::string CharacterRequirement::GetLockDescription() const { return Key() + "_" + Engine::ToLower(_parentName); }

// ---- Days

static constexpr int64_t _day = 86400000;  // milliseconds

WeekDayRequirement::WeekDayRequirement(const std::vector<Client::TEWeekDays>& days)
    : BaseRequirement(ELockReason::LockedByDay) {
  for (Client::TEWeekDays day : days) {  // the server's week begins on Monday
    const int32_t weekday = int32_t(day);
    // Moves the start of the week from Monday to Sunday: Monday 0 becomes 1, and Sunday 6 becomes
    // 7 % 7 = 0. Values outside 0 to 6 are skipped, as they would mark a wrong day.
    if (weekday >= 0 && weekday < 7) _days[size_t(weekday + 1) % 7] = true;
  }
}

// Day 0 gives 4, counted from Sunday; day 3 gives 7 % 7 = 0, a Sunday.
static size_t WeekdayOf(int64_t time) { return size_t(time / _day + 4) % 7; }  // time 0 was a Thursday

bool WeekDayRequirement::HasChanged(const UnlockStatus&, const Engine::Any&) const {
  const size_t today = WeekdayOf(The<GlobalTimeFacade>()->ServerTime());
  // Adding 6 instead of subtracting 1 finds yesterday without going below zero on a Sunday. The
  // result stays true for the whole day on which the lock differs from the day before.
  return _days[today] != _days[(today + 6) % 7];
}

int32_t WeekDayRequirement::RemainingTimeToChange() const {
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  const size_t today = WeekdayOf(now);
  int64_t remaining = _day - now % _day;
  // Starts with the time to midnight and adds a day for each following day in the same state. If
  // it is open on Saturday and Sunday, then on Saturday at 18:00 it's 6 + 24 hours, or 108000
  // seconds. Stopping at today ends the loop when all seven days are alike.
  for (size_t day = (today + 1) % 7; day != today && _days[day] == _days[today]; day = (day + 1) % 7) remaining += _day;
  return int32_t(remaining / 1000);
}

// ---- Leagues

bool LeagueRequirement::HasChanged(const UnlockStatus& currentStatus, const Engine::Any& data) const {
  const auto* league = data.As<LeaderboardLeagueInfo>();
  if (!league) return false;
  const auto leagues = The<LeaderboardFacade>();
  const std::string leaderboard = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  const int32_t required = leagues->GetIndexByLeague(leaderboard, _leagueId);
  const int32_t own = leagues->GetIndexByLeague(leaderboard, league->LeagueId);
  // Leagues are compared by their index, not their id. A closed entity changes once the player's
  // index reaches the required one; an open one uses the test below.
  if (!currentStatus.Enabled) return own >= required;
  return own < required || league->NextLeagueId == _leagueId;
}

std::string LeagueRequirement::GetLockDescription() const {
  const auto leagues = The<LeaderboardFacade>();
  const int32_t trophies = The<InventoryFacade>()->Currency.Trophy;
  const auto league = leagues->GetLeague(leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards), _leagueId);
  // If the league isn't found, the player's own trophies stand in for the threshold, so the text
  // shows the same number twice.
  return Localized(Key(), trophies, league ? league->MinRankTrophies : trophies);
}

}  // namespace Quib
