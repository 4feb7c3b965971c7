#include "source/Features/Arena/ArenaTournamentBattleInfo.h"

namespace Quib {

void ArenaTournamentBattleInfo::Update(const ArenaTournamentBattleInfo& newer) {
  UpdateDetails(newer.DetailsDictionary);
  DetailsByAttacker own = std::move(LocalStoredDetailsDictionary);
  const EDuelState latest = std::max(DuelState, newer.DuelState);  // a realtime message may be ahead of the response
  *this = newer;
  DuelState = latest;
  LocalStoredDetailsDictionary = std::move(own);
}

static auto CountValid(const ArenaTournamentBattleInfo::DetailsByAttacker& details,
                       const ArenaTournamentBattleDetail& like) {
  const auto battles = details.find(like.AttackerId);
  if (battles == details.end()) return std::ptrdiff_t(0);
  return std::ranges::count_if(battles->second, [&](const ArenaTournamentBattleDetail& battle) {
    return battle.HasValidScore && battle.DefenderId == like.DefenderId;
  });
}

void ArenaTournamentBattleInfo::UpdateDetails(const DetailsByAttacker& newer) {
  for (auto& [attacker, own] : LocalStoredDetailsDictionary) {
    std::erase_if(own, [&](const ArenaTournamentBattleDetail& battle) {
      return CountValid(newer, battle) > CountValid(DetailsDictionary, battle);
    });
  }
  DetailsDictionary = newer;
}

ArenaTournamentBattleInfo::Details ArenaTournamentBattleInfo::GetBattlesOf(const std::string& attackerId) const {
  const auto details = DetailsDictionary.find(attackerId);
  if (details == DetailsDictionary.end()) return {};
  Details battles = details->second;
  const auto own = LocalStoredDetailsDictionary.find(attackerId);
  if (own == LocalStoredDetailsDictionary.end()) return battles;
  for (const ArenaTournamentBattleDetail& fought : own->second) {
    const auto battle = std::ranges::find_if(battles, [&](const ArenaTournamentBattleDetail& stored) {
      return !stored.HasValidScore && stored.DefenderId == fought.DefenderId;
    });
    if (battle != battles.end()) *battle = fought;
  }
  return battles;
}

void ArenaTournamentBattleInfo::FindAttackedBattlesNonAlloc(const std::string& targetPlayerId,
                                                            Details& attackedBattles) const {
  attackedBattles = GetBattlesOf(targetPlayerId);
  std::erase_if(attackedBattles, [](const ArenaTournamentBattleDetail& battle) { return !battle.HasValidScore; });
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
