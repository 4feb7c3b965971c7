#pragma once

namespace Morvent {

// Registers the framework's start and end steps for every Engine::Application. Call it before Start; further calls do
// nothing.
void AddFramework();

}  // namespace Morvent
