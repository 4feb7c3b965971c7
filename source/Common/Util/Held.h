#pragma once

#include <memory>

namespace Quib {

// Something that lasts until nobody holds it any more, be it a scope, a member or a callback that waits for the server:
// a locked screen, a turning wheel. Whoever makes it ends it in a destructor, such as Engine::Finally's.
using Held = std::shared_ptr<void>;

}  // namespace Quib
