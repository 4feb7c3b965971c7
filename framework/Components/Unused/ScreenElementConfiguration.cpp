#include "framework/Components/Unused/ScreenElementConfiguration.h"

namespace Morvent {

DESCRIBE(ScreenElement, void, Element, IsActive);

}  // namespace Morvent
