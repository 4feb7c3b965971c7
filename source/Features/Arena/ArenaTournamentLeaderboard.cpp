#include "source/Features/Arena/ArenaTournamentLeaderboard.h"

#include "source/Game/Account/AccountSystem.h"

namespace Quib {

bool TournamentCompetitorInfo::IsCurrentPlayer() const { return Id == AccountSystem::Instance().Owner(); }

bool TournamentCompetitorInfo::IsRankedBefore(const TournamentCompetitorInfo& other) const {
  const auto place = [](const TournamentCompetitorInfo& competitor) {
    const bool hasFought = competitor.TotalBattlesDone > 0;
    return std::tuple(!hasFought && competitor.IsCurrentPlayer(), -competitor.Score,
                      competitor.Score == 0 && !hasFought);
  };
  return place(*this) < place(other);
}

// Keeps the title and the alliance, which updates of a pool don't contain.
void TournamentCompetitorInfo::Update(const TournamentCompetitorInfo& newer) {
  Name = newer.Name;
  Level = newer.Level;
  Defenders = newer.Defenders;
  Score = newer.Score;
  HasScore = newer.HasScore;
  TotalBattlesDone = newer.TotalBattlesDone;
}

ArenaTournamentLeaderboard::ArenaTournamentLeaderboard(std::string tournamentId, int32_t version,
                                                       const CompetitorList& competitors)
    : TournamentId(std::move(tournamentId)) {
  Update(version, competitors);
}

void ArenaTournamentLeaderboard::Update(int32_t version, const CompetitorList& competitors) {
  _version = version;
  _competitors.clear();
  for (const auto& competitor : competitors) {
    auto& existing = _byId[competitor->Id];
    if (std::ranges::find(_competitors, existing) != _competitors.end()) continue;  // the list names the player twice
    if (existing) {
      existing->Update(*competitor);
    } else {
      existing = competitor;
    }
    _competitors.push_back(existing);
  }
  std::ranges::stable_sort(_competitors, [](const auto& a, const auto& b) { return a->IsRankedBefore(*b); });
}

std::shared_ptr<TournamentCompetitorInfo> ArenaTournamentLeaderboard::GetCompetitorById(const std::string& id) const {
  auto competitor = _byId.find(id);
  return competitor == _byId.end() ? nullptr : competitor->second;
}

}  // namespace Quib
