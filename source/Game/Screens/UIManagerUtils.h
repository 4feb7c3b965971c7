#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Game/Dialogs/GenericMessagePopupData.h"

namespace Quib {

// Tells what the interface shows, and has short functions to change it. The names of states are case-sensitive. A list
// of states can be any list of texts: constants, authored names, {"HOME", "SHOP"}.
struct UIManagerUtils {
  using StateList = std::initializer_list<std::string_view>;

  // Locks the screen: nothing below the popups for errors can be tapped as long as the result exists. Keep it in a
  // scope, or in the callback that waits for the server, so that the screen is unlocked however the call ends.
  //   _bank->Open(crate, Bind(this, [this, lock = UIManagerUtils::Lock()](const auto& response) { Show(response); }));
  // Uses only free layers, and closes only what it has shown itself.
  [[nodiscard]] static SharedGuard Lock(bool showsWheel = false);
  // Shows the runner, which means that the game waits for the server. Unlike a lock, it doesn't block taps.
  [[nodiscard]] static SharedGuard ShowRunner();

  static bool IsAtUIState(std::string_view state);  // "END_MATCH_*": any state with that prefix
  template <class States = StateList>
  static bool IsAtOneOfTheseStates(const States& states) {
    return std::ranges::any_of(states, [](std::string_view state) { return IsAtUIState(state); });
  }
  template <class States = StateList>
  static bool IsAtAnyUIState(const States& states) {
    return IsAtOneOfTheseStates(states);
  }
  static bool IsOnTop(std::string_view state);  // no popup covers it, not even one for errors
  static bool IsWaitingForBattle();             // the player has pressed FIGHT, and paid; the battle still loads
  static bool IsStatBoostState();
  static bool IsAtAnyAllianceScreenUIStateOnly();  // other states may be shown, too
  static const std::vector<std::string_view>& GetAllianceUIStates();
  static bool IsAnyAllianceWarsBaseLayerState(std::string_view state);  // whether or not it is shown

  // Nothing else is shown, apart from the loading overlay.
  static bool IsAtStateOnly(std::string_view state);
  static bool IsAtHomeScreenUIStateOnly();
  template <class States = StateList>
  static bool IsAtOneOfTheseStatesOnly(const States& states) {  // in any letter case
    const std::string_view only = OnlyState();
    return !only.empty() &&
           std::ranges::any_of(states, [&](std::string_view state) { return IsSameName(only, state); });
  }

  // Shows a message on layer 1 to 4, instead of what is shown there: MessageBox({.Title = title, .Message = message}).
  static void MessageBox(GenericMessagePopupData data, int32_t selectedLayer = 1);

  static std::string GetActiveStateOnLayer(int32_t layer);        // "" if there is none
  static Engine::Any GetContextForState(std::string_view state);  // of a state that shows
  static int32_t IsAtOnLayer(std::string_view state);             // where the state belongs; -1: nowhere
  static std::string GetStateOnHigherLayer();                     // of the states that show
  static std::string GetStateOnHigherLayer(const std::vector<std::string>& states);
  // Returns a callback that leads back to the layer's current state, or an empty one if the layer shows nothing.
  static Engine::Callback<void()> CreateChangeToCurrentStateAction(int32_t layer);

 private:
  static std::string_view OnlyState();  // "": none, or several
  static bool IsSameName(std::string_view a, std::string_view b);
};

}  // namespace Quib
