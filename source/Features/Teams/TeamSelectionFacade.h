#pragma once

#include <map>
#include <set>

#include "framework/Locator/IDisposable.h"
#include "source/Battle/Common/TeamsAndStats.h"
#include "source/Features/Teams/TeamSelectionStrategy.h"

namespace Quib {

class BackButtonFacade;
class CharacterFacade;
class GameItemFacade;
class GIBattleConfig;
class GlobalTimeFacade;
class LastUsedTeams;
class SynergyManager;
class Team;
class TeamTabsFacade;
class UiFlowFacade;
enum class ESortingOptions : int32_t;
enum class ETeamSelectionKind : int32_t;
enum class SynergyTrigger : int32_t;
struct HealthBarState;
struct RecommendedCharacter;
struct SetAttackerTeamSelectionContext;
struct SetDefendersTeamSelectionContext;

// How the team was created: as it was last used, or changed since; from a saved team, or changed since; or from
// nothing.
ENUM(EAnalyticsSelection, Default = 0, Amended = 1, Loaded = 2, Customized = 3, New = 4);

// The team that the player is choosing, whatever it is for.
class TeamSelectionFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  using Character = TeamSelectionStrategy::Character;
  using Strength = TeamSelectionStrategy::Strength;
  using Strengths = TeamSelectionStrategy::Strengths;
  using Context = TeamSelectionStrategy::Context;
  using TagsByTarget = std::map<int32_t, std::set<std::string>>;  // by the hash of a character's id

  TeamSelectionFacade(Engine::Ref<TeamTabsFacade> teamTabsFacade, Engine::Ref<CharacterFacade> characterFacade,
                      Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                      Engine::Ref<BackButtonFacade> backButtonFacade, Engine::Ref<UiFlowFacade> uiFlowFacade,
                      Engine::Ref<LastUsedTeams> lastUsedTeams, Engine::Ref<SynergyManager> synergyManager);
  void Dispose() override;

  // ---- Called by a mode, which describes the team in a context, and gets the result by its callback

  void OpenAttackScreen(std::shared_ptr<SetAttackerTeamSelectionContext> context);
  void OpenDefenseScreen(std::shared_ptr<SetDefendersTeamSelectionContext> context);
  void OpenCreateTeamSelectionScreen(const std::shared_ptr<Team>& team);  // null: for a new team
  void SetupContext(Context context);                                     // without opening a screen
  const Context& CurrentContext() const { return _currentContext; }       // null: no mode has needed a team yet
  const std::shared_ptr<Team>& GetPlayerTeam() const;
  Battle::EVadovGameMode GameMode() const;
  EAnalyticsSelection AnalyticsSelection = EAnalyticsSelection::Default;
  std::string GetAnalyticsSelection() const;

  ETeamSelectionKind CurrentTeamSelectionKind() const;  // None: the player sees no editor
  void ShowEditor();
  void HideEditor() { _isEditorHidden = true; }

  // ---- Finishing the selection, once the mode has accepted the team

  void FinishSetAttackersSelection();  // the battle begins next
  // Returns true if CloseCallback was called, which shows the next screen.
  bool FinishSetDefendersSelection(bool didAssignTeam);

  // ---- Who can be chosen

  TeamSelectionStrategy& CurrentStrategy() const { return *_strategy; }
  std::shared_ptr<CharacterSelectionInfo> GetCharacterSelectionInfo(const Character& character) const {
    return _strategy->GetCharacterSelectionInfo(character);
  }
  std::shared_ptr<CharacterSelectionInfo> GetCharacterSelectionInfo(const GICharacterAttributeData& character) const;
  Engine::Event<> OnSelectionUpdated, OnApplyFilter;
  ESortingOptions CurrentSortOption() const { return _currentSortOption; }
  void SetCurrentSortOption(ESortingOptions option);
  void Sort(Strengths& characters) const;  // leaves out characters that are already in the team
  bool HasPossibleSelection() const;       // there is a free slot, and a character for it
  bool IsBlockedByMandatoryRules() const;
  bool HasAvailableRelatedRule(const std::vector<std::string>& ruleIds) const;
  // Null: the character isn't recommended.
  const RecommendedCharacter* GetCharacterRecommendationInfo(const std::string& characterId) const;
  int32_t GetDefendersCount() const;  // of all banks

  void OpenCharacterDetailsScreen(const std::string& characterId);  // the back button there leads back here

  // ---- Choosing characters: a slot is opened, and a character is picked for it or not

  // Opens the popup at the saved teams. A character picked on its other tab fills the first free slot, or replaces the
  // last one of a full team.
  void OpenSavedTeamsPopup();
  void OpenCharacterSelectionPopup(int32_t slot);
  // Put the character into the opened slot, or into the given one. Return false if it isn't allowed there.
  bool SelectCharacter(const Character& character);
  bool SelectCharacter(int32_t slot, const Character& character);
  bool SelectCharacterForTeam(const Character& character) {
    return SelectCharacterForTeam(_lastSelectedSlot, character);
  }
  // The same for a saved team, which may contain characters that the player doesn't have.
  bool SelectCharacterForTeam(int32_t slot, const Character& character);
  void RecoverLastSelectedCharacter();  // called if no character was picked
  // The character that was in the opened slot.
  const Strength& GetLastSelectedCharacter() const { return _lastSelectedCharacter; }
  bool IsLastSelectedCharacter(const CharacterDataInfo& character) const;
  void RemoveAllCharacters(bool shouldNotifyChange);  // characters that the mode has brought stay
  void LoadTeam(const Team& team);
  void OnScreenReady();  // the popup opens again if it was left for another screen
  Engine::Event<> OnTeamCharacterChanged;
  // Returns nothing if there is no character, or if characters don't stay hurt in this mode.
  std::optional<HealthBarState> HealthBarOf(const Strength& fighter, bool isDefender) const;
  Engine::Event<> OnHealthChanged;  // raised by modes where the characters stay hurt after battles
  Engine::Event<bool> OnBannerState;

  // ---- The battle configuration

  int32_t GetMaxCharactersPerTeam() const;
  int32_t GetMinCharactersPerTeam() const;
  int32_t GetAvailableSlotsCount() const;
  std::string GetBattleCostItemId() const;  // the id of an energy; "": it costs nothing
  int32_t GetBattleCostQuantity() const;
  std::shared_ptr<GIBattleConfig> GetBattleConfig() const { return _battleConfig; }

  // ---- Synergies between the characters

  const Engine::Ref<SynergyManager>& GetSynergyManager() const { return _synergyManager; }
  int32_t GetReceivedSynergyNumber(int32_t slot) const;  // 0 if the slot is empty
  TagsByTarget GetTagsByTarget(int32_t slot) const;
  TagsByTarget GetTagsByTarget(const std::string& characterId, SynergyTrigger trigger) const;
  Engine::Event<const TagsByTarget&, bool> OnShowSynergiesTags;  // the flag: an enemy causes them

 private:
  void Begin();
  void LoadPredefinedAttackers();
  void LoadLastUsedTeam();
  bool CanBeSelected(const std::string& characterId) const;
  void Keep(size_t amountToKeep);
  void RememberTeam();
  void StageTeam();
  void OpenPopup(const char* state, int32_t slot);
  void HandleViewState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void ReturnTo(const Context& context, const Team& team);
  std::string DescribeSynergies(const std::string& characterId) const;

  Engine::Ref<TeamTabsFacade> _teamTabsFacade;
  Engine::Ref<CharacterFacade> _characterFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<BackButtonFacade> _backButtonFacade;
  Engine::Ref<UiFlowFacade> _uiFlowFacade;
  Engine::Ref<LastUsedTeams> _lastUsedTeams;
  Engine::Ref<SynergyManager> _synergyManager;
  std::shared_ptr<GIBattleConfig> _battleConfig;

  Context _currentContext;
  bool _isEditorHidden = false;
  Engine::Owned<TeamSelectionStrategy> _strategy;
  ESortingOptions _currentSortOption{};
  int32_t _lastSelectedSlot = -1;  // the slot that was opened last
  // The character in the opened slot, which doesn't count as a member until the slot is closed.
  Strength _lastSelectedCharacter;
  std::string _characterToReopen;  // the character whose popup was left for another screen
};

}  // namespace Quib
