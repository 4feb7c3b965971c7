#pragma once

#include <string>

namespace Quib {

inline constexpr const char* TheWayHome = "start";  // from a new phone's first start: comes before all others

// Plays a recording of Assets/Samples/tours in the game that is running, frame by frame to its end. Tells which command
// has failed, and where; "" when none has.
std::string PlayTour(const std::string& name);

}  // namespace Quib
