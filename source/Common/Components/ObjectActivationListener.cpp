#include "source/Common/Components/ObjectActivationListener.h"

namespace Quib {

DESCRIBE(ObjectActivationListener, Engine::Component, _setActive);

}  // namespace Quib
