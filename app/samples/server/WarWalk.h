#pragma once

#include <functional>
#include <iosfwd>
#include <string>

namespace Quib::Samples {

class SampleServer;

// Lets a player at home found an alliance and lead it through a whole war, by taps. `look` is called on each screen;
// throws if a screen doesn't appear. Describes the battle in `out`.
void WalkThroughWar(SampleServer& server, const std::function<void()>& look, std::ostream& out);
void TapWarNode(const std::string& id);  // on the map that is shown

}  // namespace Quib::Samples
