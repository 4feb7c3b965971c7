#include "source/Common/Animation/Unused/AnimationEventDispatcherBinding.h"

namespace Quib {

DESCRIBE(AnimationEventDispatcherBinding, CommandBinding, Dispatch);

}  // namespace Quib
