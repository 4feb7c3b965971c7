// Raids: the player's on others' crates, others' on the player's, and the log of these battles.

#include "app/samples/server/Raids.h"

#include <algorithm>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Battles.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Profiles.h"
#include "app/samples/server/Teams.h"
#include "protocol/competitive_play.h"
#include "protocol/envelope.h"
#include "protocol/player_models.h"
#include "protocol/raid_operations.h"
#include "protocol/stolen_crates.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

static constexpr int64_t _minute = 60'000;

struct Rivals {
  std::vector<TMatchmakingEntry> All = Authored<TMatchmakingSearchResult>("raids").MatchmakingEntryList;
};
struct Raids {                       // per player
  std::set<std::string> Gone;        // beaten, or skipped for others
  std::vector<std::string> Offered;  // the result of the last search
  int32_t Refreshes = 0;             // since the player's last battle
  TPlayerDefenseLogList Log;
};

static const TMatchmakingEntry* FindRival(Visit& visit, const std::string& playerId) {
  const auto& rivals = visit.World.Of<Rivals>().All;
  const auto rival = std::ranges::find_if(rivals, [&](const auto& one) { return one.TargetId == playerId; });
  return rival == rivals.end() ? nullptr : &*rival;
}
static std::vector<TBattleCharacter> DefendersOf(Visit& visit, const TMatchmakingEntry& rival) {
  std::vector<TBattleCharacter> defenders;
  for (const TMatchmakingDefender& defender : rival.DefenderList) AddFighter(visit, defender, defenders);
  return defenders;
}
static const TCompetitivePlayConfig& Rules(Visit& visit) {
  return visit.World.Of<Catalogue>().Models.CompetitivePlayConfigListResponse->CompetitivePlayConfigList.at(0);
}

// ---- Search. Always offers two rivals who were neither beaten nor skipped; when none are left, all are available
// again

static void Introduce(const TMatchmakingEntry& rival, World& world) {
  TPlayerProfile& profile = ListedProfile(world, rival.TargetId);
  profile.Name = rival.Name;
  profile.Title = rival.ActiveTitle;
  profile.Level = rival.Level;
  profile.League->CurrentTrophies = profile.League->HighestTrophies = rival.Trophies;
  PlaceInLeagues(world, profile);
  TellDefenders(profile, rival.DefenderList);
}

static void Search(TMatchmakingSearchResult& told, Visit& visit) {
  Raids& raids = visit.Player().Of<Raids>();
  const auto& rivals = visit.World.Of<Rivals>().All;
  if (raids.Gone.size() == rivals.size()) raids.Gone.clear();
  raids.Offered.clear();
  std::vector<TMatchmakingEntry> found;
  for (const TMatchmakingEntry& rival : rivals) {
    if (found.size() == 2 || raids.Gone.contains(rival.TargetId)) continue;
    Introduce(rival, visit.World);
    raids.Offered.push_back(rival.TargetId);
    found.push_back(rival);
    found.back().BattleDefenders = DefendersOf(visit, rival);
  }
  told.MatchmakingEntryList = std::move(found);
  told.ResultExpirationTimeout = visit.Time + 5 * _minute;
  told.CurrentSearchRefreshes = raids.Refreshes;
}
static const Answer _search("/matchmaking/v1/search", &Search);

static void Refresh(TMatchmakingSearchResult& told, Visit& visit) {
  Raids& raids = visit.Player().Of<Raids>();
  if (raids.Refreshes >= Rules(visit).MaximumRefreshesBeforeBattle) Visit::Refuse(ERROR_MATCHMAKING_EXCEEDED_REFRESHES);
  ++raids.Refreshes;
  raids.Gone.insert(raids.Offered.begin(), raids.Offered.end());
  Search(told, visit);
}
static const Answer _refresh("/matchmaking/v1/refresh", &Refresh);

// ---- The battle

static OpenBattle BattleAgainst(Visit& visit, const TMatchmakingEntry& rival, const std::vector<std::string>& team) {
  OpenBattle battle;
  battle.Mode = Battle::EVadovGameMode::Brawl;
  battle.RegionId = rival.TargetRegion;
  std::vector<TBattleCharacter> attackers;
  for (const std::string& id : team) AddFighter(visit, id, attackers);
  if (attackers.empty()) Visit::Refuse(ERROR_RAID_MISSING_PARAMETER);
  battle.Parameters.Attackers = std::move(attackers);
  battle.Parameters.Defenders = DefendersOf(visit, rival);
  for (const TCrate& crate : visit.World.Of<Catalogue>().Models.CrateListResponse->CrateList) {
    if (crate.Id != rival.CrateIdentifier) continue;
    std::vector<TInjectedSkill> skills;
    for (const auto& entry : crate.Totem->SkillEntryList) skills.emplace_back().InjectedSkill = entry.SkillReference;
    battle.Parameters.AttackerInjectedSkills = std::move(skills);
  }
  return battle;
}

static void Pay(Visit& visit) {
  const TCompetitivePlayConfig& rules = Rules(visit);
  if (AmountOf(visit, rules.BattleCostItemId) < rules.BattleCostQuantity) Visit::Refuse(ERROR_RAID_NO_BATTLE_ENERGY);
  Take(visit, rules.BattleCostItemId, rules.BattleCostQuantity);
  visit.Player().Of<Raids>().Refreshes = 0;
}

static void Reward(Visit& visit, TBattleResume& told, int32_t gold, int32_t trophies) {
  TEndRaidResponse& raid = *told.BattleData->EndRaidResponse;
  raid.TrophiesOutcome = std::max(trophies, -AmountOf(visit, "trophies"));
  if (raid.TrophiesOutcome != 0) Give(visit, "trophies", raid.TrophiesOutcome);
  raid.NextRewardReset = visit.NextMidnight();
  if (gold < 1) return;
  TItemDrop& drop = raid.ItemDrops.emplace_back();
  drop.ItemId = "gold";
  drop.Amount = gold;
  Give(visit, drop.ItemId, drop.Amount);
}

static void StartRaid(const TStartRaidRequest& asked, TBattleParameters& told, Visit& visit) {
  const auto& rivals = visit.World.Of<Rivals>().All;
  const auto rival =
      std::ranges::find_if(rivals, [&](const auto& one) { return one.MatchmakingId == asked.MatchmakingTargetId; });
  const Raids& raids = visit.Player().Of<Raids>();
  const bool isOffered = rival != rivals.end() && std::ranges::count(raids.Offered, rival->TargetId) > 0;
  if (!isOffered || raids.Gone.contains(rival->TargetId)) Visit::Refuse(ERROR_RAID_INVALID_TARGETS);
  OpenBattle battle = BattleAgainst(visit, *rival, asked.Attackers);
  battle.Finish = [rival = *rival](const TBattleResult& result, TBattleResume& told, Visit& visit) {
    if (result.Stars < 1) return Reward(visit, told, 0, -5);
    visit.Player().Of<Raids>().Gone.insert(rival.TargetId);
    Reward(visit, told, 50 * result.Stars, rival.MaxTrophiesAwarded);
    AddCratePoints(visit, 20 * result.Stars);
    if (result.Stars == 3) GiveCrate(visit, rival.CrateIdentifier);
  };
  told = Begin(visit, std::move(battle), [&visit] { Pay(visit); });
  visit.Player().Of<UsedTeams>().ByMode.Brawl->Attack->CharacterIds = asked.Attackers;
  visit.Player().Of<UsedTeams>().UpdatedAt = visit.Time;
}
static const Answer _startRaid("/playerraid/v2/startRaid", &StartRaid);

// ---- Attacks on the player's crates

void StealCrate(ServerPlayer& player, int64_t time) {
  const TMatchmakingEntry thief = Rivals().All.at(0);
  const TPlayerBank& bank = player.Of<Inventory>().Items.PlayerBankListResponse->PlayerBankList.at(0);
  TSharedCrate& crate = player.Of<PlayerCrates>().All.emplace_back();
  crate.Id = "stolen_crate_" + std::to_string(time);
  crate.ItemId = "crate_wood";
  crate.OwnerId = thief.TargetId;
  crate.ContestantId = player.Id;
  crate.OwnerInformation->PlayerBankId = "bank_of_" + thief.TargetId;
  crate.ContestantInformation->PlayerBankId = bank.Id;
  crate.ContestantInformation->Defenders = {"wall"};
  crate.CrateState = TECrateState::ASSIGNED;
  crate.CrateContestState = TECrateContestState::REVENGE_AVAILABLE;
  crate.ReadyAtMillis = time + 60 * _minute;

  auto& entry = player.Of<Raids>().Log.CompetitivePlayDefenseLogEntryList.emplace_back();
  entry.Id = "defence_" + std::to_string(time);
  entry.NumberOfStars = 3;
  entry.AttackedId = thief.TargetId;
  entry.AttackerName = thief.Name;
  entry.AttackerLevel = thief.Level;
  entry.AttackerTrophiesCount = thief.Trophies;
  entry.DefenderTrophiesOutcome = -5;
  entry.BankId = bank.Id;
  for (const TMatchmakingDefender& fighter : thief.DefenderList) {
    TPlayerCharacterSnapshot& snapshot = entry.AttackerCharacters.emplace_back();
    snapshot.CharacterItemId = fighter.CharacterId;
    snapshot.Level = fighter.Level;
    snapshot.Quality = fighter.Quality;
    snapshot.Evolution = fighter.Evolution;
  }
  TPlayerCharacterSnapshot& guard = entry.DefenderCharacters.emplace_back();
  guard.CharacterItemId = "wall";
  guard.Level = guard.Quality = guard.Evolution = 1;
  TItemDrop& consolation = entry.DefenderReward.emplace_back();
  consolation.ItemId = "gold";
  consolation.Amount = 20;
}

static TSharedCrate* FindStolenCrate(Visit& visit, const std::string& id) {
  for (TSharedCrate& crate : CratesOf(visit)) {
    if (crate.Id == id && crate.CrateContestState == TECrateContestState::REVENGE_AVAILABLE) return &crate;
  }
  return nullptr;
}
static const TSharedCrate& StolenCrate(Visit& visit, const std::string& id) {
  const TSharedCrate* crate = FindStolenCrate(visit, id);
  if (!crate) Visit::Refuse(ERROR_RAID_CRATE_ALREADY_OPENED, id);
  return *crate;
}
static void Tell(Visit& visit, const TSharedCrate& crate) {
  visit.Changes.ModifiedSharedModels->SharedCrateListResponse->SharedCrateList.push_back(crate);
}

static TStolenCrateHistory TheftBy(Visit& visit, const TMatchmakingEntry& thief) {
  TStolenCrateHistory theft;
  theft.ThiefId = thief.TargetId;
  theft.Name = thief.Name;
  theft.Level = thief.Level;
  theft.Trophies = thief.Trophies;
  theft.ThiefTitle = thief.ActiveTitle;
  theft.BankRegion = thief.TargetRegion;
  theft.DefenderName = thief.Name;
  theft.DefenderLevel = thief.Level;
  theft.DefenderTrophies = thief.Trophies;
  theft.DefenderTitle = thief.ActiveTitle;
  theft.DefenderCharacters = DefendersOf(visit, thief);
  return theft;
}

static void TellThefts(TGetStolenCrateHistoryResponse& told, Visit& visit) {
  for (const TSharedCrate& crate : CratesOf(visit)) {
    const auto* thief = FindRival(visit, crate.OwnerId);
    if (thief) told.StolenCrates[crate.ContestantInformation->PlayerBankId] = TheftBy(visit, *thief);
  }
}
static const Answer _thefts("/playerraid/getStolenCrateHistory", &TellThefts);

static void TellThief(const TGetBankStolenCrateHistoryRequest& asked, TGetBankStolenCrateHistoryResponse& told,
                      Visit& visit) {
  for (const TSharedCrate& crate : CratesOf(visit)) {
    const auto* thief = FindRival(visit, crate.OwnerId);
    if (thief && crate.ContestantInformation->PlayerBankId == asked.BankId) told.ThiefInfo = TheftBy(visit, *thief);
  }
}
static const Answer _thief("/playerraid/getBankStolenCrateEntry", &TellThief);

static void TellOpponent(const TRevengeInfoRequest& asked, TRevengeInfoResponse& told, Visit& visit) {
  const TMatchmakingEntry& thief = *FindRival(visit, StolenCrate(visit, asked.SharedCrateId).OwnerId);
  told.PlayerId = thief.TargetId;
  told.Name = thief.Name;
  told.Level = thief.Level;
  told.Region = thief.TargetRegion;
  told.BattleDefenders = DefendersOf(visit, thief);
}
static const Answer _opponent("/playerraid/revengeInfo", &TellOpponent);

// Ends a revenge. After a victory the crate returns to its bank; after a defeat it is lost.
static void EndRevenge(Visit& visit, const std::string& crateId, int32_t stars) {
  TSharedCrate* crate = FindStolenCrate(visit, crateId);
  if (!crate || stars < 1) {  // null: the battle took too long, and the thief has opened the crate
    visit.Changes.RemovedModelIds = {crateId};
    std::erase_if(CratesOf(visit), [&](const TSharedCrate& one) { return one.Id == crateId; });
    return;
  }
  std::swap(crate->OwnerId, crate->ContestantId);
  std::swap(crate->OwnerInformation, crate->ContestantInformation);
  crate->CrateContestState = TECrateContestState::SAFE;  // it can't be stolen again
  Tell(visit, *crate);
}

static void StartRevenge(const TStartRevengeRequest& asked, TBattleParameters& told, Visit& visit) {
  const TMatchmakingEntry& thief = *FindRival(visit, StolenCrate(visit, asked.SharedCrateId).OwnerId);
  OpenBattle battle = BattleAgainst(visit, thief, asked.Attackers);
  battle.Finish = [id = std::string(asked.SharedCrateId)](const TBattleResult& result, TBattleResume& told,
                                                          Visit& visit) {
    Reward(visit, told, 20 * result.Stars, 0);
    EndRevenge(visit, id, result.Stars);
  };
  told = Begin(visit, std::move(battle));  // a revenge is free
}
static const Answer _startRevenge("/playerraid/v2/startRevenge", &StartRevenge);

// ---- The log

static void TellLog(TPlayerDefenseLogList& told, Visit& visit) { told = visit.Player().Of<Raids>().Log; }
static const Answer _log("/battlelog/listDefenseLogs", &TellLog);

static void Claim(const TClaimBattleLogRewardRequest& asked, Visit& visit) {
  auto& log = visit.Player().Of<Raids>().Log.CompetitivePlayDefenseLogEntryList;
  const auto entry =
      std::ranges::find_if(log, [&](const auto& one) { return one.Id == asked.PlayerDefenseLogEntryId; });
  if (entry == log.end()) Visit::Refuse(ERROR_BATTLELOG_ENTRY_NOT_FOUND);
  for (const TItemDrop& drop : entry->DefenderReward) Give(visit, drop.ItemId, drop.Amount);
  log.erase(entry);
}
static const Answer _claim("/battlelog/claim", &Claim);

static void TakeLog(const TClientBattleLog& asked, Visit& visit) {
  visit.Player().Of<UploadedLogs>().push_back(asked.FileData);
}
static const Answer _upload("/battle/uploadClientLog", &TakeLog);

}  // namespace Quib::Samples
