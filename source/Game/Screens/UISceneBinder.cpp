#include "source/Game/Screens/UISceneBinder.h"

#include <algorithm>

#include "engine/assets/Resources.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Log.h"
#include "engine/ui/UiRect.h"
#include "framework/UI/UIManager.h"
#include "framework/UI/ViewConfiguration.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Util/DeviceUtility.h"
#include "source/Common/ViewModels/QuibView.h"
#include "source/Game/Scenes/GamePerformanceManager.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(UISceneMap, void, UIState, Layer, NeedsContext, UnloadUIState, UnloadLayer, Scene, HasDelayToUnloadScene,
         _unloadSceneDelaySeconds);
DESCRIBE(UISceneBinderConfig, Engine::DataAsset, SceneMap);
DESCRIBE(UISceneBinder, Engine::Component, UISceneBindConfig, FeatureScreens);

using Morvent::UIManager;

namespace {
template <class List, class Value>
bool Contains(const List& list, const Value& value) {
  return std::ranges::find(list, value) != list.end();
}
bool IsLoaded(const std::string& name) {
  const Engine::Ref<Engine::Scene> scene = Engine::Scenes::Find(name);
  return scene && scene->IsLoaded();
}
}  // namespace

// The developers' menu lists all states. Choosing one that has no screen changes nothing.
struct UISceneBinder::Validator : Morvent::IUIStateValidator {
  bool ValidateState(const std::vector<std::string>& current, std::string& state) override {
    return current[UIManager::DebugLayerIndex].empty() || HasScreen(state);
  }
};

bool UISceneBinder::HasScreen(const std::string& state) {
  const auto binders = Engine::Scenes::FindAll<UISceneBinder>();
  const auto brings = [&](const UISceneBinder* binder) {
    return std::ranges::any_of(binder->_sceneMap, [&](const Entry& entry) { return entry.UIState == state; });
  };
  const auto shows = [&](Morvent::ViewConfiguration* view) { return Contains(view->ShowOnStateList(), state); };
  return binders.empty() || std::ranges::any_of(binders, brings) ||
         std::ranges::any_of(Engine::Scenes::FindAll<Morvent::ViewConfiguration>(true), shows);
}

void UISceneBinder::HandleCreation() {
  UIManager::Instance().SetUIStateValidator(std::make_shared<Validator>());
  _LRULimit = size_t(std::max(DeviceUtility::GetLRUScenesQueueSize(), 0));
  _frequentlyUsedLimit = size_t(std::max(DeviceUtility::GetFrequentlyUsedScenesListSize(), 0));
  if (UISceneBindConfig) {
    for (const UISceneMap& scene : UISceneBindConfig->SceneMap) _sceneMap.push_back({scene});
  }
  if (!FeatureScreens.empty()) {
    for (const auto* feature : Engine::Resources::LoadEach<UISceneBinderConfig>(FeatureScreens)) {
      for (const UISceneMap& scene : feature->SceneMap) {
        UIManager::Instance().RegisterState(scene.Layer, scene.UIState);
        if (!scene.Scene.empty()) _sceneMap.push_back({scene});
        if (scene.NeedsContext) _statesWithContext.insert(scene.UIState);
      }
    }
  }
  UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&UISceneBinder::HandleStateWillChange>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&UISceneBinder::HandleStateChanged>(this));
}

bool UISceneBinder::NeedsContext(const std::string& state) {
  return std::ranges::any_of(Engine::Scenes::FindAll<UISceneBinder>(),
                             [&](const UISceneBinder* binder) { return binder->_statesWithContext.contains(state); });
}

// A popup that needs a context closes if it gets none. Main screens remember theirs: the game leads back to them
// without.
void UISceneBinder::HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                                       const Engine::Any& context) {
  if (layer < 1 || previous == next || !context.IsNone() || !_statesWithContext.contains(next)) return;
  UIManager::Instance().DisableLayer(layer);
}

void UISceneBinder::HandleStateWillChange(const std::string& previous, const std::string& next, int32_t layer,
                                          const Engine::Any& context) {
  if (previous == UIStateConstants::VADOV) {
    for (Entry& entry : _sceneMap) entry.ChangeStateCount = 0;
  }
  for (size_t i = _loadedUIScenes.size(); i-- > 0;) UnloadIfUnused(*_loadedUIScenes[i], next, layer);
  UpdateFrequentlyUsed();
  for (Entry& entry : _sceneMap) {
    if (entry.UIState != next) continue;
    AddToRecentlyUsed(entry);
    ++entry.ChangeStateCount;
    Load(entry, context);
  }
}

// ---- Which scenes stay

bool UISceneBinder::IsShown(const std::string& scene) {
  for (const UISceneBinder* binder : Engine::Scenes::FindAll<UISceneBinder>()) {
    for (const Entry& entry : binder->_sceneMap) {
      if (entry.Scene == scene && Contains(UIManager::Instance().OrderedStates(), entry.UIState)) return true;
    }
  }
  return false;
}

void UISceneBinder::UpdateFrequentlyUsed() {
  std::vector<const Entry*> byUse;
  for (const Entry& entry : _sceneMap) byUse.push_back(&entry);
  std::ranges::sort(byUse, [](const Entry* a, const Entry* b) {  // of equal ones the first in the map
    return a->ChangeStateCount != b->ChangeStateCount ? a->ChangeStateCount > b->ChangeStateCount : a < b;
  });
  byUse.resize(std::min(byUse.size(), _frequentlyUsedLimit));
  _frequentlyUsedScenes.clear();
  for (const Entry* entry : byUse) _frequentlyUsedScenes.push_back(entry->Scene);
}

void UISceneBinder::AddToRecentlyUsed(const Entry& entry) {
  if (_LRULimit == 0) return;
  _LRUScenesQueue.push_back(&entry);
  if (_LRUScenesQueue.size() <= _LRULimit) return;
  const Entry& oldest = *_LRUScenesQueue.front();
  _LRUScenesQueue.pop_front();
  UnloadIfUnused(oldest, oldest.UnloadUIState, oldest.UnloadLayer);
}

void UISceneBinder::UnloadIfUnused(const Entry& entry, const std::string& state, int32_t layer) {
  bool isSuperfluous = entry.UnloadUIState == state && (entry.UnloadLayer == layer || entry.UnloadLayer < 0);
  bool isKept = Contains(_frequentlyUsedScenes, entry.Scene) ||
                std::ranges::any_of(_LRUScenesQueue, [&](const Entry* used) { return used->Scene == entry.Scene; });
  Engine::RoutineHandle& routine = _runningUnloadCoroutines[entry.Scene];
  if (!isSuperfluous || isKept || !IsLoaded(entry.Scene) || routine.IsRunning()) return;
  routine = StartRoutine(UnloadLater(&entry));
}

Engine::Routine UISceneBinder::UnloadLater(const Entry* entry) {
  // The scene stays for at least a frame, so that the player has moved on by then.
  co_await (entry->HasDelayToUnloadScene ? Engine::Seconds(entry->_unloadSceneDelaySeconds) : Engine::NextFrame());
  if (IsShown(entry->Scene)) co_return;  // perhaps by a popup with a state of its own
  if (IsLoaded(entry->Scene)) Engine::Scenes::Unload(entry->Scene);
  std::erase(_loadedUIScenes, entry);
  AssetBundleQueueManager::Instance().RequestUnloadAssets();
}

// ---- Loading

// Records for the platform's telemetry how long the scene takes to load.
static void Record(const Engine::SceneLoad& loading, const std::string& scene) {
  const auto performance = GamePerformanceManager::Instance();
  if (!performance) return;
  const uint64_t group = performance->StartRecordingLoadingGroup();
  const auto event = performance->StartRecordingSceneUILoadingEvent(scene);
  loading.WhenDone(Engine::Bind(&*performance, [performance, group, event](const Engine::Ref<Engine::Scene>&) {
    performance->StopRecordingLoadingEvent(event);
    performance->StopRecordingLoadingGroup(group);
  }));
}

void UISceneBinder::Load(const Entry& entry, const Engine::Any& context) {
  StopRoutine(_runningUnloadCoroutines[entry.Scene]);
  if (auto underWay = _contextQueue.find(entry.Scene); underWay != _contextQueue.end()) {
    underWay->second.emplace_back(entry.UIState, context);
    return;
  }
  if (IsLoaded(entry.Scene)) return;
  _contextQueue[entry.Scene] = {{entry.UIState, context}};
  _loadedUIScenes.push_back(&entry);
  auto loading = Engine::Scenes::Load(entry.Scene, Engine::SceneMode::Additive);
  Record(loading, entry.Scene);
  loading.WhenDone(
      Engine::Bind(this, [this, &entry](Engine::Ref<Engine::Scene> scene) { HandleLoaded(entry, scene); }));
}

void UISceneBinder::HandleLoaded(const Entry& entry, Engine::Ref<Engine::Scene> scene) {
  if (scene) {
    StartRoutine(BindViews(entry.Scene));
  } else {  // the next visit tries again
    _contextQueue.erase(entry.Scene);
    std::erase(_loadedUIScenes, &entry);
  }
}

Engine::Routine UISceneBinder::BindViews(std::string scene) {
  Engine::Finally end(Engine::Bind(this, [this, scene] { _contextQueue.erase(scene); }));
  co_await Engine::NextFrame();
  Engine::Ref<Engine::SceneObject> root = Engine::Scenes::FindObject(scene + "_ui_root");
  if (!root) {
    Engine::Log::Warning("The scene " + scene + " has no object " + scene + "_ui_root, so none of its views can show.");
    co_return;
  }
  std::vector<Engine::Ref<QuibView>> views;
  for (QuibView* view : root->FindAllBelow<QuibView>(true)) views.push_back(view);
  for (const auto& view : views) {
    if (!view) continue;
    // Activates the view for one frame, so that its view models exist before a state shows it. The player doesn't see
    // it.
    const auto group = view->Owner().Find<Engine::CanvasGroup>();
    const float alpha = group ? std::exchange(group->Alpha, 0) : 1;
    view->Owner().SetActive(true);
    co_await Engine::NextFrame();
    if (!view) continue;
    if (group) group->Alpha = alpha;
    view->Owner().SetActive(false);
    Engine::FrameClock::Guard("A view of " + scene + " could not be bound", [&] { Bind(*view, _contextQueue[scene]); });
  }
}

// Several states may have been entered while the scene was loading: each view gets the context of its own state.
void UISceneBinder::Bind(QuibView& view, const Visits& visits) {
  const auto configuration = view.Owner().Find<Morvent::ViewConfiguration>();
  const auto own = std::find_if(visits.rbegin(), visits.rend(), [&](const auto& visit) {
    return !configuration || Contains(configuration->ShowOnStateList(), visit.first);
  });
  view.LateBind(own == visits.rend() ? Engine::Any() : own->second, own != visits.rend());
}

}  // namespace Quib
