#include "source/Features/Gadgets/Lists/Unused/GadgetsSetCentralizer.h"

namespace Quib {

DESCRIBE(GadgetsSetCentralizer, ScrollRectItemCentralizer);

}  // namespace Quib
