#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Type.h"
#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Skills/Enumerations.h"
#include "source/Game/Catalogue/Models/RecommendedCharacter.h"

namespace Quib {

class GICharacterAttributeData;
class PredefinedStats;
class StageRestrictions;
class Team;

ENUM(ETeamSelectionKind, Campaign, Brawl, Bank, Arena, Zaph, AllianceWars, EnduranceTower, CreateTeam, None);
ENUM(EBattleApproach, Attack, Defense, None);

// The team that a mode of the game wants the player to choose.
struct TeamSelectionContext : Engine::Object {
  ETeamSelectionKind TeamSelectionKind = ETeamSelectionKind::Campaign;
  // The player has chosen. False: it won't do, and he goes on choosing.
  Engine::Callback<bool(const std::shared_ptr<Team>& team, TeamSelectionContext& context)> OnTeamSelectionCompleted;
  std::shared_ptr<StageRestrictions> Restrictions;  // none: anybody
  Battle::CustomFloat PlayerPowerBonusPercent;
  int32_t MinCharactersPerTeam = 0;  // 0 or less: as always
  std::vector<RecommendedCharacter> RecommendedCharacters;
  std::vector<std::shared_ptr<GICharacterAttributeData>> PredefinedAttackers;  // in the first places
  std::shared_ptr<Quib::PredefinedStats> PredefinedStats;                      // none: the player's stay as they are
  std::vector<std::string> AttackerInjectableSkills;
  std::string TeamKey;               // under which the team is remembered for the next time
  std::shared_ptr<Team> TeamToLoad;  // with which he starts; none: the remembered one

  virtual EBattleApproach BattleApproach() const = 0;
  Battle::EVadovGameMode GameMode() const {
    using enum Battle::EVadovGameMode;
    static constexpr std::array modes{Campaign, Brawl, Brawl, Arena, Zaph, AllianceWars, EnduranceTower, None, None};
    return modes.at(size_t(TeamSelectionKind));
  }
};

// Against whom the team is chosen.
struct SetAttackerTeamSelectionContext : TeamSelectionContext {
  std::string RegionId;
  std::vector<std::shared_ptr<GICharacterAttributeData>> Defenders;
  int32_t TotalPowerOverride = 0;  // of the defenders; below 1: what they have
  std::string MatchTitle, MatchDescription;
  bool IsRegionTitle = false, IsSpecialTitle = false, IsRevenge = false;
  std::string OpponentName, OpponentTitle, OpponentLevel, OpponentId;
  bool IsBot = false;  // the opponent

  EBattleApproach BattleApproach() const override { return EBattleApproach::Attack; }
  int32_t GetTotalDefenderTeamPower() const;
};

struct SetDefendersTeamSelectionContext : TeamSelectionContext {
  Engine::Callback<void(bool isAssigned)> CloseCallback;
  EBattleApproach BattleApproach() const override { return EBattleApproach::Defense; }
};

// Several characters for something else than a battle.
struct MultiSelectionContext : TeamSelectionContext {
  MultiSelectionContext() { TeamSelectionKind = ETeamSelectionKind::None; }
  EBattleApproach BattleApproach() const override { return EBattleApproach::None; }
};

}  // namespace Quib
