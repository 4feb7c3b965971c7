#pragma once

#include <functional>
#include <iosfwd>

namespace Quib::Samples {

class SampleServer;

// A player at home founds an alliance and leads it through a whole war, by taps. `look` is called on each screen on the
// way; a screen that doesn't come is an error. The battle is told to `out`.
void WalkThroughWar(SampleServer& server, const std::function<void()>& look, std::ostream& out);

}  // namespace Quib::Samples
