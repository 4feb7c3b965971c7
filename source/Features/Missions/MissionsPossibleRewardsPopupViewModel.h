#pragma once

namespace Quib {

// Shows what an idle mission can bring.
class MissionsPossibleRewardsPopupViewModel {
 public:
  struct PopupCloseMessage {};
};

}  // namespace Quib
