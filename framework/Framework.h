#pragma once

namespace Morvent {

// What the framework does at the start and the end of each Engine::Application. Once per program, before Start; a
// second call does nothing.
void AddFramework();

}  // namespace Morvent
