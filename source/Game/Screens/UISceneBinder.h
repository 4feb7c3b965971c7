#pragma once

#include <deque>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

namespace Quib {

class QuibView;

// A scene of the interface: the state that needs it, and the state after which it isn't needed any more.
struct UISceneMap {
  std::string UIState, UnloadUIState;
  int32_t Layer = 0;          // of the state
  int32_t UnloadLayer = 0;    // where that state must be entered; below 0: anywhere
  bool NeedsContext = false;  // shows nothing without one: a popup closes at once, and a link needs to bring one
  std::string Scene;          // empty: the state shows in a scene that is there anyway
  bool HasDelayToUnloadScene = true;
  float _unloadSceneDelaySeconds = 4;
  RECORD(UISceneMap)
};

class UISceneBinderConfig : public Engine::DataAsset {
 public:
  std::vector<UISceneMap> SceneMap;
  DESCRIBED(UISceneBinderConfig)
};

// Loads the scene of a screen when its state is entered, gives its views their context, and unloads the scene some time
// after the player has left it. The scenes that were used last, and those used most, stay loaded.
class UISceneBinder : public Engine::Component {
 public:
  Engine::Ref<UISceneBinderConfig> UISceneBindConfig;
  std::string FeatureScreens;  // the name of the features' own lists; empty: none

  void HandleCreation() override;
  static bool IsShown(const std::string& scene);    // a scene of one of the binders, whose state shows
  static bool HasScreen(const std::string& state);  // a view shows it, or a binder loads its scene
  static bool NeedsContext(const std::string& state);

 private:
  struct Validator;
  struct Entry : UISceneMap {
    uint32_t ChangeStateCount = 0;  // since the last battle
  };
  void HandleStateWillChange(const std::string& previous, const std::string& next, int32_t layer,
                             const Engine::Any& context);
  void HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                          const Engine::Any& context);
  void UpdateFrequentlyUsed();
  void AddToRecentlyUsed(const Entry& entry);
  using Visits = std::vector<std::pair<std::string, Engine::Any>>;  // states with their contexts, the newest last
  static void Bind(QuibView& view, const Visits& visits);
  void Load(const Entry& entry, const Engine::Any& context);
  void HandleLoaded(const Entry& entry, Engine::Ref<Engine::Scene> scene);
  Engine::Routine BindViews(std::string scene);
  void UnloadIfUnused(const Entry& entry, const std::string& state, int32_t layer);
  Engine::Routine UnloadLater(const Entry* entry);

  std::vector<Entry> _sceneMap;  // a copy, because the asset is shared
  std::unordered_set<std::string> _statesWithContext;
  std::vector<const Entry*> _loadedUIScenes;
  std::deque<const Entry*> _LRUScenesQueue;
  size_t _LRULimit = 0, _frequentlyUsedLimit = 0;  // fewer on a weak device
  std::vector<std::string> _frequentlyUsedScenes;
  std::unordered_map<std::string, Visits> _contextQueue;  // of scenes that are being loaded or bound
  std::unordered_map<std::string, Engine::RoutineHandle> _runningUnloadCoroutines;
  DESCRIBED(UISceneBinder)
};

}  // namespace Quib
