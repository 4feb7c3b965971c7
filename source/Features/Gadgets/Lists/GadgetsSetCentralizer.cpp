#include "source/Features/Gadgets/Lists/GadgetsSetCentralizer.h"

namespace Quib {

DESCRIBE(GadgetsSetCentralizer, ScrollRectItemCentralizer);

}  // namespace Quib
