#pragma once

#include <memory>

namespace Quib {

// Keeps a state, such as a locked screen or a turning wheel, as long as any copy of this pointer exists: in a scope, a
// member, or a callback that waits for the server. The state ends in a destructor, such as that of Engine::Finally.
using SharedGuard = std::shared_ptr<void>;

}  // namespace Quib
