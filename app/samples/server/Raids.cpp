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

static const TMatchmakingEntry* FindRival(ServerCall& call, const std::string& playerId) {
  const auto& rivals = call.World.Of<Rivals>().All;
  const auto rival = std::ranges::find_if(rivals, [&](const auto& one) { return one.TargetId == playerId; });
  return rival == rivals.end() ? nullptr : &*rival;
}
static std::vector<TBattleCharacter> DefendersOf(ServerCall& call, const TMatchmakingEntry& rival) {
  std::vector<TBattleCharacter> defenders;
  for (const TMatchmakingDefender& defender : rival.DefenderList) AddFighter(call, defender, defenders);
  return defenders;
}
static const TCompetitivePlayConfig& Rules(ServerCall& call) {
  return call.World.Of<Catalogue>().Models.CompetitivePlayConfigListResponse->CompetitivePlayConfigList.at(0);
}

// ---- Search. Offers two rivals who were neither beaten nor skipped, and starts again when none are left

static void Introduce(const TMatchmakingEntry& rival, World& world) {
  TPlayerProfile& profile = ListedProfile(world, rival.TargetId);
  profile.Name = rival.Name;
  profile.Title = rival.ActiveTitle;
  profile.Level = rival.Level;
  profile.League->CurrentTrophies = profile.League->HighestTrophies = rival.Trophies;
  PlaceInLeagues(world, profile);
  FillDefenders(profile, rival.DefenderList);
}

static void Search(TMatchmakingSearchResult& response, ServerCall& call) {
  Raids& raids = call.Player().Of<Raids>();
  const auto& rivals = call.World.Of<Rivals>().All;
  if (raids.Gone.size() == rivals.size()) raids.Gone.clear();
  raids.Offered.clear();
  std::vector<TMatchmakingEntry> found;
  for (const TMatchmakingEntry& rival : rivals) {
    if (found.size() == 2 || raids.Gone.contains(rival.TargetId)) continue;
    Introduce(rival, call.World);
    raids.Offered.push_back(rival.TargetId);
    found.push_back(rival);
    found.back().BattleDefenders = DefendersOf(call, rival);
  }
  response.MatchmakingEntryList = std::move(found);
  response.ResultExpirationTimeout = call.Time + 5 * _minute;
  response.CurrentSearchRefreshes = raids.Refreshes;
}
static const Endpoint _search("/matchmaking/v1/search", &Search);

static void Refresh(TMatchmakingSearchResult& response, ServerCall& call) {
  Raids& raids = call.Player().Of<Raids>();
  if (raids.Refreshes >= Rules(call).MaximumRefreshesBeforeBattle)
    ServerCall::Refuse(ERROR_MATCHMAKING_EXCEEDED_REFRESHES);
  ++raids.Refreshes;
  raids.Gone.insert(raids.Offered.begin(), raids.Offered.end());
  Search(response, call);
}
static const Endpoint _refresh("/matchmaking/v1/refresh", &Refresh);

// ---- The battle

static OpenBattle BattleAgainst(ServerCall& call, const TMatchmakingEntry& rival,
                                const std::vector<std::string>& team) {
  OpenBattle battle;
  battle.Mode = Battle::EVadovGameMode::Brawl;
  battle.RegionId = rival.TargetRegion;
  std::vector<TBattleCharacter> attackers;
  for (const std::string& id : team) AddFighter(call, id, attackers);
  if (attackers.empty()) ServerCall::Refuse(ERROR_RAID_MISSING_PARAMETER);
  battle.Parameters.Attackers = std::move(attackers);
  battle.Parameters.Defenders = DefendersOf(call, rival);
  for (const TCrate& crate : call.World.Of<Catalogue>().Models.CrateListResponse->CrateList) {
    if (crate.Id != rival.CrateIdentifier) continue;
    std::vector<TInjectedSkill> skills;
    for (const auto& entry : crate.Totem->SkillEntryList) skills.emplace_back().InjectedSkill = entry.SkillReference;
    battle.Parameters.AttackerInjectedSkills = std::move(skills);
  }
  return battle;
}

static void Pay(ServerCall& call) {
  const TCompetitivePlayConfig& rules = Rules(call);
  if (AmountOf(call, rules.BattleCostItemId) < rules.BattleCostQuantity)
    ServerCall::Refuse(ERROR_RAID_NO_BATTLE_ENERGY);
  Take(call, rules.BattleCostItemId, rules.BattleCostQuantity);
  call.Player().Of<Raids>().Refreshes = 0;
}

static void Reward(ServerCall& call, TBattleResume& response, int32_t gold, int32_t trophies) {
  TEndRaidResponse& raid = *response.BattleData->EndRaidResponse;
  raid.TrophiesOutcome = std::max(trophies, -AmountOf(call, "trophies"));
  if (raid.TrophiesOutcome != 0) Give(call, "trophies", raid.TrophiesOutcome);
  raid.NextRewardReset = call.NextMidnight();
  if (gold < 1) return;
  TItemDrop& drop = raid.ItemDrops.emplace_back();
  drop.ItemId = "gold";
  drop.Amount = gold;
  Give(call, drop.ItemId, drop.Amount);
}

static void StartRaid(const TStartRaidRequest& request, TBattleParameters& response, ServerCall& call) {
  const auto& rivals = call.World.Of<Rivals>().All;
  const auto rival =
      std::ranges::find_if(rivals, [&](const auto& one) { return one.MatchmakingId == request.MatchmakingTargetId; });
  const Raids& raids = call.Player().Of<Raids>();
  const bool isOffered = rival != rivals.end() && std::ranges::count(raids.Offered, rival->TargetId) > 0;
  if (!isOffered || raids.Gone.contains(rival->TargetId)) ServerCall::Refuse(ERROR_RAID_INVALID_TARGETS);
  OpenBattle battle = BattleAgainst(call, *rival, request.Attackers);
  battle.Finish = [rival = *rival](const TBattleResult& result, TBattleResume& response, ServerCall& call) {
    if (result.Stars < 1) return Reward(call, response, 0, -5);
    call.Player().Of<Raids>().Gone.insert(rival.TargetId);
    Reward(call, response, 50 * result.Stars, rival.MaxTrophiesAwarded);
    AddCratePoints(call, 20 * result.Stars);
    if (result.Stars == 3) GiveCrate(call, rival.CrateIdentifier);
  };
  response = Begin(call, std::move(battle), [&call] { Pay(call); });
  call.Player().Of<UsedTeams>().ByMode.Brawl->Attack->CharacterIds = request.Attackers;
  call.Player().Of<UsedTeams>().UpdatedAt = call.Time;
}
static const Endpoint _startRaid("/playerraid/v2/startRaid", &StartRaid);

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

static TSharedCrate* FindStolenCrate(ServerCall& call, const std::string& id) {
  for (TSharedCrate& crate : CratesOf(call)) {
    if (crate.Id == id && crate.CrateContestState == TECrateContestState::REVENGE_AVAILABLE) return &crate;
  }
  return nullptr;
}
static const TSharedCrate& StolenCrate(ServerCall& call, const std::string& id) {
  const TSharedCrate* crate = FindStolenCrate(call, id);
  if (!crate) ServerCall::Refuse(ERROR_RAID_CRATE_ALREADY_OPENED, id);
  return *crate;
}
static void ReportChange(ServerCall& call, const TSharedCrate& crate) {
  call.Changes.ModifiedSharedModels->SharedCrateListResponse->SharedCrateList.push_back(crate);
}

static TStolenCrateHistory TheftBy(ServerCall& call, const TMatchmakingEntry& thief) {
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
  theft.DefenderCharacters = DefendersOf(call, thief);
  return theft;
}

static void GetThefts(TGetStolenCrateHistoryResponse& response, ServerCall& call) {
  for (const TSharedCrate& crate : CratesOf(call)) {
    const auto* thief = FindRival(call, crate.OwnerId);
    if (thief) response.StolenCrates[crate.ContestantInformation->PlayerBankId] = TheftBy(call, *thief);
  }
}
static const Endpoint _thefts("/playerraid/getStolenCrateHistory", &GetThefts);

static void GetThief(const TGetBankStolenCrateHistoryRequest& request, TGetBankStolenCrateHistoryResponse& response,
                     ServerCall& call) {
  for (const TSharedCrate& crate : CratesOf(call)) {
    const auto* thief = FindRival(call, crate.OwnerId);
    if (thief && crate.ContestantInformation->PlayerBankId == request.BankId)
      response.ThiefInfo = TheftBy(call, *thief);
  }
}
static const Endpoint _thief("/playerraid/getBankStolenCrateEntry", &GetThief);

static void GetOpponent(const TRevengeInfoRequest& request, TRevengeInfoResponse& response, ServerCall& call) {
  const TMatchmakingEntry& thief = *FindRival(call, StolenCrate(call, request.SharedCrateId).OwnerId);
  response.PlayerId = thief.TargetId;
  response.Name = thief.Name;
  response.Level = thief.Level;
  response.Region = thief.TargetRegion;
  response.BattleDefenders = DefendersOf(call, thief);
}
static const Endpoint _opponent("/playerraid/revengeInfo", &GetOpponent);

// Ends a revenge. After a victory the crate returns to its bank; after a defeat it is lost.
static void EndRevenge(ServerCall& call, const std::string& crateId, int32_t stars) {
  TSharedCrate* crate = FindStolenCrate(call, crateId);
  if (!crate || stars < 1) {  // null: the battle took too long, and the thief has opened the crate
    call.Changes.RemovedModelIds = {crateId};
    std::erase_if(CratesOf(call), [&](const TSharedCrate& one) { return one.Id == crateId; });
    return;
  }
  std::swap(crate->OwnerId, crate->ContestantId);
  std::swap(crate->OwnerInformation, crate->ContestantInformation);
  crate->CrateContestState = TECrateContestState::SAFE;  // it can't be stolen again
  ReportChange(call, *crate);
}

static void StartRevenge(const TStartRevengeRequest& request, TBattleParameters& response, ServerCall& call) {
  const TMatchmakingEntry& thief = *FindRival(call, StolenCrate(call, request.SharedCrateId).OwnerId);
  OpenBattle battle = BattleAgainst(call, thief, request.Attackers);
  battle.Finish = [id = std::string(request.SharedCrateId)](const TBattleResult& result, TBattleResume& response,
                                                            ServerCall& call) {
    Reward(call, response, 20 * result.Stars, 0);
    EndRevenge(call, id, result.Stars);
  };
  response = Begin(call, std::move(battle));  // a revenge is free
}
static const Endpoint _startRevenge("/playerraid/v2/startRevenge", &StartRevenge);

// ---- The log

static void GetLog(TPlayerDefenseLogList& response, ServerCall& call) { response = call.Player().Of<Raids>().Log; }
static const Endpoint _log("/battlelog/listDefenseLogs", &GetLog);

static void Claim(const TClaimBattleLogRewardRequest& request, ServerCall& call) {
  auto& log = call.Player().Of<Raids>().Log.CompetitivePlayDefenseLogEntryList;
  const auto entry =
      std::ranges::find_if(log, [&](const auto& one) { return one.Id == request.PlayerDefenseLogEntryId; });
  if (entry == log.end()) ServerCall::Refuse(ERROR_BATTLELOG_ENTRY_NOT_FOUND);
  for (const TItemDrop& drop : entry->DefenderReward) Give(call, drop.ItemId, drop.Amount);
  log.erase(entry);
}
static const Endpoint _claim("/battlelog/claim", &Claim);

static void StoreLog(const TClientBattleLog& request, ServerCall& call) {
  call.Player().Of<UploadedLogs>().push_back(request.FileData);
}
static const Endpoint _upload("/battle/uploadClientLog", &StoreLog);

}  // namespace Quib::Samples
