#include "source/Game/Screens/UIManagerUtils.h"

#include "engine/core/Text.h"
#include "framework/Pools/PooledList.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;

static constexpr std::array<std::string_view, 8> STAT_BOOST_STATES{
    State::STAT_BOOST_POPUP,           State::STAT_BOOST_MAIN_MENU,    State::STAT_BOOST_V2_MAIN_MENU,
    State::STAT_BOOST_TOONS_MENU,      State::STAT_BOOST_UPGRADE_MENU, State::POPUP_ADVANCED_CHARACTER_INFO,
    State::STAT_BOOST_ATTRIBUTES_MENU, State::STAT_BOOST_GLOBAL_MENU};
static constexpr std::array<std::string_view, 7> ALLIANCE_WARS_BASE_LAYER_STATES{
    State::ALLIANCE_WARS_ENLIST,      State::ALLIANCE_WARS_PREPARATION, State::ALLIANCE_WARS_INVASION,
    State::ALLIANCE_WARS_CELEBRATION, State::ALLIANCE_WARS_MATCHUP,     State::ALLIANCE_WARS_INVASION_RESULT,
    State::ALLIANCE_WARS_STORE};

const std::vector<std::string_view>& UIManagerUtils::GetAllianceUIStates() {
  static const std::vector<std::string_view> ALLIANCE_UI_STATES{
      State::ALLIANCE_CREATED,        State::ALLIANCE_ERROR,
      State::ALLIANCE_SETTINGS,       State::ALLIANCE_CREATE,
      State::ALLIANCE_RECOMMENDED,    State::ALLIANCE_JOINED_ACTIVITIES,
      State::ALLIANCE_JOINED_DETAILS, State::ALLIANCE_CRATE_INFO_SHORT,
      State::ALLIANCE_CRATE_INFO,     State::ALLIANCE_SEARCH,
      State::ALLIANCE_PROFILE_POPUP,  State::ALLIANCE_PLAYER_INFO,
      State::ALLIANCE_ROLE_POPUP,     State::ALLIANCE_KICKOUT,
      State::ALLIANCE_KICK_FEEDBACK};
  return ALLIANCE_UI_STATES;
}

// ---- The lock

namespace {
// What the lock shows on one layer.
class LockedLayer {
 public:
  void Show(std::string_view state) {  // "" hides it
    const bool isMine = !_shown.empty() && UIManagerUtils::IsAtUIState(_shown);
    if (isMine && _shown == state) return;
    const int32_t layer = UIManagerUtils::IsAtOnLayer(state.empty() ? _shown : state);
    const bool isFree = layer >= 0 && (isMine || UIManagerUtils::GetActiveStateOnLayer(layer).empty());
    _shown = isFree ? state : "";
    if (!isFree) return;
    if (state.empty()) {
      UIManager::Instance().DisableLayer(layer);
    } else {
      UIManager::Instance().ForceState(std::string(state));  // ignores the layer's cooldown: the lock may end before it
    }
  }

 private:
  std::string_view _shown;
};

// Counts the current locks and runners, and shows what they need: only the runner, or also a locked screen.
class ActiveLocks {
 public:
  enum Kind { Runner, Locked, LockedWithWheel };
  void Change(Kind kind, int32_t by) {
    _count[kind] += by;
    const bool isLocked = _count[Locked] + _count[LockedWithWheel] > 0;
    _blocker.Show(_count[LockedWithWheel] > 0 ? State::BLOCKER_LOADING : isLocked ? State::BLOCKER : "");
    _overlay.Show(isLocked || _count[Runner] > 0 ? State::LOADING_ZIPPLET : "");
  }

 private:
  std::array<int32_t, 3> _count{};
  LockedLayer _blocker, _overlay;
};
}  // namespace

// A reset of the game hides all layers, so locks from before it no longer count.
static std::shared_ptr<ActiveLocks> _activeLocks = std::make_shared<ActiveLocks>();
static const QuibSceneManager::ResetStep _reset(5, [] { _activeLocks = std::make_shared<ActiveLocks>(); });

static SharedGuard Hold(ActiveLocks::Kind kind) {
  _activeLocks->Change(kind, 1);
  return std::make_shared<Engine::Finally>([current = std::weak_ptr(_activeLocks), kind] {
    if (const auto locks = current.lock()) locks->Change(kind, -1);
  });
}
SharedGuard UIManagerUtils::Lock(bool showsWheel) {
  return Hold(showsWheel ? ActiveLocks::LockedWithWheel : ActiveLocks::Locked);
}
SharedGuard UIManagerUtils::ShowRunner() { return Hold(ActiveLocks::Runner); }

// ---- The current states

// Views into the manager's own texts: nothing is copied.
static Morvent::PooledList<std::string_view> CurrentStates() {
  Morvent::PooledList<std::string_view> states;
  UIManager::Instance().GetCurrentStatesNonAlloc(states);
  return states;
}

bool UIManagerUtils::IsAtUIState(std::string_view state) {
  if (!state.ends_with('*')) return std::ranges::count(CurrentStates(), state) > 0;
  state.remove_suffix(1);
  return std::ranges::any_of(CurrentStates(), [state](std::string_view current) { return current.starts_with(state); });
}

bool UIManagerUtils::IsOnTop(std::string_view state) {
  const auto& states = UIManager::Instance().OrderedStates();
  for (int32_t layer = UILayerConstants::ERROR_POPUP_LAYER; layer >= 0; --layer) {
    if (!states[size_t(layer)].empty()) return states[size_t(layer)] == state;
  }
  return state.empty();
}

bool UIManagerUtils::IsWaitingForBattle() { return GetContextForState(State::LOADING_01) == Engine::Any(true); }

bool UIManagerUtils::IsStatBoostState() { return IsAtOneOfTheseStates(STAT_BOOST_STATES); }

bool UIManagerUtils::IsAtAnyAllianceScreenUIStateOnly() { return IsAtOneOfTheseStates(GetAllianceUIStates()); }

bool UIManagerUtils::IsAnyAllianceWarsBaseLayerState(std::string_view state) {
  return std::ranges::count(ALLIANCE_WARS_BASE_LAYER_STATES, state) > 0;
}

std::string_view UIManagerUtils::OnlyState() {
  auto states = CurrentStates();
  if (states.size() == 2) {
    auto overlay = std::ranges::find(states, State::LOADING_ZIPPLET);
    if (overlay != states.end()) states.erase(overlay);
  }
  return states.size() == 1 ? states[0] : std::string_view();
}

bool UIManagerUtils::IsSameName(std::string_view a, std::string_view b) { return Engine::CompareText(a, b, true) == 0; }

bool UIManagerUtils::IsAtStateOnly(std::string_view state) { return !state.empty() && OnlyState() == state; }

bool UIManagerUtils::IsAtHomeScreenUIStateOnly() { return IsAtStateOnly(State::HOME); }

// ---- Layers

int32_t UIManagerUtils::IsAtOnLayer(std::string_view state) {
  const auto& layers = UIManager::Instance().PossibleStateMap;
  auto known = layers.find(state);
  return known == layers.end() ? -1 : known->second;
}

std::string UIManagerUtils::GetActiveStateOnLayer(int32_t layer) {
  for (std::string_view state : CurrentStates()) {
    if (IsAtOnLayer(state) == layer) return std::string(state);
  }
  return "";
}

Engine::Any UIManagerUtils::GetContextForState(std::string_view state) {
  for (const auto& [current, context] : UIManager::Instance().CurrentStateContextMap()) {
    if (current == state) return context;
  }
  return {};
}

std::string UIManagerUtils::GetStateOnHigherLayer() {
  return GetStateOnHigherLayer(UIManager::Instance().CurrentStates());
}

std::string UIManagerUtils::GetStateOnHigherLayer(const std::vector<std::string>& states) {
  std::string highest;
  int32_t highestLayer = -1;
  for (const std::string& state : states) {
    const int32_t layer = IsAtOnLayer(state);
    if (layer <= highestLayer) continue;
    highest = state;
    highestLayer = layer;
  }
  return highest;
}

Engine::Callback<void()> UIManagerUtils::CreateChangeToCurrentStateAction(int32_t layer) {
  std::string state = GetActiveStateOnLayer(layer);
  if (state.empty()) return {};
  return [state, context = GetContextForState(state)] { UIManager::Instance().ChangeState(state, context); };
}

// ---- Messages

void UIManagerUtils::MessageBox(GenericMessagePopupData data, int32_t selectedLayer) {
  const auto& popups = State::GENERIC_MESSAGE_POPUP_LAYERS;
  data.SelectedLayer = std::clamp(selectedLayer, 1, int32_t(popups.size()));
  if (data.SelectedLayer != selectedLayer) {
    QuibDebug::LogErrorFormat("Can't show a message popup on layer {0}: \"{1}\" shows on layer {2}.", selectedLayer,
                              data.Title, data.SelectedLayer);
  }
  const char* state = popups[size_t(data.SelectedLayer - 1)];
  UIManager::Instance().ForceState(state, Engine::Any(std::move(data)));
}

}  // namespace Quib
