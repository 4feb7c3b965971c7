#pragma once

#include <memory>

namespace Quib {

// What lasts as long as anybody holds it, be it a scope or a callback that waits for the server.
using Held = std::shared_ptr<void>;

}  // namespace Quib
