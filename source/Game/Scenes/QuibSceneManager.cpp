#include "source/Game/Scenes/QuibSceneManager.h"

#include <algorithm>
#include <set>

#include "client/QuibPlatformFacade.h"
#include "engine/assets/Resources.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/AbstractView.h"
#include "framework/UI/UIManager.h"
#include "framework/UI/ViewConfiguration.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Downloads/DownloadableAssetSystem.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Game/Scenes/GamePerformanceManager.h"
#include "source/Game/Scenes/ResetCover.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Scenes/SceneContextChangingMessage.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UISceneBinder.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::AbstractView;
using Morvent::EventProxy;
using Morvent::MessageRouter;
using Morvent::UIManager;

QuibSceneManager::QuibSceneManager()
    : _configuration(Engine::Resources::Load<QuibSceneConfiguration>(QuibSceneConfiguration::Path)),
      _stateManager(Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>()) {
  _stateManager->OnStateChange().Add(Engine::Bind<&QuibSceneManager::HandleStateChange>(this));
  MessageRouter::AddListener<ErrorNotificationMessage>(Engine::Bind<&QuibSceneManager::HandleError>(this));
}

// ---- Loaded scenes

int32_t QuibSceneManager::LoadedSceneCount() const {
  return int32_t(std::ranges::count_if(Engine::World::Scenes(),
                                       [](const Engine::Scene* scene) { return !Engine::World::IsKept(*scene); }));
}

bool QuibSceneManager::IsSceneLoaded(const std::string& sceneName) const {
  auto scene = Engine::Scenes::Find(sceneName);
  return scene && scene->IsLoaded();
}

bool QuibSceneManager::AreScenesLoadedForGameState(GameState state) const {
  return std::ranges::all_of(_configuration->GetScenesForState(state),
                             [this](const std::string& name) { return IsSceneLoaded(name); });
}

// ---- Preloading

void QuibSceneManager::PreloadScene(const std::string& sceneName) {
  if (IsPreloaded(sceneName) || Engine::Scenes::Find(sceneName)) return;  // loaded twice, both would be visible
  _preloadedScenes.emplace(sceneName, Engine::Scenes::Load(sceneName, Engine::SceneMode::Additive, false));
}

void QuibSceneManager::PreloadStateScenes(GameState state) {
  for (const std::string& name : _configuration->GetScenesForState(state)) PreloadScene(name);
}

bool QuibSceneManager::ActivatePreloadedScene(const std::string& sceneName) {
  auto preloaded = _preloadedScenes.find(sceneName);
  if (preloaded == _preloadedScenes.end()) return false;
  preloaded->second.SetActivation(true);
  if (!preloaded->second.IsDone()) return false;
  _preloadedScenes.erase(preloaded);
  return true;
}

Engine::SceneLoad QuibSceneManager::TakePreloaded(const std::string& sceneName) {
  Engine::SceneLoad load = _preloadedScenes.extract(sceneName).mapped();
  load.SetActivation(true);
  return load;
}

// ---- Changing the game state

static bool Contains(const std::vector<std::string>& names, std::string_view name) {
  return std::ranges::find(names, name) != names.end();
}

// A preloaded scene counts as missing, too, because it isn't active yet.
std::vector<std::string> QuibSceneManager::MissingOf(const std::vector<std::string>& wanted) const {
  std::vector<std::string> missing;
  std::ranges::copy_if(wanted, std::back_inserter(missing),
                       [this](const std::string& name) { return IsPreloaded(name) || !IsSceneLoaded(name); });
  return missing;
}

// The loading scene stays until there is something else to see.
std::vector<std::string> QuibSceneManager::SuperfluousFor(const std::vector<std::string>& wanted) const {
  std::vector<std::string> superfluous;
  for (const Engine::Scene* scene : Engine::World::Scenes()) {
    bool isNeeded = scene->Name.empty() || Engine::World::IsKept(*scene) || IsPreloaded(scene->Name) ||
                    scene->Name == SceneConstants::SCENE_LOADING || Contains(wanted, scene->Name);
    if (!isNeeded) superfluous.push_back(scene->Name);
  }
  return superfluous;
}

// Closes the popups that only these scenes show. Otherwise they would be open but invisible. Nobody could close them,
// and everything that waits for a free screen would wait forever.
static void EndPopupsOf(const std::vector<std::string>& scenes) {
  std::set<std::string> ending, staying;
  for (AbstractView* view : Engine::Scenes::FindAll<AbstractView>(true)) {
    const auto& states = view->Configuration().ShowOnStateList();
    (Contains(scenes, view->Owner().GetScene()->Name) ? ending : staying).insert(states.begin(), states.end());
  }
  const std::vector<std::string> shown = UIManager::Instance().OrderedStates();
  for (int32_t layer = 1; layer < UIManager::MaxLayerCount; ++layer) {
    const std::string& popup = shown[size_t(layer)];
    if (ending.contains(popup) && !staying.contains(popup)) UIManager::Instance().DisableLayer(layer);
  }
}

void QuibSceneManager::HandleStateChange(GameState oldState, GameState newState) {
  std::vector<std::string> wanted = _configuration->GetScenesForState(newState);
  if (oldState == newState || wanted.empty()) return;
  // Determined now, because scenes that are loaded later belong to the new state.
  std::vector<std::string> superfluous = SuperfluousFor(wanted);
  if (MissingOf(wanted).empty() && superfluous.empty() && !_change.IsRunning()) return;
  MessageRouter::RaiseMessage(SceneContextChangingMessage{.FromState = oldState, .ToState = newState});
  EndPopupsOf(superfluous);
  EventProxy::StopCoroutine(_change);  // this change also does what the last one has left undone
  _change = EventProxy::StartCoroutine(ChangeScenes(oldState, newState, std::move(wanted), std::move(superfluous)));
}

namespace {
// Tells the platform how long a change of states takes, however it ends.
class LoadingRecord {
 public:
  explicit LoadingRecord(GameState state) : _manager(GamePerformanceManager::Instance()) {
    if (!_manager) return;
    _group = _manager->StartRecordingLoadingGroup();
    _event = _manager->StartRecordingGameStateLoadingEvent(state);
  }
  LoadingRecord(const LoadingRecord&) = delete;
  ~LoadingRecord() {
    if (!_manager) return;
    _manager->StopRecordingLoadingEvent(_event);
    _manager->StopRecordingLoadingGroup(_group);
  }

 private:
  Engine::Ref<GamePerformanceManager> _manager;
  uint64_t _group = 0;
  GamePerformanceManager::EventHandle _event;
};
}  // namespace

Engine::Routine QuibSceneManager::ChangeScenes(GameState from, GameState to, std::vector<std::string> wanted,
                                               std::vector<std::string> superfluous) {
  LoadingRecord record(to);
  _readyToFinishLoading = false;
  if (!MissingOf(wanted).empty()) co_await ShowLoadingScreen(to);
  // By then, the scenes that an earlier change has unloaded are gone.
  for (int32_t i = 0; i < 2; ++i) co_await Engine::NextFrame();
  const std::vector<std::string> missing = MissingOf(wanted);
  for (const std::string& name : missing) co_await Load(name);
  if (auto last = Engine::Scenes::Find(wanted.back())) Engine::Scenes::SetActive(last);
  std::erase_if(superfluous, [](const std::string& name) {  // a screen of the new state may need one again
    return !Engine::Scenes::Find(name) || UISceneBinder::IsShown(name);
  });
  EndPopupsOf(superfluous);  // popups that have opened meanwhile
  for (const std::string& name : superfluous) Engine::Scenes::Unload(name);
  co_await Engine::NextFrame();
  DownloadableAssetHelper::ClearAllDestroyed();
  AssetBundleQueueManager::Instance().RequestUnloadAssets();
  co_await Engine::NextFrame();

  if (!Contains(wanted, SceneConstants::SCENE_LOADING)) co_await LeaveLoadingScene();
  co_await WaitUntilReady(to);
  if (!Contains(missing, SceneConstants::SCENE_INTRO) &&
      !Contains(missing, SceneConstants::SCENE_VADOV_RELOAD)) {  // these two close the loading screen themselves
    UIManager::Instance().DisableLayer(UILayerConstants::LOADING_01_LAYER);
  }
  MessageRouter::RaiseMessage(SceneFinishedLoadMessage{.OldState = from, .NewState = to});
}

Engine::Routine QuibSceneManager::ShowLoadingScreen(GameState to) {
  if (IsPreloaded(SceneConstants::SCENE_UI)) {
    co_await TakePreloaded(SceneConstants::SCENE_UI);
    UIManager::Instance().ChangeState(UIStateConstants::LOADING_INTRO);
    co_await Engine::Seconds(1);
  } else if (IsSceneLoaded(SceneConstants::SCENE_UI)) {
    const bool isBattle = to == GameState::Pranking;
    UIManager::Instance().ChangeState(UIStateConstants::LOADING_01, Engine::Any(isBattle));
    co_await Engine::Seconds(0.33);
  }
}

Engine::Routine QuibSceneManager::Load(std::string sceneName) {
  if (IsPreloaded(sceneName)) {
    co_await TakePreloaded(sceneName);
  } else if (Engine::Scenes::Find(sceneName)) {  // an earlier change is loading it
    co_await Engine::Until([sceneName] {
      auto scene = Engine::Scenes::Find(sceneName);
      return !scene || scene->IsLoaded();
    });
  } else {
    co_await Engine::Scenes::Load(sceneName, Engine::SceneMode::Additive);
  }
}

Engine::Routine QuibSceneManager::LeaveLoadingScene() {
  if (!Engine::Scenes::Find(SceneConstants::SCENE_LOADING)) co_return;
  if (!IsSceneLoaded(SceneConstants::SCENE_INTRO) && IsSceneLoaded(SceneConstants::SCENE_UI)) {
    UIManager::Instance().ChangeState(UIStateConstants::LOADING_INTRO);
    co_await Engine::Seconds(1);
  }
  Engine::Scenes::Unload(SceneConstants::SCENE_LOADING);
  co_await Engine::NextFrame();
}

Engine::Routine QuibSceneManager::WaitUntilReady(GameState state) {
  if (state != GameState::Pranking && state != GameState::AllianceWars && state != GameState::GiftGrab) co_return;
  co_await Engine::Until([this] { return _readyToFinishLoading; });
  auto [first, last] = ReadyConditions().equal_range(state);
  for (auto condition = first; condition != last; ++condition) co_await Engine::Until(condition->second);
  co_await Engine::NextFrame();
}

std::multimap<GameState, bool (*)()>& QuibSceneManager::ReadyConditions() {
  static std::multimap<GameState, bool (*)()> conditions;
  return conditions;
}

// ---- Errors after which the game can't go on

void QuibSceneManager::HandleError(const ErrorNotificationMessage& message) {
  switch (message.Behaviour) {
    case EErrorBehaviour::ForceUpdate:
      return StopDownloadsAndChangeUIState(UIStateConstants::FORCE_UPDATE);
    case EErrorBehaviour::MaintenanceMode:
      return StopDownloadsAndChangeUIState(UIStateConstants::LOADING_MAINTENANCE_POPUP);
    case EErrorBehaviour::StorageError:
      if (!_fullDisk.IsRunning()) _fullDisk = EventProxy::StartCoroutine(ShowDiskFull());
      return;
    case EErrorBehaviour::PlayerOrDeviceBanned:
      return StopDownloadsAndChangeUIState(UIStateConstants::PLAYER_BANNED);
    case EErrorBehaviour::ConnectionLost:
      return StopDownloadsAndChangeUIState(UIStateConstants::CONNECTION_LOST);
    default:
      return;
  }
}

// After this message the game can only restart. So a battle is finished first.
Engine::Routine QuibSceneManager::ShowDiskFull() {
  if (_stateManager->IsInVadovState()) {
    AssetBundleQueueManager::Instance().PauseDownloads();  // each of them would fail again and again
    co_await Engine::Until([this] { return !_stateManager->IsInVadovState(); });
  }
  StopDownloadsAndChangeUIState(UIStateConstants::STORAGE_ERROR);
}

void QuibSceneManager::StopDownloadsAndChangeUIState(const std::string& state, const Engine::Any& errorContext) {
  AssetBundleManager::Instance().Stop();
  AssetBundleLoadFacade::StopAssetRequests();
  UIManager::Instance().ChangeState(state, errorContext);
}

// ---- Resetting the game

std::multimap<int32_t, void (*)()>& QuibSceneManager::ResetSteps() {
  static std::multimap<int32_t, void (*)()> steps;
  return steps;
}

static void HideAllLayers() {
  std::set<int32_t> layers;
  for (const auto& [state, layer] : UIManager::Instance().PossibleStateMap) layers.insert(layer);
  for (int32_t layer : layers) UIManager::Instance().DisableLayer(layer);
}

static const QuibSceneManager::ResetStep _resetSteps[] = {
    {4, &HideAllLayers},
    {6, [] { EventProxy::StopAllCoroutines(); }},
    {9, [] { Client::QuibPlatformFacade::Instance().Reset(); }},
    {12, [] { MessageRouter::Reset(); }},
    {13, [] { AssetBundleLoadFacade::ResetAssetLoader(); }},
    {13, [] { AssetBundleManager::Instance().Reset(); }},
    {15, [] { DownloadableAssetSystem::Instance().Reset(); }},
};

void QuibSceneManager::StopListening() {
  MessageRouter::RemoveListener<ErrorNotificationMessage>(Engine::Bind<&QuibSceneManager::HandleError>(this));
  _stateManager->OnStateChange().Remove(Engine::Bind<&QuibSceneManager::HandleStateChange>(this));
}

// The next scene runs the start once more, which resets the locator and with it this manager.
void QuibSceneManager::ResetGame() {
  if (_reseting) return;
  _reseting = true;
  if (auto reporter = Kestrix::ErrorReporter::ErrorReporterPackage::ErrorReporterApi) reporter->Log("Game reset");
  ResetCover::Show();
  StopListening();
  for (const auto& [name, load] : std::exchange(_preloadedScenes, {})) Engine::Scenes::Unload(name);
  for (const auto& [place, reset] : ResetSteps()) {
    Engine::FrameClock::Guard("A part of the game could not be reset", [&] { reset(); });
  }
  Engine::Time::SetScale(1);
  Client::QuibPlatformFacade::Instance().Reset();  // again, because the steps may have sent requests
  auto scenes = _configuration->GetScenesForState(GameState::Initialization);
  Engine::Scenes::Load(scenes.empty() ? "" : scenes.front());
  _reseting = false;
}

}  // namespace Quib
