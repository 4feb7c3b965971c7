#include "source/Common/Bindings/ReleaseBinding.h"

namespace Quib {

DESCRIBE(ReleaseBinding, CommandBinding);

}  // namespace Quib
