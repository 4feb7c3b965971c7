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
class InventoryFacade;
class LocalizationService;
class TeamTabsService;
class TimedExecution;
enum class ECreateTeamSelectionContextType : int32_t;
struct CreateTeamSelectionContext;
struct DataModelUpdated;
struct FeatureUnlockedMessage;
struct LevelUpMessage;

// The teams that the player has saved, those that the server proposes, and the one that he is working on.
class TeamTabsFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  using TeamRef = std::shared_ptr<Team>;
  using Teams = std::vector<TeamRef>;
  using Done = Engine::Callback<void()>;

  struct ClientTeamSlotsAvailableDataModel {  // a file: there are more places than the player has seen
    bool HasNewAvailableSlots = false;
    uint8_t LastTeamSlotsMaxNumber = 0;
    RECORD(ClientTeamSlotsAvailableDataModel)
  };

  TeamTabsFacade(Engine::Ref<TeamTabsService> teamTabsService, Engine::Ref<LocalizationService> localizationService,
                 Engine::Ref<InventoryFacade> inventoryFacade);
  void Dispose() override;

  // ---- The saved teams, in their order

  const Teams& PlayerTeams() const { return _playerTeams; }
  Teams GetListedTeams() const;                      // as screens list them: the place for one more comes last
  Engine::Event<const Teams&> OnPlayerTeamsUpdated;  // as listed; none: the player may not have any
  int32_t TeamSlotsMaxNumber() const { return _teamSlotsMaxNumber; }
  int32_t AvailableTeamSlotsAmount() const { return _teamSlotsMaxNumber - int32_t(_playerTeams.size()); }
  bool HasTeamSlotsAvailable() const { return AvailableTeamSlotsAmount() > 0; }
  bool HasNewAvailableSlots() const { return _newSlots.HasNewAvailableSlots; }
  void DismissNewSlotsNotificationBadges();
  bool IsTeamTabsAvailable() const;
  TeamRef GetTeamAlreadySaved(
      const Team& team) const;  // with the same characters in the same places; none: there is none
  bool CanSaveEditedTeam(const Team& team) const;
  bool CanSaveTeam(const Team& team) const { return CanSaveEditedTeam(team) && HasTeamSlotsAvailable(); }
  std::vector<TeamManageContext> GetTeamManageContexts(EManageContext context, bool includeEmptyTeamInstance) const;

  // ---- What the player does with them, one after the other; a spinner shows while the server is asked

  void CreateAndSaveTeam(Done successCallback = {}, Done errorCallback = {});  // the current one as a new one
  void EditAndSaveTeam(Done successCallback = {}, Done errorCallback = {});    // the current one in place of itself
  void SaveTeams(Done successCallback = {}, Done errorCallback = {});          // what has changed of them
  void UpdateTeam(const std::string& newName, const std::string& newBadge);    // of the current one; "": stays
  void OpenDeleteTeamsDialog(const std::string& teamId, Done confirmedDeletion, Done cancelCallback);
  void DeleteTeams(const std::string& teamId, Done successCallback = {});
  void ReorderPlayerTeam(const TeamRef& team, bool moveUp);  // the next save tells the server
  // In any list of teams. Rows change places once the screen has the new list; a team at its end stays.
  static void ReorderTeam(const TeamRef& team, bool moveUp, Teams& teamCollection, const Done& reordered);

  // ---- The team that he is working on, and its editor

  const TeamRef& GetPlayerTeam() const { return _currentTeam; }  // always the same object
  std::shared_ptr<CreateTeamSelectionContext> BuildCreationContext(const TeamRef& team,
                                                                   ECreateTeamSelectionContextType type);
  void SetContextType(ECreateTeamSelectionContextType type);
  ECreateTeamSelectionContextType GetContextType() const;
  bool IsPreviewContext() const;
  Engine::Event<> OnChangeContext;  // what the editor is for

  // ---- Ready-made teams

  const Quib::LiveOpsTeamsConfig& LiveOpsTeamsConfig() const { return _config->LiveOpsTeamsConfig; }
  const TeamTabsFeatureConfig& FeatureConfig() const { return _config->FeatureConfig; }
  Engine::Event<> OnLiveOpsTeamsUpdated;
  bool IsCharacterFromFinalTeam(const std::string& characterId) const;
  // The key of the name of his first ready-made team, and whether he is one of the four who are shown of it.
  std::pair<std::string, bool> GetLiveOpsTeamNameByCharacterId(const std::string& characterId) const;

  std::string LastSelectedTab = CollectionStates::COLLECTION_TEAMS;  // of the collection's screen
  void RequestGetTeams();
  static void DeleteSavedData();

 private:
  static constexpr const char* NEW_AVAILABLE_SLOTS_FILE_PATH = "newAvailableSlots";
  static constexpr float TEAM_TABS_EVALUATE_REFRESH_INTERVAL = 600;  // seconds

  void HandleFeatureUnlocked(const FeatureUnlockedMessage& message);
  void HandleNewCatalogue(const DataModelUpdated&) { RequestGetTeams(); }
  void HandleLevelUp(const LevelUpMessage& message);
  void Begin();
  void TakeTeams(const std::shared_ptr<TeamTabConfigWrapper>& config);
  void AskLater();
  void RequestEvaluateTeams();
  void HandleFailure(const Client::ErrorResponse& error);
  void HandleFailedChange(const Client::ErrorResponse& error);
  void Change(std::function<void()> change);  // which calls EndChange
  void MakeNextChange();
  void EndChange();
  void SendTeams(Done successCallback, Done errorCallback);
  void SendEditedTeam(Done successCallback = {}, Done errorCallback = {});
  void SendDeletion(const std::string& teamId, Done successCallback);
  void UpdateTeamSlots();
  void SaveNewSlots() const;
  std::string NameNewTeam(const Team& team) const;
  void TellTeams();

  Engine::Ref<TeamTabsService> _teamTabsService;
  Engine::Ref<LocalizationService> _localizationService;
  Engine::Ref<InventoryFacade> _inventoryFacade;

  TeamRef _currentTeam;
  Teams _playerTeams;
  TeamRef _emptyTeamInstance;  // the place for one more
  std::shared_ptr<TeamTabConfigWrapper> _config;
  bool _hasFeatureAccess = false;  // the server says so
  int32_t _teamSlotsMaxNumber = 0;
  ClientTeamSlotsAvailableDataModel _newSlots;
  std::shared_ptr<CreateTeamSelectionContext> _createTeamSelectionContext;
  PendingCalls _requests;
  std::deque<Done> _changesToMake;  // the first change waits for its answer
  int32_t _changes = 0;             // calls that change teams at the server, and answers to them
  std::shared_ptr<TimedExecution> _evaluateRefreshScheduler, _configRefreshScheduler;
};

}  // namespace Quib
