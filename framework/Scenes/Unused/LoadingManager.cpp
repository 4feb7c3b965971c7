/*
 * Runs a scene change as one routine: it covers the screen, waits, may pass through an empty
 * scene, loads the main scene, adds the others, runs the caller's routine and uncovers the screen.
 * The static Load forwards to the shared instance, where _loading admits one load at a time.
 * _loadScreenState links the routine to the animator: SetCovered sets a parameter, the clips
 * report back by changing the state, and the routine waits for that.
 */
#include "framework/Scenes/Unused/LoadingManager.h"

#include <algorithm>

#include "engine/assets/Scenes.h"
#include "framework/Messaging/DebugMessenger.h"

namespace Morvent {

template <class TLoadingMode>
DESCRIBE(LoadingModeInfoEntry<TLoadingMode>, void, LoadingModeKey, InBool, EmptyTransitionSceneName, DelayBeforeLoad,
         DelayBeforeHide);
DESCRIBE(LoadingManager, Engine::Component, LoadingModes, ClearTriggers, SetLoadScreenOn, SetLoadScreenOff,
         SetLoadScreenState);

template <class TLoadingMode>
const LoadingModeInfoEntry<TLoadingMode> TypedLoadingManager<TLoadingMode>::DefaultModeInfo;

// The first entry with the key wins. An unknown key is no error: it gives the default entry, with
// the parameter Show, no delays and no transition scene.
template <class TLoadingMode>
const LoadingModeInfoEntry<TLoadingMode>& TypedLoadingManager<TLoadingMode>::GetLoadingModeInfo(
    const TLoadingMode& modeKey) {
  const auto& modes = Base::Instance()->LoadingModes;
  auto found = std::ranges::find(modes, modeKey, &Entry::LoadingModeKey);
  return found == modes.end() ? DefaultModeInfo : *found;
}

template <class TLoadingMode>
Engine::RoutineHandle TypedLoadingManager<TLoadingMode>::Load(const TLoadingMode& modeKey, const std::string& sceneName,
                                                              std::vector<std::string> additiveSceneNames,
                                                              std::optional<Engine::Routine> callOnLoadEnd) {
  return Base::Instance()->InternalLoad(modeKey, sceneName, std::move(additiveSceneNames), std::move(callOnLoadEnd));
}

template <class TLoadingMode>
Engine::RoutineHandle TypedLoadingManager<TLoadingMode>::Load(const TLoadingMode& modeKey, const std::string& sceneName,
                                                              std::vector<std::string> additiveSceneNames,
                                                              Engine::Callback<void()> callOnLoadEnd) {
  return Load(modeKey, sceneName, std::move(additiveSceneNames), CallActionRoutine(std::move(callOnLoadEnd)));
}

// Wraps a plain callback as a routine; co_return makes this a coroutine although it waits for
// nothing.
template <class TLoadingMode>
Engine::Routine TypedLoadingManager<TLoadingMode>::CallActionRoutine(Engine::Callback<void()> action) {
  action();
  co_return;
}

template <class TLoadingMode>
Engine::RoutineHandle TypedLoadingManager<TLoadingMode>::InternalLoad(const TLoadingMode& loadingModeKey,
                                                                      const std::string& sceneName,
                                                                      std::vector<std::string> additiveScenes,
                                                                      std::optional<Engine::Routine> callOnLoadEnd) {
  // A refused request is dropped, not queued, so its callOnLoadEnd never runs.
  if (_loading) {
    DebugMessenger::LogWarning(
        "[LoadingManager::InternalLoad] Trying to load another scene before being done with the first.", this);
    return {};
  }
  _loading = true;
  auto load =
      this->StartRoutine(LoadRoutine(loadingModeKey, sceneName, std::move(additiveScenes), std::move(callOnLoadEnd)));
  // Without this reset, all later loads would be refused, because the cleanup in LoadRoutine
  // exists only once its body runs.
  if (!load.IsRunning()) _loading = false;  // inactive objects can't start routines
  return load;
}

template <class TLoadingMode>
Engine::Routine TypedLoadingManager<TLoadingMode>::LoadRoutine(TLoadingMode loadingModeKey, std::string sceneName,
                                                               std::vector<std::string> additiveScenes,
                                                               std::optional<Engine::Routine> callOnLoadEnd) {
  // Also runs if the routine is stopped or fails.
  Engine::Finally end(Engine::Bind(this, [this] { _loading = false; }));
  // A copy, since the lookup returns a reference into LoadingModes, which could change during the
  // waits. The parameters are taken by value for the same reason: the caller's arguments may be
  // gone by then.
  const Entry info = GetLoadingModeInfo(loadingModeKey);

  co_await ShowLoadAnimation(info.InBool);
  co_await Engine::NextFrame();
  co_await Engine::RealSeconds(info.DelayBeforeLoad);
  if (!info.EmptyTransitionSceneName.empty()) {
    co_await Engine::Scenes::Load(info.EmptyTransitionSceneName);
    co_await Engine::NextFrame();
  }
  co_await Engine::Scenes::Load(sceneName);
  co_await Engine::NextFrame();
  // Frees what the old scenes used before the additive scenes need memory. The later call covers
  // what those loads and callOnLoadEnd left behind.
  Engine::Resources::ReleaseUnused();
  co_await LoadAdditiveScenes(std::move(additiveScenes));
  // Runs as a separate routine: if it fails, the loading screen must still be hidden.
  if (callOnLoadEnd) co_await this->StartRoutine(std::move(*callOnLoadEnd));
  Engine::Resources::ReleaseUnused();
  co_await Engine::RealSeconds(info.DelayBeforeHide);
  // Not awaited, so the routine can end and clear _loading while the screen is still being
  // uncovered.
  this->StartRoutine(HideLoadAnimation(info.InBool));
}

template <class TLoadingMode>
Engine::Routine TypedLoadingManager<TLoadingMode>::LoadAdditiveScenes(std::vector<std::string> additiveScenes) {
  for (const std::string& scene : additiveScenes) { co_await Engine::Scenes::Load(scene, Engine::SceneMode::Additive); }
}

template <class TLoadingMode>
Engine::Routine TypedLoadingManager<TLoadingMode>::ShowLoadAnimation(std::string trigger) {
  // Resets the parameters of all listed modes first, so that one left true can't compete with the
  // new one.
  ClearTriggers();
  SetCovered(trigger, true);
  // With a controller, a clip must call SetLoadScreenOn. If none does, this wait goes on and
  // _loading stays true.
  co_await Engine::Until([this] { return _loadScreenState == LoadingScreenState::On; });
}

template <class TLoadingMode>
Engine::Routine TypedLoadingManager<TLoadingMode>::HideLoadAnimation(std::string trigger) {
  SetCovered(trigger, false);
  co_await Engine::Until([this] { return _loadScreenState == LoadingScreenState::Off; });
}

template <class TLoadingMode>
void TypedLoadingManager<TLoadingMode>::SetCovered(const std::string& trigger, bool isCovered) {
  // An animator without a controller has no clips that could report back, so the state is set
  // directly.
  if (_animator && _animator->Controller()) {
    _animator->SetBool(trigger, isCovered);
  } else {
    SetLoadScreenState(isCovered ? LoadingScreenState::On : LoadingScreenState::Off);
  }
}

template <class TLoadingMode>
void TypedLoadingManager<TLoadingMode>::ClearTriggers() {
  if (!_animator) return;
  for (const Entry& mode : LoadingModes) _animator->SetBool(mode.InBool, false);
}

template <class TLoadingMode>
void TypedLoadingManager<TLoadingMode>::HandleCreation() {
  // A second manager leaves here before it can replace the instance or be kept across scenes.
  if (Base::_instance && Base::_instance != this) {
    Engine::Destroy(this);
    return;
  }
  Engine::KeepAcrossScenes(this->Owner());
  Base::_instance = this;
  _animator = this->Owner().template FindBelow<Engine::Animator>();
}

// Add further key types here.
template struct LoadingModeInfoEntry<std::string>;
// The member bodies are in this file, so a key type that isn't instantiated here fails to link.
template class TypedLoadingManager<std::string>;

}  // namespace Morvent
