#include "source/Features/Leaderboards/Info/Unused/LeaderboardScrollableBinding.h"

namespace Quib {

DESCRIBE(LeaderboardScrollableBinding, IndexCenteredPooledScrollableBindingBase);

}  // namespace Quib
