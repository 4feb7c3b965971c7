#pragma once

#include <optional>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"
#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Common/TeamsAndStats.h"
#include "source/Features/Teams/CharacterSelectionInfo.h"
#include "source/Game/Catalogue/Models/RecommendedCharacter.h"

namespace Quib {

class BankDataInfo;
class CharacterDataInfo;
class CrateDataInfo;
class GICharacterAttributeData;
class LiveOpsTeam;
class PredefinedStats;
class StageRestrictions;
class Team;

ENUM(ETeamSelectionKind, Campaign, Brawl, Bank, Arena, Zaph, AllianceWars, EnduranceTower, CreateTeam, None);
ENUM(EBattleApproach, Attack, Defense, None);
ENUM(ECreateTeamSelectionContextType, Create, Edit, Preview);

// The team that a mode of the game wants the player to choose.
struct TeamSelectionContext : Engine::Object {
  ETeamSelectionKind TeamSelectionKind = ETeamSelectionKind::Campaign;
  // The player has chosen. False: it won't do, and he goes on choosing.
  Engine::Callback<bool(const std::shared_ptr<Team>& team, TeamSelectionContext& context)> OnTeamSelectionCompleted;
  std::shared_ptr<StageRestrictions> Restrictions;  // none: anybody
  Battle::CustomFloat PlayerPowerBonusPercent;
  int32_t MinCharactersPerTeam = 0;  // 0 or less: as always
  std::vector<RecommendedCharacter> RecommendedCharacters;
  std::vector<std::string> TrendingToons;  // ids of the characters that most players choose, the favourite first
  std::vector<std::shared_ptr<GICharacterAttributeData>> PredefinedAttackers;  // in the first places
  std::shared_ptr<Quib::PredefinedStats> PredefinedStats;                      // none: the player's stay as they are
  std::vector<std::string> AttackerInjectableSkills;
  std::string TeamKey;               // under which the team is remembered for the next time
  std::shared_ptr<Team> TeamToLoad;  // with which the player starts; none: the remembered team

  virtual EBattleApproach BattleApproach() const = 0;
  // The mode's own word on somebody whom nothing else hinders. None: it can't tell yet, and he can't be chosen.
  virtual std::optional<ECharacterSelectionState> Judge(const CharacterDataInfo& character) const;
  // False: the character has to be healed first, and is listed behind the others.
  virtual bool CanFight(const std::string&) const { return true; }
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

// Who shall defend: here a bank, where nobody defends two crates.
struct SetDefendersTeamSelectionContext : TeamSelectionContext {
  std::shared_ptr<Quib::BankDataInfo> BankDataInfo;
  std::shared_ptr<Quib::CrateDataInfo> CrateDataInfo;
  Engine::Callback<void(bool isAssigned)> CloseCallback;
  static int32_t GetDefendersCount(int64_t serverTime);  // of all the player's crates
  EBattleApproach BattleApproach() const override { return EBattleApproach::Defense; }
  std::optional<ECharacterSelectionState> Judge(const CharacterDataInfo& character) const override;
};

// A team to save, for no battle yet.
struct CreateTeamSelectionContext : TeamSelectionContext {
  std::shared_ptr<Quib::LiveOpsTeam> LiveOpsTeam;  // to look at
  std::shared_ptr<Team> PlayerTeam;                // to work on
  ECreateTeamSelectionContextType ContextType = ECreateTeamSelectionContextType::Create;

  CreateTeamSelectionContext() {
    TeamSelectionKind = ETeamSelectionKind::CreateTeam;
    TeamKey = "team_tabs";
  }
  EBattleApproach BattleApproach() const override { return EBattleApproach::None; }
  std::shared_ptr<Team> GetCorrectTeamInstance() const;
};

// Several characters for something else than a battle.
struct MultiSelectionContext : TeamSelectionContext {
  MultiSelectionContext() { TeamSelectionKind = ETeamSelectionKind::None; }
  EBattleApproach BattleApproach() const override { return EBattleApproach::None; }
  std::optional<ECharacterSelectionState> Judge(const CharacterDataInfo& character) const override;
};

}  // namespace Quib
