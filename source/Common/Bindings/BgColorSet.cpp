#include "source/Common/Bindings/BgColorSet.h"

namespace Quib {

DESCRIBE(BgColorSet, void, Top, Center, Bottom);

}  // namespace Quib
