#include "source/Game/Links/DeepLinkCommand.h"

#include <algorithm>
#include <map>

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

void SetUiStatesCommand::Run() {
  auto& manager = Morvent::UIManager::Instance();
  std::map<int32_t, std::string> wanted{{0, UIStateConstants::HOME}};
  int32_t highest = 0;  // that layer is the developers'
  for (const auto& [state, layer] : manager.PossibleStateMap) {
    highest = std::max(highest, layer);
    if (std::ranges::any_of(_uiStates, [&](const auto& own) { return Engine::CompareText(own, state, true) == 0; })) {
      wanted[layer] = Engine::ToUpper(state);
    }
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
