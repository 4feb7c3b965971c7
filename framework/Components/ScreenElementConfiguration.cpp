#include "framework/Components/ScreenElementConfiguration.h"

namespace Morvent {

DESCRIBE(ScreenElement, void, Element, IsActive);

}  // namespace Morvent
