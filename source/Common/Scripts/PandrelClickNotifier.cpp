#include "source/Common/Scripts/PandrelClickNotifier.h"

namespace Quib {

DESCRIBE(PandrelClickNotifier, Engine::Component, AddNotifierToChildren);

}  // namespace Quib
