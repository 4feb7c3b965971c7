#pragma once

namespace Quib {

struct AbortRetryBattleMessage {};  // the interrupted battle can't be set up again

}  // namespace Quib
