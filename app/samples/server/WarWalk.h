#pragma once

#include <functional>
#include <iosfwd>

namespace Quib::Samples {

class SampleServer;

// A player at home founds an alliance and leads it through a whole war, by his hands. `look` hears of each screen on his
// way; one that doesn't come is an error. His battle is told to `out`.
void WalkThroughWar(SampleServer& server, const std::function<void()>& look, std::ostream& out);

}  // namespace Quib::Samples
