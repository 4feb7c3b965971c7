#pragma once

#include <optional>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Type.h"
#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Common/TeamsAndStats.h"
#include "source/Common/Util/Held.h"
#include "source/Features/Teams/CharacterSelectionInfo.h"
#include "source/Game/Catalogue/Models/RecommendedCharacter.h"

namespace Engine {
struct Texture;
}

namespace Quib {

class CharacterDataInfo;
class CrateDataInfo;
class GICharacterAttributeData;
class LiveOpsTeam;
class PredefinedStats;
class StageRestrictions;
class Team;
struct Healing;
struct HealthBarState;
enum class ESortingOptions : int32_t;

ENUM(ETeamSelectionKind, Campaign, Brawl, Bank, Arena, Zaph, AllianceWars, EnduranceTower, CreateTeam, None);
ENUM(EBattleApproach, Attack, Defense, None);
ENUM(ECreateTeamSelectionContextType, Create, Edit, Preview);

// Pictures and colours that a mode has for itself, such as a tournament.
struct TeamSelectionArt {
  Engine::Ref<Engine::Texture> Cover, TotemMask;
  Engine::Color CoverColor;
  std::optional<Engine::Color> RibbonColor;  // none: the usual one
  std::string TotemPath;                     // of its picture
  bool HasTotem = false;
};

// The health of a team, in modes after whose battles the characters stay hurt.
struct TeamHealth {
  bool CanFight = true, CanBeHealed = false;
};

// The team that a mode of the game wants the player to choose. What a mode doesn't answer is as it always is.
struct TeamSelectionContext : Engine::Object {
  ETeamSelectionKind TeamSelectionKind = ETeamSelectionKind::Campaign;
  // The player has chosen. False: it won't do, and he goes on choosing.
  Engine::Callback<bool(const std::shared_ptr<Team>& team, TeamSelectionContext& context)> OnTeamSelectionCompleted;
  std::shared_ptr<StageRestrictions> Restrictions;  // none: anybody
  Battle::CustomFloat PlayerPowerBonusPercent;
  int32_t MinCharactersPerTeam = 0;  // 0 or less: as always
  std::vector<RecommendedCharacter> RecommendedCharacters;
  std::vector<std::string> TrendingToons;  // ids of the characters that most players choose, the favourite first
  std::vector<std::shared_ptr<GICharacterAttributeData>> PredefinedAttackers;  // lent for the first slots
  std::shared_ptr<Quib::PredefinedStats> PredefinedStats;                      // none: the player's stay as they are
  std::vector<std::string> AttackerInjectableSkills;
  std::string MatchTitle;            // of the screen: a key or a finished text
  std::string TeamKey;               // under which the team is remembered for the next time
  std::shared_ptr<Team> TeamToLoad;  // with which the player starts; none: the remembered team

  // ---- What is special to the mode on the screen

  std::optional<ESortingOptions> OwnSortingOption;  // Featured or Trending, beside those that all modes have
  bool ListsForbidden = false;               // lists also whom the rules keep out, and all with their usual strength
  std::vector<std::string> HighlightedTags;  // of characters whom the mode favours
  std::optional<std::vector<std::string>> TopBarItems;  // that the top bar counts in place of the usual ones
  bool OpenHealPopupAutomatically = false;              // once, if somebody can be healed
  Engine::Callback<void()> OpenInfo;                    // behind the totem or "?"; none: there is no such button
  Engine::Callback<int64_t()> EndsAt;                   // the server time until which he can begin; none: any time
  Engine::Callback<void()> OnTimeOut;                   // called at that time
  // Calls `show` once the art is there, and keeps it loaded as long as the result is held.
  Engine::Callback<Held(Engine::Callback<void(const TeamSelectionArt& art)> show)> ShowArt;

  virtual std::string Description() const;  // of the stage: a key or a finished text
  // None: nobody stays hurt. Asked again at each TeamSelectionFacade::OnHealthChanged.
  virtual std::optional<TeamHealth> HealthOf(const Team&) const { return std::nullopt; }
  virtual std::optional<HealthBarState> HealthBarOf(const GICharacterAttributeData& fighter, bool isDefender) const;
  virtual std::optional<Healing> HealingOf(const GICharacterAttributeData& fighter) const;
  virtual void Heal(const GICharacterAttributeData&) const {}

  // ---- Who can be chosen

  virtual EBattleApproach BattleApproach() const = 0;
  // The mode's own word on somebody whom nothing else hinders. None: it can't tell yet, and he can't be chosen.
  virtual std::optional<ECharacterSelectionState> Judge(const CharacterDataInfo& character) const;
  // False: the character has to be healed first, and is listed behind the others.
  virtual bool CanFight(const std::string&) const { return true; }
  Battle::EVadovGameMode GameMode() const;
};

// A team that attacks, and its opponents.
struct SetAttackerTeamSelectionContext : TeamSelectionContext {
  std::string RegionId;  // whose icon and name show, unless the kind of selection has an icon of its own
  std::vector<std::shared_ptr<GICharacterAttributeData>> Defenders;
  int32_t TotalPowerOverride = 0;  // of the defenders; below 1: what they have
  std::string MatchDescription;
  bool IsSpecialTitle = false, IsRevenge = false;
  bool ExhaustAttackers = false;                                       // nobody can attack twice
  std::string OpponentName, OpponentTitle, OpponentLevel, OpponentId;  // "": he is no player
  bool ShowOpponentLevel = false;                                      // and his title
  Engine::Any OpponentProfile;  // with which the screen of his profile opens; none: his id
  std::string DefendersTitle = "ui_text_pre_battle_defender_power";  // a key, in place of a player's name

  std::string Description() const override;
  EBattleApproach BattleApproach() const override { return EBattleApproach::Attack; }
  int32_t GetTotalDefenderTeamPower() const;
};

// A team that defends: a crate in a bank, where nobody defends two, unless a derived context says otherwise.
struct SetDefendersTeamSelectionContext : TeamSelectionContext {
  std::shared_ptr<Quib::CrateDataInfo> CrateDataInfo;
  Engine::Callback<void(bool isAssigned)> CloseCallback;
  bool LeadsOn = false;                                  // the mode itself shows what comes next, not the home screen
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
