#pragma once

#include <map>

#include "engine/assets/Scenes.h"
#include "source/Game/Scenes/QuibSceneConfiguration.h"

namespace Quib {

struct ErrorNotificationMessage;

// Loads the scenes of each game state behind a loading screen, and resets the whole game.
class QuibSceneManager : public Engine::Object {
 public:
  // Anything that outlives the locator and must be reset with the game registers a step in its own file:
  //   static const QuibSceneManager::ResetStep _badges(8, [] { NotificationBadgeManager::Instance().Reset(); });
  struct ResetStep {
    ResetStep(int32_t place, void (*reset)()) { ResetSteps().emplace(place, reset); }
  };
  // Another condition for which a battle, war or gift grab waits before the loading screen disappears.
  struct ReadyCondition {
    ReadyCondition(GameState state, bool (*holds)()) { ReadyConditions().emplace(state, holds); }
  };

  QuibSceneManager();

  int32_t LoadedSceneCount() const;  // including scenes that are still loading
  bool IsSceneLoaded(const std::string& sceneName) const;
  bool AreScenesLoadedForGameState(GameState state) const;

  // A preloaded scene stays inactive until a state needs it or it is activated.
  void PreloadScene(const std::string& sceneName);
  void PreloadStateScenes(GameState state);
  bool ActivatePreloadedScene(const std::string& sceneName);  // true once, when the scene is loaded: check each frame

  // Called when a battle, war or gift grab is completely built.
  void FinishSceneLoad() { _readyToFinishLoading = true; }
  void StopDownloadsAndChangeUIState(const std::string& state, const Engine::Any& errorContext = {});
  void ResetGame();

 private:
  static std::multimap<int32_t, void (*)()>& ResetSteps();
  static std::multimap<GameState, bool (*)()>& ReadyConditions();

  void HandleStateChange(GameState oldState, GameState newState);
  std::vector<std::string> MissingOf(const std::vector<std::string>& wanted) const;
  std::vector<std::string> SuperfluousFor(const std::vector<std::string>& wanted) const;
  Engine::Routine ChangeScenes(GameState from, GameState to, std::vector<std::string> wanted,
                               std::vector<std::string> superfluous);
  Engine::Routine ShowLoadingScreen(GameState to);
  Engine::Routine Load(std::string sceneName);
  Engine::Routine LeaveLoadingScene();
  Engine::Routine WaitUntilReady(GameState state);
  bool IsPreloaded(const std::string& sceneName) const { return _preloadedScenes.contains(sceneName); }
  Engine::SceneLoad TakePreloaded(const std::string& sceneName);
  void HandleError(const ErrorNotificationMessage& message);
  Engine::Routine ShowDiskFull();
  void StopListening();

  Engine::Ref<QuibSceneConfiguration> _configuration;
  Engine::Ref<QuibStateManager> _stateManager;
  std::map<std::string, Engine::SceneLoad> _preloadedScenes;
  Engine::RoutineHandle _change, _fullDisk;
  bool _readyToFinishLoading = false;
  bool _reseting = false;
};
using IQuibSceneManager = QuibSceneManager;

}  // namespace Quib
