#include "source/Common/Util/RectOffsetFloat.h"

namespace Quib {

DESCRIBE(RectOffsetFloat, void, top, bottom, left, right);

}  // namespace Quib
