#pragma once

namespace Kestrix {

// Makes the publisher's SDK start and end with each Engine::Application. Call it before the first Start; further calls
// do nothing.
void AddSdk();

}  // namespace Kestrix
