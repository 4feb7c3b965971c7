// Battles of all modes: their setup, and the check of the results that players report.

#include "app/samples/server/Battles.h"

#include <random>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Leaderboards.h"
#include "app/samples/server/Quests.h"
#include "app/samples/server/StatBoosts.h"
#include "client/ThriftConvert.h"
#include "engine/core/Log.h"
#include "engine/files/Crypto.h"
#include "protocol/campaign_stages.h"
#include "protocol/envelope.h"
#include "protocol/matchmaking.h"
#include "protocol/zaph_stages.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Battle/Program/BattleDataFolder.h"
#include "source/Features/BattleModes/BattleAchievementThriftParser.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Features/BattleModes/RetryBattleData.h"
#include "source/Features/BattleModes/ScoringRulesThriftParser.h"

namespace Quib::Samples {

using namespace Client;
using Battle::BattleUtils;

// ---- The teams

// Refuses a character who is already in the team, and more characters than the game allows.
static void CheckPlace(ServerCall& call, const std::string& characterId, const std::vector<TBattleCharacter>& team) {
  const auto& rules = call.World.Of<Catalogue>().Models.CompetitivePlayConfigListResponse->CompetitivePlayConfigList;
  const bool isThere = std::ranges::count(team, characterId, &TBattleCharacter::Identifier) > 0;
  if (isThere || int32_t(team.size()) >= rules.at(0).MaxNumberOfDefenders) {
    ServerCall::Refuse(TECustomErrorType::ERROR_BATTLE_INVALID_PLAYER_STATE, characterId);
  }
}

static void Add(ServerCall& call, const std::string& characterId, std::vector<TBattleCharacter>& team,
                const std::function<void(TBattleCharacter&)>& describe) {
  TBattleCharacter fighter;
  fighter.Identifier = characterId;
  fighter.Priority = int32_t(team.size());
  fighter.IsAlive = true;
  for (const TCharacter& character : call.World.Of<Catalogue>().Models.CharacterListResponse->CharacterList) {
    const std::vector<std::string>& regions = character.RelatedRegionList;
    if (character.Id == characterId && !regions.empty()) fighter.RegionIdentifier = regions.front();
  }
  describe(fighter);
  team.push_back(std::move(fighter));
}

void AddFighter(ServerCall& call, const std::string& characterId, std::vector<TBattleCharacter>& team,
                const PredefinedStats& limits) {
  const auto& owned = call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
  const auto found =
      std::ranges::find_if(owned, [&](const TPlayerCharacter& character) { return character.ItemId == characterId; });
  if (found == owned.end()) ServerCall::Refuse(TECustomErrorType::ERROR_BATTLE_MISSING_PARAMETERS, characterId);
  CheckPlace(call, characterId, team);
  Add(call, characterId, team, [&](TBattleCharacter& fighter) {
    fighter.Level = limits.Level.Clamp(found->Level);
    fighter.Quality = limits.Quality.Clamp(found->Quality);
    fighter.Evolution = limits.Evolution.Clamp(found->Evolution);
    fighter.Promotion = limits.Promotion.Clamp(found->PromotionLevel);
    Battle::StatBoosts boosts = BattleUtils::ParseBoostDictionary(StatBoostsOf(call.Player(), characterId));
    for (const auto& [stat, range] : limits.StatBoostMap) {
      boosts[stat] = Battle::CustomFloat::Clamp(boosts[stat], range.first, range.second);
    }
    const auto numbers = BattleUtils::ParseBoostDictionary(boosts);
    fighter.BoostMap = std::map<int32_t, int32_t>(numbers.begin(), numbers.end());
    AddGadgets(call.Player(), fighter);
  });
}

template <class Record>
void AddFighter(ServerCall& call, const Record& record, std::vector<TBattleCharacter>& team) {
  Add(call, record.CharacterId, team, [&](TBattleCharacter& fighter) {
    fighter.Level = record.Level;
    fighter.Quality = record.Quality;
    fighter.Evolution = record.Evolution;
    fighter.Promotion = record.Promotion;
    if constexpr (requires { record.BoostMap; }) fighter.BoostMap = record.BoostMap;
    if constexpr (requires { record.Behavior; }) fighter.Behavior = record.Behavior;
    if constexpr (requires { record.BattleGadgetList; }) {
      fighter.Gadgets = record.BattleGadgetList;
      if (record.BattleGadgetSet.IsSet()) fighter.GadgetSets = {*record.BattleGadgetSet};
    }
  });
}
template void AddFighter(ServerCall&, const TStageDefender&, std::vector<TBattleCharacter>&);
template void AddFighter(ServerCall&, const TPredefinedAttacker&, std::vector<TBattleCharacter>&);
template void AddFighter(ServerCall&, const TMatchmakingDefender&, std::vector<TBattleCharacter>&);
template void AddFighter(ServerCall&, const TCharacterInfo&, std::vector<TBattleCharacter>&);
template void AddFighter(ServerCall&, const TRiggedStageDefender&, std::vector<TBattleCharacter>&);

// ---- Start and end

static OpenBattle Close(Battles& battles, const std::string& call = "") {
  battles.Ended[battles.Open->Parameters.BattleId] = call;
  return *std::exchange(battles.Open, std::nullopt);
}

void CountAsLost(ServerCall& call) {
  const OpenBattle battle = Close(call.Player().Of<Battles>());
  TBattleResult lost;
  lost.BattleId = battle.Parameters.BattleId;
  lost.FinishFlow = TBattleFinishFlow::FORFEIT;
  TBattleResume response;
  battle.Finish(lost, response, call);
}

// Sends everything that the player can pay with, because the response that contained the changed amounts was lost.
static void ReportCurrencies(ServerCall& call) {
  const TListPlayerModelsResponse& items = call.Player().Of<Inventory>().Items;
  TListPlayerModelsResponse& response = *call.Changes.ModifiedPlayerModels;
  response.PlayerCurrencyListResponse = items.PlayerCurrencyListResponse;
  response.PlayerTokenListResponse = items.PlayerTokenListResponse;
  response.PlayerEnergyListResponse = items.PlayerEnergyListResponse;
}

// Returns the same seeds after each start of the server, so that battles can be reproduced.
static int32_t NewSeed(ServerCall& call) { return int32_t(call.World.Of<std::minstd_rand>()()); }

const TBattleParameters& Begin(ServerCall& call, OpenBattle battle, const std::function<void()>& pay) {
  auto& open = call.Player().Of<Battles>().Open;
  battle.Call += call.RetryKey();
  // The player may have improved the characters since the first call, and the game fights with their current state.
  for (const TBattleCharacter& attacker : battle.Parameters.Attackers) {
    const Engine::Bytes bytes = ThriftConvert::SerializeObject(attacker);
    battle.Call.append(bytes.begin(), bytes.end());
  }
  if (open && open->Call == battle.Call) {
    ReportCurrencies(call);
    return open->Parameters;
  }
  pay();
  if (open) CountAsLost(call);
  battle.Parameters.BattleId = Engine::Uuid();
  battle.Parameters.Seed = NewSeed(call);
  return open.emplace(std::move(battle)).Parameters;
}

// ---- Checking the result

const Battle::BattleDataFolder& BattleData() {
  static const Battle::BattleDataFolder data("Assets/Samples/battle");
  return data;
}

static std::vector<Battle::BattleValidationCharacter> TeamOf(const std::vector<TBattleCharacter>& fighters) {
  std::vector<Battle::BattleValidationCharacter> team;
  for (const TBattleCharacter& fighter : fighters) {
    auto& character = team.emplace_back();
    character.Identifier = fighter.Identifier;
    character.RegionIdentifier = fighter.RegionIdentifier;
    character.Level = fighter.Level;
    character.Quality = fighter.Quality;
    character.Evolution = fighter.Evolution;
    character.PromotionLevel = fighter.Promotion;
    character.BoostMap =
        BattleUtils::ParseBoostDictionary(BattleUtils::BoostNumbers(fighter.BoostMap.begin(), fighter.BoostMap.end()));
    character.Behavior = fighter.Behavior;
    character.LostHp = fighter.LostHp;
    character.IsAlive = fighter.IsAlive;
    for (const TBattleGadget& gadget : fighter.Gadgets) {
      character.Gadgets.emplace_back(gadget.RarityId, gadget.SetId, gadget.Level,
                                     Battle::EStatBoostType(int32_t(gadget.PrimaryStatType)),
                                     BattleUtils::BoostNumbers(gadget.Stats.begin(), gadget.Stats.end()));
    }
    for (const TBattleGadgetSet& set : fighter.GadgetSets) {
      character.GadgetSetBonuses.emplace_back(
          set.SetId, set.Quantity, set.ActivatedInjectableSkills,
          BattleUtils::BoostNumbers(set.ActivatedStats.begin(), set.ActivatedStats.end()));
    }
    character.Power = BattleUtils::CalculateCharacterPower(
        *BattleData().Provider, character.Identifier, character.Level, character.Quality, character.Evolution,
        Battle::RankStarFragmentsConfig::GetStarsByRank(character.Quality, character.PromotionLevel).BuffingStars,
        BattleUtils::ParseBoostDictionary(character.BoostMap),
        BattleUtils::ParseBoostDictionary(BattleUtils::GetGadgetsTotalBoostsMap(character)));
  }
  return team;
}
int32_t PowerOf(const TBattleCharacter& fighter) { return TeamOf({fighter}).front().Power; }

static std::vector<std::string> IdsOf(const std::vector<TInjectedSkill>& skills) {
  std::vector<std::string> ids;
  for (const TInjectedSkill& skill : skills) ids.push_back(skill.InjectedSkill);
  return ids;
}

static Battle::BattleValidationResult PlayAgain(const OpenBattle& battle, const TBattleResult& reported) {
  const TBattleParameters& parameters = battle.Parameters;
  Battle::BattleValidationData again;
  again.AttackerTeam = TeamOf(parameters.Attackers);
  again.DefenderTeam = TeamOf(parameters.Defenders);
  again.BattleRegion = battle.RegionId;
  again.Seed = parameters.Seed;
  again.AttackerInjectedSkills = IdsOf(parameters.AttackerInjectedSkills);
  again.DefenderInjectedSkills = IdsOf(parameters.DefenderInjectedSkills);
  again.GameMode = battle.Mode;
  again.ScoringRules = ScoringRulesThriftParser::Parse(parameters.ScoringRules);
  again.BattleAchievements = BattleAchievementThriftParser::Parse(parameters.Achievements);
  again.VadovDataProvider = BattleData().Provider;
  for (const TBattleInput& input : reported.BattleInputs) {
    const TEVadovTeam team = input.VadovTeam;
    again.BattleInputs.push_back({int32_t(team == TEVadovTeam::Team1   ? Battle::EVadovTeam::Team1
                                          : team == TEVadovTeam::Team2 ? Battle::EVadovTeam::Team2
                                                                       : Battle::EVadovTeam::Undefined),
                                  input.CharacterId, input.SkillId});
  }
  return BattleUtils::BattleIsValidWithScoringRule(again);
}

// Compares the repeated battle with the reported result. Returns the first difference; "": none.
static std::string FindDifference(const Battle::BattleValidationResult& again, const TBattleResult& reported) {
  if (!again.Success || again.IsCheating()) return again.ToString();
  if (again.Stars != reported.Stars) return "It has " + std::to_string(again.Stars) + " stars.";
  std::map<std::string, int32_t> left, right;
  BattleUtils::ToScoringRuleMap(*again.finalBattleInstance->VadovModel->ScoringModule, left, right);
  auto isSame = [](const std::map<std::string, int32_t>& scores, const auto& others) {
    return scores == std::map<std::string, int32_t>(others.begin(), others.end());
  };
  if (!isSame(left, reported.LeftScoring) || !isSame(right, reported.RightScoring)) return "The scores differ.";
  std::vector<std::string> achieved;  // a defeat earns no achievements, even those already fulfilled
  if (again.Winner == Battle::EVadovTeam::Team1) achieved = again.AchievementsResult;
  return achieved == reported.Achievements ? "" : "The achievements differ.";
}

static void Finish(const TBattleResult& request, TBattleResume& response, ServerCall& call) {
  auto& battles = call.Player().Of<Battles>();
  const auto ended = battles.Ended.find(request.BattleId);
  if (ended != battles.Ended.end()) {
    const bool hasCounted = ended->second == call.RetryKey();
    ServerCall::Refuse(hasCounted ? TECustomErrorType::ERROR_DUPLICATE_END_BATTLE_REQUEST
                                  : TECustomErrorType::ERROR_INVALID_BATTLE);
  }
  if (!battles.Open || battles.Open->Parameters.BattleId != request.BattleId) {
    ServerCall::Refuse(TECustomErrorType::ERROR_BATTLE_INVALID_PLAYER_STATE);
  }
  std::vector<TBattleCharacter> attackers = battles.Open->Parameters.Attackers;
  std::vector<TBattleCharacter> defenders = battles.Open->Parameters.Defenders;
  TBattleResult result = request;
  const auto again = PlayAgain(*battles.Open, result);
  if (result.FinishFlow == TBattleFinishFlow::FORFEIT) {
    result.Stars = 0;  // even if some had been won by then
  } else {
    const std::string difference = FindDifference(again, result);
    if (!difference.empty()) {
      Engine::Log::Error("The sample server has calculated another result of a battle: " + difference);
      CountAsLost(call);  // otherwise the player could avoid a defeat by sending a wrong result
      ServerCall::Refuse(TECustomErrorType::ERROR_INVALID_BATTLE, difference);
    }
  }
  const Battle::VadovModel& model = *again.finalBattleInstance->VadovModel;
  ClientBattleUtils::UpdateTBattleCharacterListWithPersistentHP(attackers, model.Team1);
  ClientBattleUtils::UpdateTBattleCharacterListWithPersistentHP(defenders, model.Team2);
  result.PoweredLeftTeam = attackers;  // as computed here, not as the game reports them
  result.PoweredRightTeam = defenders;
  response.Stars = result.Stars;
  if (battles.Open->FillsStarCrate) AddStars(call, result.Stars);
  Close(battles, call.RetryKey()).Finish(result, response, call);
  AddEventPoints(call, 10 * result.Stars);
  if (result.Stars > 0) Count(call, GoalAction::WinBattle);
}
static const Endpoint _finish("/battle/finish", &Finish);

// ---- Resuming. If the game was closed during a battle, it may repeat that battle once from the beginning

static void GetOpenBattle(TEvaluateRetryBattleResponse& response, ServerCall& call) {
  auto& open = call.Player().Of<Battles>().Open;
  if (!open) return;
  if (!open->ResumeData) return open->Call.clear();  // can't be resumed: the same call now begins another battle
  response.BattleType = open->ResumeData->Type;
  auto data = open->ResumeData->Data;
  data["battleId"] = open->Parameters.BattleId;
  response.BattleData = std::move(data);
  response.BattleState =
      int32_t(open->WasResumed ? ERetryBattleState::BattleAvailableNoRetries : ERetryBattleState::BattleAvailable);
  if (open->WasResumed) CountAsLost(call);
}
static const Endpoint _open("/battle/retry/evaluate", &GetOpenBattle);

static void Resume(const TRetryConfirmationRequest& request, TRetryConfirmationResponse& response, ServerCall& call) {
  auto& battles = call.Player().Of<Battles>();
  if (!request.RetryBattle && battles.Ended.contains(request.BattleId)) return;  // the battle has already ended
  auto& open = battles.Open;
  if (!open || !open->ResumeData || open->Parameters.BattleId != request.BattleId) {
    ServerCall::Refuse(TECustomErrorType::ERROR_RETRY_BATTLE_CANNOT_RESUME);
  }
  if (!request.RetryBattle) return CountAsLost(call);
  open->WasResumed = true;
  open->Parameters.Seed = NewSeed(call);
  response.BattleParameters = open->Parameters;
}
static const Endpoint _resume("/battle/retry/confirm", &Resume);

}  // namespace Quib::Samples
