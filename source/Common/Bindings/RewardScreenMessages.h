#pragma once

namespace Quib {

struct RewardScreenBackgroundClickMessage {};  // beside the rewards, or they were scrolled

}  // namespace Quib
