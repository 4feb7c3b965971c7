#include "source/Common/Scripts/ObjectActivationListener.h"

namespace Quib {

DESCRIBE(ObjectActivationListener, Engine::Component, _setActive);

}  // namespace Quib
