#include "source/Business/UI/Core/BgColorSet.h"

namespace Quib {

DESCRIBE(BgColorSet, void, Top, Center, Bottom);

}  // namespace Quib
