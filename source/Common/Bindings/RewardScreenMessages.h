#pragma once

namespace Quib {

struct RewardScreenBackgroundClickMessage {};  // a tap beside the rewards, or they were scrolled

}  // namespace Quib
