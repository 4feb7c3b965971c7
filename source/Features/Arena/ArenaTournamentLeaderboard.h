#pragma once

#include "engine/core/Object.h"
#include "protocol/battle_parameters.h"
#include "source/Battle/BattleInstanceData.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"

namespace Quib {

namespace Arena {

// A competitor's defender.
struct Character {
  std::string Id;  // of the catalogue
  int32_t Level = 0, Evolution = 0, Quality = 0, ActivePromotion = 0, PromotionOwned = 0;
  Battle::StatBoosts StatBoosts, GadgetsTotalBoosts;
  std::vector<Client::TBattleGadget> BattleGadgets;
};

}  // namespace Arena

// A player in the same pool of a tournament, or the player himself.
class TournamentCompetitorInfo : public Engine::Object {
 public:
  std::string Id, Name;
  std::string Title;  // as it is shown; "": none
  int32_t Level = 0;
  int64_t Score = 0;
  bool HasScore = false;  // none is less than 0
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
  // The best score first; of those without one, who has fought before who has not. The player himself begins last.
  bool IsRankedBefore(const TournamentCompetitorInfo& other) const;
};

// Who plays in a pool, the best first. Newer answers of the server change the same competitors.
class ArenaTournamentLeaderboard : public Engine::Object {
 public:
  using CompetitorList = std::vector<std::shared_ptr<TournamentCompetitorInfo>>;

  const std::string TournamentId;

  ArenaTournamentLeaderboard(std::string tournamentId, int32_t version, const CompetitorList& competitors);
  void Update(int32_t version, const CompetitorList& competitors);

  int32_t Version() const { return _version; }  // of the server
  const CompetitorList& Competitors() const { return _competitors; }
  std::shared_ptr<TournamentCompetitorInfo> GetCompetitorById(const std::string& id) const;  // also one who has left

 private:
  int32_t _version = 0;
  CompetitorList _competitors;
  std::unordered_map<std::string, std::shared_ptr<TournamentCompetitorInfo>> _byId;
};

}  // namespace Quib
