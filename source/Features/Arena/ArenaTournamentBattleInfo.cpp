#include "source/Features/Arena/ArenaTournamentBattleInfo.h"

namespace Quib {

void ArenaTournamentBattleInfo::Update(const ArenaTournamentBattleInfo& newer) {
  DetailsByAttacker own = std::move(LocalStoredDetailsDictionary);
  *this = newer;
  LocalStoredDetailsDictionary = std::move(own);
}

void ArenaTournamentBattleInfo::FindAttackedBattlesNonAlloc(const std::string& targetPlayerId,
                                                            Details& attackedBattles) const {
  attackedBattles.clear();
  auto battles = DetailsDictionary.find(targetPlayerId);
  if (battles == DetailsDictionary.end()) return;
  auto own = LocalStoredDetailsDictionary.find(targetPlayerId);
  for (const ArenaTournamentBattleDetail& battle : battles->second) {
    if (battle.HasValidScore) {
      attackedBattles.push_back(battle);
    } else if (own != LocalStoredDetailsDictionary.end()) {
      auto seen = std::ranges::find(own->second, battle.DefenderId, &ArenaTournamentBattleDetail::DefenderId);
      if (seen != own->second.end() && seen->HasValidScore) attackedBattles.push_back(*seen);
    }
  }
}

void ArenaTournamentBattleInfo::FindDefendedBattlesNonAlloc(const std::string& targetPlayerId,
                                                            const DetailsByAttacker& details,
                                                            Details& defendedBattles) {
  defendedBattles.clear();
  for (const auto& [_, battles] : details) {
    for (const ArenaTournamentBattleDetail& battle : battles) {
      if (battle.HasValidScore && battle.DefenderId == targetPlayerId) defendedBattles.push_back(battle);
    }
  }
}

}  // namespace Quib
