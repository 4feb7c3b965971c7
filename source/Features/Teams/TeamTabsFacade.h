#pragma once

#include <deque>
#include <functional>

#include "framework/Locator/IDisposable.h"
#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Teams/TeamManageContext.h"
#include "source/Features/Teams/TeamTabsConfig.h"

namespace Quib {

namespace Client {
struct ErrorResponse;
}
class FailureListener;
class InventoryFacade;
class LocalizationService;
class TeamTabsService;
class TimedExecution;
enum class ECreateTeamSelectionContextType : int32_t;
struct CreateTeamSelectionContext;
struct DataModelUpdated;
struct FeatureUnlockedMessage;
struct LevelUpMessage;

// The teams that the player has saved, those that the server suggests, and the one that is being edited.
class TeamTabsFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  using TeamRef = std::shared_ptr<Team>;
  using Teams = std::vector<TeamRef>;
  using Done = Engine::Callback<void()>;

  struct ClientTeamSlotsAvailableDataModel {  // stored in a file, for the badge that announces more places for teams
    bool HasNewAvailableSlots = false;
    uint8_t LastTeamSlotsMaxNumber = 0;
    RECORD(ClientTeamSlotsAvailableDataModel)
  };

  TeamTabsFacade(Engine::Ref<TeamTabsService> teamTabsService, Engine::Ref<LocalizationService> localizationService,
                 Engine::Ref<InventoryFacade> inventoryFacade);
  void Dispose() override;

  // ---- The saved teams, in their order

  const Teams& PlayerTeams() const { return _playerTeams; }
  Teams GetListedTeams() const;                      // with the entry for a new team at the end
  Engine::Event<const Teams&> OnPlayerTeamsUpdated;  // the listed teams; empty: the player can't save teams
  int32_t TeamSlotsMaxNumber() const { return _teamSlotsMaxNumber; }
  int32_t AvailableTeamSlotsAmount() const { return _teamSlotsMaxNumber - int32_t(_playerTeams.size()); }
  bool HasTeamSlotsAvailable() const { return AvailableTeamSlotsAmount() > 0; }
  bool HasNewAvailableSlots() const { return _newSlots.HasNewAvailableSlots; }
  void DismissNewSlotsNotificationBadges();
  bool IsTeamTabsAvailable() const;
  // Returns a saved team with the same characters in the same slots; null if there is none.
  TeamRef GetTeamAlreadySaved(const Team& team) const;
  bool CanSaveEditedTeam(const Team& team) const;
  bool CanSaveTeam(const Team& team) const { return CanSaveEditedTeam(team) && HasTeamSlotsAvailable(); }
  std::vector<TeamManageContext> GetTeamManageContexts(EManageContext context, bool includeEmptyTeamInstance) const;

  // ---- Changes by the player. They are sent one after the other, with a loading wheel

  void CreateAndSaveTeam(Done successCallback = {}, Done errorCallback = {});  // saves the current team as a new one
  void EditAndSaveTeam(Done successCallback = {}, Done errorCallback = {});  // saves the current team under its own id
  // Sends all changes that the server hasn't received.
  void SaveTeams(Done successCallback = {}, Done errorCallback = {});
  void UpdateTeam(const std::string& newName, const std::string& newBadge);  // changes the current team; "": no change
  void OpenDeleteTeamsDialog(const std::string& teamId, Done confirmedDeletion, Done cancelCallback);
  void DeleteTeams(const std::string& teamId, Done successCallback = {});
  void ReorderPlayerTeam(const TeamRef& team, bool moveUp);  // sent with the next save
  // Works on any list of teams. `reordered` is called before the rows change places. The first team can't move up, nor
  // the last one down.
  static void ReorderTeam(const TeamRef& team, bool moveUp, Teams& teamCollection, const Done& reordered);

  // ---- The current team, and the screen that edits it

  const TeamRef& GetPlayerTeam() const { return _currentTeam; }  // always the same object
  std::shared_ptr<CreateTeamSelectionContext> BuildCreationContext(const TeamRef& team,
                                                                   ECreateTeamSelectionContextType type);
  void SetContextType(ECreateTeamSelectionContextType type);
  ECreateTeamSelectionContextType GetContextType() const;
  bool IsPreviewContext() const;
  Engine::Event<> OnChangeContext;  // the purpose of the editor has changed: create, edit or look at a team

  // ---- Ready-made teams

  const Quib::LiveOpsTeamsConfig& LiveOpsTeamsConfig() const { return _config->LiveOpsTeamsConfig; }
  const TeamTabsFeatureConfig& FeatureConfig() const { return _config->FeatureConfig; }
  Engine::Event<> OnLiveOpsTeamsUpdated;
  bool IsCharacterFromFinalTeam(const std::string& characterId) const;
  // Returns the name's key of the first ready-made team with this character, and whether the character is among those
  // who are shown for that team.
  std::pair<std::string, bool> GetLiveOpsTeamNameByCharacterId(const std::string& characterId) const;

  std::string LastSelectedTab = CollectionStates::COLLECTION;  // the collection's tab that was last open
  void RequestGetTeams();
  static void DeleteSavedData();

 private:
  static constexpr const char* NEW_AVAILABLE_SLOTS_FILE_PATH = "newAvailableSlots";
  static constexpr float TEAM_TABS_EVALUATE_REFRESH_INTERVAL = 600;  // seconds

  void HandleFeatureUnlocked(const FeatureUnlockedMessage& message);
  void HandleNewCatalogue(const DataModelUpdated&) { RequestGetTeams(); }
  void HandleLevelUp(const LevelUpMessage& message);
  void Begin();
  void ApplyTeams(const std::shared_ptr<TeamTabConfigWrapper>& config);
  void RetryLater();
  void RequestEvaluateTeams();
  void HandleFailure(const Client::ErrorResponse& error);
  // `change` returns whether it has sent a request. AfterChange and AfterFailure handle the response, and start the
  // next change.
  void Change(std::function<bool()> change);
  void MakeChanges();
  void EndChange();
  Done AfterChange(std::function<void()> follow);
  FailureListener AfterFailure(Done errorCallback = {});
  bool SendTeams(Done successCallback, Done errorCallback);
  bool SendEditedTeam(Done successCallback = {}, Done errorCallback = {});
  void ForgetSavedChanges();
  void UpdateTeamSlots();
  void SaveNewSlots() const;
  std::string NameNewTeam(const Team& team) const;
  void RaiseTeamsUpdated();

  Engine::Ref<TeamTabsService> _teamTabsService;
  Engine::Ref<LocalizationService> _localizationService;
  Engine::Ref<InventoryFacade> _inventoryFacade;

  TeamRef _currentTeam;
  Teams _playerTeams;
  TeamRef _emptyTeamInstance;  // the entry with which a new team is created
  std::shared_ptr<TeamTabConfigWrapper> _config;
  bool _hasFeatureAccess = false;  // according to the last response
  int32_t _teamSlotsMaxNumber = 0;
  ClientTeamSlotsAvailableDataModel _newSlots;
  std::shared_ptr<CreateTeamSelectionContext> _createTeamSelectionContext;
  PendingCalls _requests;
  std::deque<Engine::Callback<bool()>> _changesToMake;  // the first one is in progress
  int32_t _changes = 0;                                 // counts the changes that were sent and their responses
  std::shared_ptr<TimedExecution> _evaluateRefreshScheduler, _configRefreshScheduler;
};

}  // namespace Quib
