#pragma once

namespace Kestrix {

// What the publisher's SDK does at the start and the end of each Engine::Application. Once per program, before Start; a
// second call does nothing.
void AddSdk();

}  // namespace Kestrix
