#include "source/Features/Arena/ArenaPusherMessages.h"

#include "engine/core/Json.h"
#include "source/Battle/BattleUtils.h"
#include "source/Features/Gadgets/GadgetService.h"

namespace Quib {

using Engine::Any;

static Any Required(const Any& message, const char* key) {
  const Any value = message[key];
  if (value.IsNone()) throw Engine::ArgumentError("An arena update has no " + std::string(key), key);
  return value;
}

ArenaBattleDefendedData ArenaPusherBattleDefendedParser::ParseMessage(const std::string& data) const {
  const Any message = Engine::Json::Parse(data);
  return {.BattleId = Required(message, "battleId").ToText(),
          .TournamentId = Required(message, "tournamentId").ToText()};
}

// Reads a name or a number. An unknown name counts as Waiting; an unknown number throws, so the message is ignored.
static EDuelState DuelStateOf(const std::string& state) {
  if (state == "BATTLES_READY" || state == "1") return EDuelState::BattlesReady;
  if (state == "COMPLETED" || state == "2") return EDuelState::Claimable;
  const bool isNumber = !state.empty() && state.find_first_not_of("0123456789-") == std::string::npos;
  if (isNumber && state != "0") throw Engine::ArgumentError("Unknown state of a pool: " + state, "arenaEventState");
  return EDuelState::Waiting;
}
ArenaBattleStateData ArenaPusherBattleStateParser::ParseMessage(const std::string& data) const {
  const Any message = Engine::Json::Parse(data);
  return {.DuelState = DuelStateOf(Required(message, "arenaEventState").ToText()),
          .CompetitorsCount = int32_t(Required(message, "totalPlayers").ToInt())};
}

static Arena::Character ParseDefender(const Any& json) {
  Arena::Character defender{.Id = json["identifier"].ToText(),
                            .Level = int32_t(json["level"].ToInt()),
                            .Evolution = int32_t(json["evolution"].ToInt()),
                            .Quality = int32_t(json["quality"].ToInt()),
                            .ActivePromotion = int32_t(json["promotion"].ToInt())};
  const Any boosts = json["boostMapList"];
  for (size_t i = 0; i < boosts.Count(); ++i) {
    defender.StatBoosts[Battle::EStatBoostType(boosts[i]["stat"].ToInt())] +=
        Battle::CustomFloat(int32_t(boosts[i]["value"].ToInt()), Battle::BattleUtils::BoostExpParser);
  }
  defender.GadgetsTotalBoosts = GadgetService::ParseGadgetsTotalBoostsFrom(json);
  return defender;
}

static std::shared_ptr<TournamentCompetitorInfo> ParseCompetitor(const Any& json) {
  auto competitor = std::make_shared<TournamentCompetitorInfo>();
  const Any info = json["competitorInfo"];
  competitor->Id = info["playerId"].ToText();
  competitor->Name = info["playerName"].ToText();
  competitor->Level = int32_t(info["playerLevel"].ToInt());
  competitor->Score = info["playerScore"].ToInt();
  competitor->TotalBattlesDone = int32_t(info["finishedBattles"].ToInt());
  competitor->HasScore = competitor->TotalBattlesDone > 0;
  const Any defenders = json["defenders"];
  for (size_t i = 0; i < defenders.Count(); ++i) competitor->Defenders.push_back(ParseDefender(defenders[i]));
  return competitor;
}

ArenaLeaderboardPusherData ArenaPusherLeaderboardParser::ParseMessage(const std::string& data) const {
  const Any message = Engine::Json::Parse(data);
  ArenaLeaderboardPusherData leaderboard{.Version = int32_t(message["version"].ToInt())};
  const Any competitors = message["playerInfoList"];
  for (size_t i = 0; i < competitors.Count(); ++i) {
    leaderboard.Competitors.push_back(ParseCompetitor(competitors[i]));
  }
  return leaderboard;
}

}  // namespace Quib
