/*
 * Registers the component and its authored flag; HandleClick passes clicks on to an empty
 * OnPointerClick.
 */
#include "source/Common/Components/Unused/PandrelClickNotifier.h"

namespace Quib {

DESCRIBE(PandrelClickNotifier, Engine::Component, AddNotifierToChildren);

}  // namespace Quib
