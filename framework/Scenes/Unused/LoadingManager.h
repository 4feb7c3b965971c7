#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/core/Routine.h"
#include "framework/Locator/SingletonBehaviour.h"

namespace Morvent {

// How the loading screen shows itself for one kind of loading.
template <class TLoadingMode>
struct LoadingModeInfoEntry {
  TLoadingMode LoadingModeKey{};
  std::string InBool = "Show";                     // the animator's parameter that is true while the screen is covered
  std::string EmptyTransitionSceneName;            // loaded in between, so that two large scenes never meet
  float DelayBeforeLoad = 0, DelayBeforeHide = 0;  // real seconds
  RECORD(LoadingModeInfoEntry)
};

ENUM(LoadingScreenState, Off, On);

// Changes scenes behind a loading screen. A scene brings it; it stays from then on, and a second one leaves at once.
// The clips of the screen's animator tell when the screen is covered (SetLoadScreenOn) and free again
// (SetLoadScreenOff); without a controller both are so at once.
template <class TLoadingMode>
class TypedLoadingManager : public SingletonResourceBehaviour<TypedLoadingManager<TLoadingMode>> {
 public:
  using Entry = LoadingModeInfoEntry<TLoadingMode>;
  static const Entry DefaultModeInfo;
  std::vector<Entry> LoadingModes;

  static const Entry& GetLoadingModeInfo(const TLoadingMode& modeKey);

  // Replaces all scenes by `sceneName`, adds the others one after the other, then runs `callOnLoadEnd` to its end while
  // the screen is still covered. No handle and a warning while another load is under way.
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
