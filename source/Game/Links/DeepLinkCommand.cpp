#include "source/Game/Links/DeepLinkCommand.h"

#include <algorithm>
#include <array>
#include <map>

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UISceneBinder.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::UIManager;

// States that a link must not open: a locked screen can be unlocked only by the code that has locked it, and the popup
// for rewards needs rewards to show.
static bool IsClosedToLinks(const std::string& state) {
  using State = UIStateConstants;
  static constexpr std::array<std::string_view, 10> closed{
      State::BLOCKER,       State::BLOCKER_LOADING,       State::LOADING_01,
      State::LOADING_INTRO, State::LOADING_ALLIANCE_WARS, State::FORCE_UPDATE,
      State::PLAYER_BANNED, State::GIFT_GRAB_HIT_BLOCKER, State::REWARD_TOOLTIP_BACKGROUND_BLOCKER,
      State::CRATES_REWARD};
  return std::ranges::find(closed, state) != closed.end();
}

// The layer of the developers' menu, which stays as it is.
static int32_t HighestLayer() {
  int32_t highest = 0;
  for (const auto& [state, layer] : UIManager::Instance().PossibleStateMap) highest = std::max(highest, layer);
  return highest;
}

void ClosePopups(const std::map<int32_t, std::string>& wanted) {
  for (int32_t layer = 1, highest = HighestLayer(); layer < highest; ++layer) {
    if (!wanted.contains(layer)) UIManager::Instance().DisableLayer(layer);
  }
}

void SetUiStatesCommand::Run() {
  // A state that needs a context can't use the text of a link: it would show nothing, and might never close.
  const bool isFilled = !_context.IsNone() && !_context.Is<std::string>();
  std::map<int32_t, std::string> wanted{{0, UIStateConstants::HOME}};
  for (const auto& [state, layer] : UIManager::Instance().PossibleStateMap) {
    const auto isIt = [&](const std::string& own) { return Engine::CompareText(own, state, true) == 0; };
    if (std::ranges::none_of(_uiStates, isIt) || IsClosedToLinks(state) || !UISceneBinder::HasScreen(state)) continue;
    if (isFilled || !UISceneBinder::NeedsContext(state)) wanted[layer] = Engine::ToUpper(state);
  }
  wanted.erase(HighestLayer());
  ClosePopups(wanted);  // first, because the way home may show a loading screen
  for (const auto& [layer, state] : wanted) {
    if (_context.IsNone()) {
      UIManager::Instance().ChangeState(state);
    } else {
      UIManager::Instance().ForceState(state, _context);
    }
  }
}

}  // namespace Quib
