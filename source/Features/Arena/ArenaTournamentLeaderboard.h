#pragma once

#include "engine/core/Object.h"
#include "protocol/battle_parameters.h"
#include "source/Battle/BattleInstanceData.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"

namespace Quib {

namespace Arena {

// A competitor's defender.
struct Character {
  std::string Id;  // of the catalogue's item
  int32_t Level = 0, Evolution = 0, Quality = 0, ActivePromotion = 0, PromotionOwned = 0;
  Battle::StatBoosts StatBoosts, GadgetsTotalBoosts;
  std::vector<Client::TBattleGadget> BattleGadgets;
};

}  // namespace Arena

// A player in a pool of a tournament, including the player of this client.
class TournamentCompetitorInfo : public Engine::Object {
 public:
  std::string Id, Name;
  std::string Title;  // the finished text; "": none
  int32_t Level = 0;
  int64_t Score = 0;
  bool HasScore = false;  // false: there is no score yet, not even 0
  int32_t TotalBattlesDone = 0;
  std::string AllianceId;
  AllianceFlagSourceAndPaletteAssetIds AllianceAssetIds;
  std::vector<Arena::Character> Defenders;

  bool HasAlliance() const {
    return !AllianceAssetIds.FlagSourceAssetId.empty() && !AllianceAssetIds.FlagPaletteAssetId.empty();
  }
  bool HasTitle() const { return !Title.empty(); }
  bool IsCurrentPlayer() const;
  void Update(const TournamentCompetitorInfo& newer);
  // The best score comes first. Without a score, players who have fought come before the others. This client's player
  // is last until their first battle.
  bool IsRankedBefore(const TournamentCompetitorInfo& other) const;
};

// The players of a pool, the best first. Newer responses update the same objects.
class ArenaTournamentLeaderboard : public Engine::Object {
 public:
  using CompetitorList = std::vector<std::shared_ptr<TournamentCompetitorInfo>>;

  const std::string TournamentId;

  ArenaTournamentLeaderboard(std::string tournamentId, int32_t version, const CompetitorList& competitors);
  void Update(int32_t version, const CompetitorList& competitors);

  int32_t Version() const { return _version; }  // of the server's ranking
  const CompetitorList& Competitors() const { return _competitors; }
  // Also finds players who have left the pool.
  std::shared_ptr<TournamentCompetitorInfo> GetCompetitorById(const std::string& id) const;

 private:
  int32_t _version = 0;
  CompetitorList _competitors;
  std::unordered_map<std::string, std::shared_ptr<TournamentCompetitorInfo>> _byId;
};

}  // namespace Quib
