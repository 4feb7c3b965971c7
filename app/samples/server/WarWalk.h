#pragma once

#include <functional>
#include <iosfwd>
#include <string>

namespace Quib::Samples {

class SampleServer;

// A player at home founds an alliance and leads it through a whole war, by taps. `look` is called on each screen on the
// way; a screen that doesn't come is an error. The battle is told to `out`.
void WalkThroughWar(SampleServer& server, const std::function<void()>& look, std::ostream& out);
void TapWarNode(const std::string& id);  // on the map that he sees

}  // namespace Quib::Samples
