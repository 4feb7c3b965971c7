#pragma once

#include <optional>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Type.h"
#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Common/TeamsAndStats.h"
#include "source/Common/Util/SharedGuard.h"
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

// Pictures and colours that belong to a mode, such as a tournament.
struct TeamSelectionArt {
  Engine::Ref<Engine::Texture> Cover, TotemMask;
  Engine::Color CoverColor;
  std::optional<Engine::Color> RibbonColor;  // none: the usual one
  std::string TotemPath;                     // of its picture
  bool HasTotem = false;
};

// The health of a team, in modes where the characters stay hurt after battles.
struct TeamHealth {
  bool CanFight = true, CanBeHealed = false;
};

// Describes the team that a mode of the game needs the player to choose. Members that a mode leaves out keep their
// defaults.
struct TeamSelectionContext : Engine::Object {
  ETeamSelectionKind TeamSelectionKind = ETeamSelectionKind::Campaign;
  // Called with the player's choice. If it returns false, the mode doesn't accept the team, and the player can change
  // it.
  Engine::Callback<bool(const std::shared_ptr<Team>& team, TeamSelectionContext& context)> OnTeamSelectionCompleted;
  std::shared_ptr<StageRestrictions> Restrictions;  // null: any character is allowed
  Battle::CustomFloat PlayerPowerBonusPercent;
  int32_t MinCharactersPerTeam = 0;  // 0 or less: the usual number
  std::vector<RecommendedCharacter> RecommendedCharacters;
  std::vector<std::string> TrendingToons;  // ids of the characters that most players choose, the favourite first
  std::vector<std::shared_ptr<GICharacterAttributeData>> PredefinedAttackers;  // lent for the first slots
  std::shared_ptr<Quib::PredefinedStats> PredefinedStats;  // null: the player's characters keep their own stats
  std::vector<std::string> AttackerInjectableSkills;
  std::string MatchTitle;            // of the screen: a key or a finished text
  std::string TeamKey;               // under which the team is remembered for the next time
  std::shared_ptr<Team> TeamToLoad;  // the team with which the player starts; null: the remembered team

  // ---- What is special to the mode on the screen

  std::optional<ESortingOptions> OwnSortingOption;  // Featured or Trending, beside those that all modes have
  bool ListsForbidden = false;  // also lists characters that the rules forbid, and all with their usual strength
  std::vector<std::string> HighlightedTags;             // tags of characters that the mode favours
  std::optional<std::vector<std::string>> TopBarItems;  // the items that the top bar counts in place of the usual ones
  bool OpenHealPopupAutomatically = false;              // once, if a character can be healed
  Engine::Callback<void()> OpenInfo;                    // called by the totem or "?"; empty: there is no such button
  Engine::Callback<int64_t()> EndsAt;  // the server time until which the player can begin; empty: any time
  Engine::Callback<void()> OnTimeOut;  // called at that time
  // Calls `show` as soon as the art is loaded, and keeps it loaded as long as the result is held.
  Engine::Callback<SharedGuard(Engine::Callback<void(const TeamSelectionArt& art)> show)> ShowArt;

  virtual std::string Description() const;  // the stage's: a key or a finished text
  // Returns nothing if characters don't stay hurt. Called again at each TeamSelectionFacade::OnHealthChanged.
  virtual std::optional<TeamHealth> HealthOf(const Team&) const { return std::nullopt; }
  virtual std::optional<HealthBarState> HealthBarOf(const GICharacterAttributeData& fighter, bool isDefender) const;
  virtual std::optional<Healing> HealingOf(const GICharacterAttributeData& fighter) const;
  virtual void Heal(const GICharacterAttributeData&) const {}

  // ---- Who can be chosen

  virtual EBattleApproach BattleApproach() const = 0;
  // The mode's decision about a character that nothing else excludes. Returns nothing if it can't tell yet; then the
  // character can't be chosen.
  virtual std::optional<ECharacterSelectionState> SelectionStateOf(const CharacterDataInfo& character) const;
  // If it returns false, the character has to be healed first, and is listed after the others.
  virtual bool CanFight(const std::string&) const { return true; }
  Battle::EVadovGameMode GameMode() const;
};

// A team that attacks, and its opponents.
struct SetAttackerTeamSelectionContext : TeamSelectionContext {
  // The region whose icon and name are shown, unless the kind of selection has an icon of its own.
  std::string RegionId;
  std::vector<std::shared_ptr<GICharacterAttributeData>> Defenders;
  int32_t TotalPowerOverride = 0;  // of the defenders; below 1: their actual power
  std::string MatchDescription;
  bool IsSpecialTitle = false, IsRevenge = false;
  bool ExhaustAttackers = false;                                       // no character can attack twice
  std::string OpponentName, OpponentTitle, OpponentLevel, OpponentId;  // "": the opponent is no player
  bool ShowOpponentLevel = false;                                      // and the title
  Engine::Any OpponentProfile;  // the context that opens the opponent's profile; empty: the opponent's id
  std::string DefendersTitle = "ui_text_pre_battle_defender_power";  // a key, in place of a player's name

  std::string Description() const override;
  EBattleApproach BattleApproach() const override { return EBattleApproach::Attack; }
  int32_t GetTotalDefenderTeamPower() const;
};

// A team that defends: a crate in a bank, where no character can defend two, unless a derived context changes that.
struct SetDefendersTeamSelectionContext : TeamSelectionContext {
  std::shared_ptr<Quib::CrateDataInfo> CrateDataInfo;
  Engine::Callback<void(bool isAssigned)> CloseCallback;
  bool OpensNextScreen = false;  // the mode itself shows the next screen, instead of the home screen
  static int32_t GetDefendersCount(int64_t serverTime);  // of all the player's crates
  EBattleApproach BattleApproach() const override { return EBattleApproach::Defense; }
  std::optional<ECharacterSelectionState> SelectionStateOf(const CharacterDataInfo& character) const override;
};

// A team to save, which isn't for a battle yet.
struct CreateTeamSelectionContext : TeamSelectionContext {
  std::shared_ptr<Quib::LiveOpsTeam> LiveOpsTeam;  // the team to look at
  std::shared_ptr<Team> PlayerTeam;                // the team to edit
  ECreateTeamSelectionContextType ContextType = ECreateTeamSelectionContextType::Create;

  CreateTeamSelectionContext() {
    TeamSelectionKind = ETeamSelectionKind::CreateTeam;
    TeamKey = "team_tabs";
  }
  EBattleApproach BattleApproach() const override { return EBattleApproach::None; }
  std::shared_ptr<Team> GetCorrectTeamInstance() const;
};

// Several characters for another purpose than a battle.
struct MultiSelectionContext : TeamSelectionContext {
  MultiSelectionContext() { TeamSelectionKind = ETeamSelectionKind::None; }
  EBattleApproach BattleApproach() const override { return EBattleApproach::None; }
  std::optional<ECharacterSelectionState> SelectionStateOf(const CharacterDataInfo& character) const override;
};

}  // namespace Quib
