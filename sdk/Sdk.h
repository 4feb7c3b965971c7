#pragma once

namespace Kestrix {

// Has the publisher's SDK start and end with each Engine::Application. Call it before the first Start; a second call
// does nothing.
void AddSdk();

}  // namespace Kestrix
