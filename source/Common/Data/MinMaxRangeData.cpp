/*
 * Describes a range by its two bounds, without a base type.
 */
#include "source/Common/Data/MinMaxRangeData.h"

namespace Quib {

DESCRIBE(MinMaxRangeData, void, Min, Max);

}  // namespace Quib
