#include "source/Game/Links/DeepLinkCommand.h"

#include <algorithm>
#include <array>
#include <map>

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UISceneBinder.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

// A link must not open these states: only what has locked the screen can free it again, and only what brings rewards
// can fill their popup.
static bool IsClosedToLinks(const std::string& state) {
  using State = UIStateConstants;
  static constexpr std::array<std::string_view, 10> closed{
      State::BLOCKER,       State::BLOCKER_LOADING,       State::LOADING_01,
      State::LOADING_INTRO, State::LOADING_ALLIANCE_WARS, State::FORCE_UPDATE,
      State::PLAYER_BANNED, State::GIFT_GRAB_HIT_BLOCKER, State::REWARD_TOOLTIP_BACKGROUND_BLOCKER,
      State::CRATES_REWARD};
  return std::ranges::find(closed, state) != closed.end();
}

void SetUiStatesCommand::Run() {
  auto& manager = Morvent::UIManager::Instance();
  std::map<int32_t, std::string> wanted{{0, UIStateConstants::HOME}};
  int32_t highest = 0;  // the layer of the developers' menu, which stays as it is
  for (const auto& [state, layer] : manager.PossibleStateMap) {
    highest = std::max(highest, layer);
    const auto isIt = [&](const std::string& own) { return Engine::CompareText(own, state, true) == 0; };
    if (std::ranges::none_of(_uiStates, isIt) || IsClosedToLinks(state) || !UISceneBinder::HasScreen(state)) continue;
    if (!_context.IsNone() || !UISceneBinder::NeedsContext(state)) wanted[layer] = Engine::ToUpper(state);
  }
  for (int32_t layer = 0; layer < highest; ++layer) {
    const auto state = wanted.find(layer);
    if (state == wanted.end()) {
      manager.DisableLayer(layer);
    } else if (_context.IsNone()) {
      manager.ChangeState(state->second);
    } else {
      manager.ForceState(state->second, _context);
    }
  }
}

}  // namespace Quib
