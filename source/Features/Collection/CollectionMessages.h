#pragma once

namespace Quib {

struct RosterFilterToggleMessage {
  bool toggleValue = false;  // the panel of filters is open
};

}  // namespace Quib
