#include "source/Common/Util/MinMaxRangeData.h"

namespace Quib {

DESCRIBE(MinMaxRangeData, void, Min, Max);

}  // namespace Quib
