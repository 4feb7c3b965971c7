#include "source/Common/Components/PandrelClickNotifier.h"

namespace Quib {

DESCRIBE(PandrelClickNotifier, Engine::Component, AddNotifierToChildren);

}  // namespace Quib
