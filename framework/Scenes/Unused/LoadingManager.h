#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/core/Routine.h"
#include "framework/Locator/SingletonBehaviour.h"

namespace Morvent {

// The settings of the loading screen for one kind of loading.
template <class TLoadingMode>
struct LoadingModeInfoEntry {
  TLoadingMode LoadingModeKey{};
  std::string InBool = "Show";                     // animator parameter that is true while the screen is covered
  std::string EmptyTransitionSceneName;            // loaded in between, so that two large scenes never meet
  float DelayBeforeLoad = 0, DelayBeforeHide = 0;  // real seconds
  RECORD(LoadingModeInfoEntry)
};

ENUM(LoadingScreenState, Off, On);

// Changes scenes behind a loading screen. It is created by a scene and then kept; a second one removes itself. Clips of
// the screen's animator call SetLoadScreenOn when the screen is covered and SetLoadScreenOff when it is visible again;
// without a controller, both happen immediately.
template <class TLoadingMode>
class TypedLoadingManager : public SingletonResourceBehaviour<TypedLoadingManager<TLoadingMode>> {
 public:
  using Entry = LoadingModeInfoEntry<TLoadingMode>;
  static const Entry DefaultModeInfo;
  std::vector<Entry> LoadingModes;

  static const Entry& GetLoadingModeInfo(const TLoadingMode& modeKey);

  // Replaces all scenes by `sceneName` and adds the others one by one. Then it runs `callOnLoadEnd` while the screen is
  // still covered. During another load, it logs a warning and returns an empty handle.
  static Engine::RoutineHandle Load(const TLoadingMode& modeKey, const std::string& sceneName,
                                    std::vector<std::string> additiveSceneNames = {},
                                    std::optional<Engine::Routine> callOnLoadEnd = std::nullopt);
  static Engine::RoutineHandle Load(const TLoadingMode& modeKey, const std::string& sceneName,
                                    std::vector<std::string> additiveSceneNames,
                                    Engine::Callback<void()> callOnLoadEnd);

  void ClearTriggers();
  void SetLoadScreenOn() { SetLoadScreenState(LoadingScreenState::On); }
  void SetLoadScreenOff() { SetLoadScreenState(LoadingScreenState::Off); }
  void SetLoadScreenState(LoadingScreenState state) { _loadScreenState = state; }

  void HandleCreation() override;

 private:
  using Base = SingletonResourceBehaviour<TypedLoadingManager>;
  static Engine::Routine CallActionRoutine(Engine::Callback<void()> action);
  Engine::RoutineHandle InternalLoad(const TLoadingMode& loadingModeKey, const std::string& sceneName,
                                     std::vector<std::string> additiveScenes,
                                     std::optional<Engine::Routine> callOnLoadEnd);
  Engine::Routine LoadRoutine(TLoadingMode loadingModeKey, std::string sceneName,
                              std::vector<std::string> additiveScenes, std::optional<Engine::Routine> callOnLoadEnd);
  Engine::Routine LoadAdditiveScenes(std::vector<std::string> additiveScenes);
  Engine::Routine ShowLoadAnimation(std::string trigger);
  Engine::Routine HideLoadAnimation(std::string trigger);
  void SetCovered(const std::string& trigger, bool isCovered);

  LoadingScreenState _loadScreenState = LoadingScreenState::Off;
  Engine::Ref<Engine::Animator> _animator;
  bool _loading = false;
};

// The game's loading manager: its modes are named by texts.
class LoadingManager : public TypedLoadingManager<std::string> {
  DESCRIBED(LoadingManager)
};

}  // namespace Morvent
