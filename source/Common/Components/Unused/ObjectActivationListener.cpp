/*
 * Registers the component with its one authored event, raised with true on enabling and false on
 * disabling.
 */
#include "source/Common/Components/Unused/ObjectActivationListener.h"

namespace Quib {

DESCRIBE(ObjectActivationListener, Engine::Component, _setActive);

}  // namespace Quib
