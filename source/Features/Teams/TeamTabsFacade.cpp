#include "source/Features/Teams/TeamTabsFacade.h"

#include <algorithm>

#include "client/ServiceResponse.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "protocol/team_operations.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Storage/AccountDataProvider.h"
#include "source/Common/Storage/QuibDiskPersistenceService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamTabsService.h"
#include "source/Game/Account/LastUsedTeams.h"
#include "source/Game/Analytics/AnalyticsEvents.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Disk = QuibDiskPersistenceService;
using NewSlots = TeamTabsFacade::ClientTeamSlotsAvailableDataModel;
using Type = ECreateTeamSelectionContextType;

DESCRIBE(NewSlots, void, HasNewAvailableSlots, LastTeamSlotsMaxNumber);
static const StoredClass _stored(std::type_identity<NewSlots>(),
                                 "Morvent.Quib.Business.UI.Vadov.TeamTabsFacade+ClientTeamSlotsAvailableDataModel");

static const InitializeInventoryFacade::Entry<TeamTabsFacade> _entry(32);

// ---- Initialization

TeamTabsFacade::TeamTabsFacade(Engine::Ref<TeamTabsService> teamTabsService,
                               Engine::Ref<LocalizationService> localizationService,
                               Engine::Ref<InventoryFacade> inventoryFacade)
    : _teamTabsService(std::move(teamTabsService)),
      _localizationService(std::move(localizationService)),
      _inventoryFacade(std::move(inventoryFacade)),
      _currentTeam(std::make_shared<Team>()),
      _emptyTeamInstance(std::make_shared<Team>(Team::EMPTY_TEAM)),
      _config(std::make_shared<TeamTabConfigWrapper>()),
      _createTeamSelectionContext(std::make_shared<CreateTeamSelectionContext>()) {
  _evaluateRefreshScheduler = TimedExecution::Create(Engine::Bind<&TeamTabsFacade::RequestEvaluateTeams>(this));
  _configRefreshScheduler = TimedExecution::Create(Engine::Bind<&TeamTabsFacade::RequestGetTeams>(this));
  if (_inventoryFacade->IsPlayerFeatureAvailable(PlayerFeatureType::TeamTabs)) {
    Begin();
  } else {
    MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind<&TeamTabsFacade::HandleFeatureUnlocked>(this));
  }
}

void TeamTabsFacade::HandleFeatureUnlocked(const FeatureUnlockedMessage& message) {
  if (message.Feature != EPlayerItemType::TeamTabsUnlocker) return;
  MessageRouter::RemoveListener<FeatureUnlockedMessage>(Engine::Bind<&TeamTabsFacade::HandleFeatureUnlocked>(this));
  Begin();
}

void TeamTabsFacade::Begin() {
  RequestGetTeams();
  MessageRouter::AddListener<DataModelUpdated>(Engine::Bind<&TeamTabsFacade::HandleNewCatalogue>(this));
  MessageRouter::AddListener<LevelUpMessage>(Engine::Bind<&TeamTabsFacade::HandleLevelUp>(this));
  // Otherwise a new order of the teams would only be sent when the popup with the list is closed.
  Morvent::EventProxy::OnApplicationLostFocus.AddListener(Engine::Bind(this, [this] {
    if (IsTeamTabsAvailable()) SaveTeams();
  }));
}

void TeamTabsFacade::Dispose() {
  _evaluateRefreshScheduler->Dispose();
  _configRefreshScheduler->Dispose();
  MessageRouter::RemoveListener<FeatureUnlockedMessage>(Engine::Bind<&TeamTabsFacade::HandleFeatureUnlocked>(this));
  MessageRouter::RemoveListener<DataModelUpdated>(Engine::Bind<&TeamTabsFacade::HandleNewCatalogue>(this));
  MessageRouter::RemoveListener<LevelUpMessage>(Engine::Bind<&TeamTabsFacade::HandleLevelUp>(this));
}

bool TeamTabsFacade::IsTeamTabsAvailable() const {
  return _hasFeatureAccess && _inventoryFacade->IsPlayerFeatureAvailable(PlayerFeatureType::TeamTabs);
}

// ---- Responses of the server

static void Run(TimedExecution& timer, float seconds) {
  timer.SetDelay(seconds);
  timer.Start();
}

void TeamTabsFacade::RequestGetTeams() {
  auto mark = _requests.Begin();
  if (!mark) return;
  auto handleTeams = [this, mark, changes = _changes](const std::shared_ptr<TeamTabConfigWrapper>& config) {
    mark.Release();
    // The response may be older than changes that were sent meanwhile.
    if (changes != _changes) return RequestGetTeams();
    ApplyTeams(config);
  };
  _teamTabsService->RequestGetTeams(true, Engine::Bind(this, handleTeams),
                                    Engine::Bind(this, [this, mark] { RetryLater(); }));
}

// Repeats the request at intervals until the server sends the teams.
void TeamTabsFacade::RetryLater() {
  if (!_configRefreshScheduler->IsRunning()) Run(*_configRefreshScheduler, TEAM_TABS_EVALUATE_REFRESH_INTERVAL);
}

void TeamTabsFacade::ApplyTeams(const std::shared_ptr<TeamTabConfigWrapper>& config) {
  _hasFeatureAccess = config->CanAccessFeature;
  if (!_hasFeatureAccess) {
    RetryLater();
    OnPlayerTeamsUpdated.Raise({});
    return;
  }
  _configRefreshScheduler->Stop();
  Run(*_evaluateRefreshScheduler, TEAM_TABS_EVALUATE_REFRESH_INTERVAL);
  _config = config;
  _playerTeams = config->PlayerTeams;
  UpdateTeamSlots();
  if (!Disk::TryLoadBinaryData(NEW_AVAILABLE_SLOTS_FILE_PATH, _newSlots, true) ||
      _newSlots.LastTeamSlotsMaxNumber < _teamSlotsMaxNumber) {
    _newSlots = {true, uint8_t(_teamSlotsMaxNumber)};
    SaveNewSlots();
  }
  RaiseTeamsUpdated();
  OnLiveOpsTeamsUpdated.Raise();
}

void TeamTabsFacade::RaiseTeamsUpdated() {
  std::ranges::stable_sort(_playerTeams, {}, &Team::Priority);
  OnPlayerTeamsUpdated.Raise(GetListedTeams());
}

void TeamTabsFacade::RequestEvaluateTeams() {
  _teamTabsService->RequestEvaluateTeams(Engine::Bind(this,
                                                      [this](const Client::TTeamsEvaluateResponse& response) {
                                                        _config->LiveOpsTeamsConfig.UpdateFeaturedTeam(response);
                                                        OnLiveOpsTeamsUpdated.Raise();
                                                      }),
                                         Engine::Bind<&TeamTabsFacade::HandleFailure>(this));
}

void TeamTabsFacade::HandleFailure(const Client::ErrorResponse& error) {
  if (!error.Refuses(Client::TECustomErrorType::ERROR_TEAMS_ACCESS_DENIED)) return;
  _hasFeatureAccess = false;
  RetryLater();
}

// ---- Changes

// Changes are sent one at a time, because a response doesn't contain later changes, and identifies new teams only by
// their places.
void TeamTabsFacade::Change(std::function<bool()> change) {
  _changesToMake.push_back(Engine::Bind(this, std::move(change)));
  if (_changesToMake.size() == 1) MakeChanges();
}
void TeamTabsFacade::MakeChanges() {
  while (!_changesToMake.empty()) {
    bool isSent = false;
    Engine::FrameClock::Guard("A change of the saved teams failed", [&] { isSent = _changesToMake.front()(); });
    if (isSent) return;
    _changesToMake.pop_front();
  }
}
void TeamTabsFacade::EndChange() {
  _changesToMake.pop_front();
  MakeChanges();
}

TeamTabsFacade::Done TeamTabsFacade::AfterChange(std::function<void()> follow) {
  ++_changes;
  return Engine::Bind(this, [this, follow = std::move(follow), lock = UIManagerUtils::Lock(true)] {
    const Engine::Finally end(Engine::Bind<&TeamTabsFacade::EndChange>(this));
    ++_changes;
    follow();
  });
}
// The server may have made the change despite the failure, so the teams are loaded again.
FailureListener TeamTabsFacade::AfterFailure(Done errorCallback) {
  return Engine::Bind(this, [this, errorCallback = std::move(errorCallback)](const Client::ErrorResponse& error) {
    const Engine::Finally end(Engine::Bind<&TeamTabsFacade::EndChange>(this));
    ++_changes;
    HandleFailure(error);
    RequestGetTeams();
    errorCallback();
  });
}

// ---- The number of places for teams

void TeamTabsFacade::HandleLevelUp(const LevelUpMessage&) {
  if (!IsTeamTabsAvailable()) return;
  RequestGetTeams();
  UpdateTeamSlots();
}

void TeamTabsFacade::UpdateTeamSlots() {
  for (const auto& [level, slots] : FeatureConfig().SlotsByInitialLevel) {
    if (level <= _inventoryFacade->PlayerExperience.Level) _teamSlotsMaxNumber = slots;
  }
}

void TeamTabsFacade::DismissNewSlotsNotificationBadges() {
  _newSlots.HasNewAvailableSlots = false;
  SaveNewSlots();
}
void TeamTabsFacade::SaveNewSlots() const {
  Disk::TrySaveBinaryData(NEW_AVAILABLE_SLOTS_FILE_PATH, Engine::Any(_newSlots), true);
}
void TeamTabsFacade::DeleteSavedData() {
  The<LastUsedTeams>()->DeleteSavedData();
  Disk::DeleteBinaryData(NEW_AVAILABLE_SLOTS_FILE_PATH, true);
}
static const AccountDataProvider::Memory _savedData(&TeamTabsFacade::DeleteSavedData);

// ---- Looking up

TeamTabsFacade::Teams TeamTabsFacade::GetListedTeams() const {
  Teams teams = _playerTeams;
  teams.push_back(_emptyTeamInstance);
  return teams;
}

TeamTabsFacade::TeamRef TeamTabsFacade::GetTeamAlreadySaved(const Team& team) const {
  const auto same =
      std::ranges::find_if(_playerTeams, [&](const TeamRef& saved) { return saved->IsSameTeam(team.CharacterIds); });
  return same == _playerTeams.end() ? nullptr : *same;
}
bool TeamTabsFacade::CanSaveEditedTeam(const Team& team) const {
  return team.GetNumberOfCharacters() > 0 && !GetTeamAlreadySaved(team);
}

std::vector<TeamManageContext> TeamTabsFacade::GetTeamManageContexts(EManageContext context,
                                                                     bool includeEmptyTeamInstance) const {
  std::vector<TeamManageContext> rows;
  for (const TeamRef& team : includeEmptyTeamInstance ? GetListedTeams() : _playerTeams) {
    rows.push_back(
        {.PlayerTeam = team,
         .ListIndex = int32_t(rows.size()),
         .ListCount = int32_t(_playerTeams.size()),
         .ManageContext = context,
         .OnReorderCallback = Engine::Bind<&TeamTabsFacade::ReorderPlayerTeam>(const_cast<TeamTabsFacade*>(this))});
  }
  return rows;
}

// ---- Saving

std::string TeamTabsFacade::NameNewTeam(const Team& team) const {
  const auto source = team.TeamConfigId.empty() ? nullptr : LiveOpsTeamsConfig().Find(team.TeamConfigId);
  if (source) return _localizationService->Localize(source->Name);
  return StringUtils::TryFormat(_localizationService->Localize(FeatureConfig().TeamDefaultNameLocKey) + " #{0}",
                                int32_t(_playerTeams.size() + 1));
}

// Copies only the identity of the saved team. `team` keeps its characters, which may have the strength that they have
// on a stage.
static void Identify(Team& team, const Team& saved) {
  team.CopyTeamInfo(saved);
  team.CharactersDirty = saved.CharactersDirty;
}

void TeamTabsFacade::CreateAndSaveTeam(Done successCallback, Done errorCallback) {
  auto team = std::make_shared<Team>();
  team->Copy(*_currentTeam);
  team->Id.clear();  // the current team may have the id of the saved team from which it was made
  auto keep = [this, team, chosen = team->CharacterIds, successCallback] {
    // The player may be editing another team by now.
    if (_currentTeam->CharacterIds == chosen) Identify(*_currentTeam, *team);
    if (!HasTeamSlotsAvailable()) DismissNewSlotsNotificationBadges();
    successCallback();
  };
  auto drop = [this, team, errorCallback] {
    std::erase(_playerTeams, team);
    errorCallback();
  };
  Change([this, team, keep, drop] {
    team->SetTeamName(NameNewTeam(*team));
    team->SetTeamBadge("tag_archetype_attacker");
    _playerTeams.push_back(team);
    return SendTeams(Engine::Bind(this, keep), Engine::Bind(this, drop));
  });
}

void TeamTabsFacade::EditAndSaveTeam(Done successCallback, Done errorCallback) {
  Change([this, successCallback, errorCallback] { return SendEditedTeam(successCallback, errorCallback); });
}
bool TeamTabsFacade::SendEditedTeam(Done successCallback, Done errorCallback) {
  const auto saved = std::ranges::find(_playerTeams, _currentTeam->Id, &Team::Id);
  if (saved != _playerTeams.end()) (*saved)->Copy(*_currentTeam);
  return SendTeams(std::move(successCallback), std::move(errorCallback));
}

void TeamTabsFacade::UpdateTeam(const std::string& newName, const std::string& newBadge) {
  Change([this, newName, newBadge] {
    if (!newName.empty() && newName != _currentTeam->Name) _currentTeam->SetTeamName(newName);
    if (!newBadge.empty() && newBadge != _currentTeam->Badge) _currentTeam->SetTeamBadge(newBadge);
    // Informs the screens last, so that an exception in one of them doesn't hide that the change was sent.
    const Engine::Finally notify(Engine::Bind<&TeamTabsFacade::RaiseTeamsUpdated>(this));
    return SendEditedTeam();
  });
}

void TeamTabsFacade::SaveTeams(Done successCallback, Done errorCallback) {
  Change([this, successCallback, errorCallback] { return SendTeams(successCallback, errorCallback); });
}

// The server's response identifies new teams by their places, so each team needs a place of its own.
bool TeamTabsFacade::SendTeams(Done successCallback, Done errorCallback) {
  if (std::ranges::none_of(_playerTeams, &Team::IsDirty)) {
    successCallback();
    return false;
  }
  for (size_t place = 0; place < _playerTeams.size(); ++place) _playerTeams[place]->SetTeamPriority(int32_t(place));
  auto finish = [this, successCallback] {
    ForgetSavedChanges();
    RaiseTeamsUpdated();
    successCallback();
  };
  _teamTabsService->RequestSaveTeams(_playerTeams, AfterChange(finish), AfterFailure(errorCallback));
  return true;
}

// Unless the current team has changed again, the server now has all of its changes.
void TeamTabsFacade::ForgetSavedChanges() {
  const auto saved = std::ranges::find(_playerTeams, _currentTeam->Id, &Team::Id);
  if (saved != _playerTeams.end() && (*saved)->IsSameTeam(_currentTeam->CharacterIds)) Identify(*_currentTeam, **saved);
}

// ---- Deleting

void TeamTabsFacade::OpenDeleteTeamsDialog(const std::string& teamId, Done confirmedDeletion, Done cancelCallback) {
  ActionDialogHelper::ShowDialog(
      Engine::Bind(this, [this, teamId, confirmedDeletion] { DeleteTeams(teamId, confirmedDeletion); }),
      EActionDialogueType::ConfirmOrCancel, "teams_tab_delete_team_popup_title",
      "teams_tab_delete_team_popup_description", "teams_tab_tab_delete_team_popup_yes_delete_it", "bt_cancel", true,
      std::move(cancelCallback), 1);
}

void TeamTabsFacade::DeleteTeams(const std::string& teamId, Done successCallback) {
  auto handleDeleted = [this, teamId, successCallback] {
    _currentTeam->ClearTeamInfo();
    const auto deleted = std::ranges::find(_playerTeams, teamId, &Team::Id);
    if (deleted != _playerTeams.end()) {
      _teamTabsService->TrackTeamActionAnalytics(**deleted, TeamParameters::DELETE_ACTION);
      _playerTeams.erase(deleted);
    }
    for (size_t place = 0; place < _playerTeams.size(); ++place) _playerTeams[place]->SetTeamPriority(int32_t(place));
    RaiseTeamsUpdated();
    successCallback();
  };
  Change([this, teamId, handleDeleted] {
    _teamTabsService->RequestDeleteTeams({teamId}, AfterChange(handleDeleted), AfterFailure());
    return true;
  });
}

// ---- Ordering

void TeamTabsFacade::ReorderPlayerTeam(const TeamRef& team, bool moveUp) {
  Change([this, team, moveUp] {
    ReorderTeam(team, moveUp, _playerTeams, [this] { OnPlayerTeamsUpdated.Raise(GetListedTeams()); });
    return false;
  });
}

void TeamTabsFacade::ReorderTeam(const TeamRef& team, bool moveUp, Teams& teamCollection, const Done& reordered) {
  const auto found = std::ranges::find(teamCollection, team);
  if (found == teamCollection.end() || (moveUp ? found == teamCollection.begin() : found + 1 == teamCollection.end())) {
    return;
  }
  const TeamRef neighbour = moveUp ? *(found - 1) : *(found + 1);
  const int8_t place = team->Priority;
  team->SetTeamPriority(neighbour->Priority);
  neighbour->SetTeamPriority(place);
  std::ranges::stable_sort(teamCollection, {}, &Team::Priority);
  reordered();
  MessageRouter::RaiseMessage(AnimateReorderMessage{team, neighbour, moveUp});
}

// ---- The editor

std::shared_ptr<CreateTeamSelectionContext> TeamTabsFacade::BuildCreationContext(const TeamRef& team, Type type) {
  SetContextType(type);
  CreateTeamSelectionContext& context = *_createTeamSelectionContext;
  if (type == Type::Preview) {
    context.LiveOpsTeam = std::dynamic_pointer_cast<LiveOpsTeam>(team);
  } else if (type == Type::Edit) {
    context.PlayerTeam = team;
  } else {
    _currentTeam->Clear();
    context.PlayerTeam = _currentTeam;
  }
  return _createTeamSelectionContext;
}
void TeamTabsFacade::SetContextType(Type type) {
  _createTeamSelectionContext->ContextType = type;
  OnChangeContext.Raise();
}
Type TeamTabsFacade::GetContextType() const { return _createTeamSelectionContext->ContextType; }
bool TeamTabsFacade::IsPreviewContext() const { return GetContextType() == Type::Preview; }

// ---- Ready-made teams

static LiveOpsTeamsConfig::Team FindWith(const std::string& characterId, const LiveOpsTeamsConfig& config) {
  for (const auto& team : config.LiveOpsTeams) {
    if (team->HasCharacter(characterId)) return team;
  }
  return config.FeaturedTeam && config.FeaturedTeam->HasCharacter(characterId) ? config.FeaturedTeam : nullptr;
}

bool TeamTabsFacade::IsCharacterFromFinalTeam(const std::string& characterId) const {
  return FindWith(characterId, LiveOpsTeamsConfig()) != nullptr;
}
std::pair<std::string, bool> TeamTabsFacade::GetLiveOpsTeamNameByCharacterId(const std::string& characterId) const {
  const auto team = FindWith(characterId, LiveOpsTeamsConfig());
  if (!team) return {"team_tab_character_not_on_a_team", false};
  const auto place = std::ranges::find(team->CharacterIds, characterId) - team->CharacterIds.begin();
  return {team->Name, size_t(place) < Team::Slots};
}

}  // namespace Quib
