#pragma once

#include <map>
#include <set>
#include <string>

namespace Quib {

inline constexpr const char* TheWayHome = "start";  // the first start on a new phone: played before all other tours

// What a tour has shown: each UI state of which a view was there, and whatever reads like the key of a text.
class ScreensSeen {
 public:
  std::set<std::string> States, KeysShown;

  void Look();  // to be called in each frame; takes a picture of each state once it has come in, if pictures are wanted

 private:
  std::map<std::string, float> _since;  // the states of this moment
};

// Plays a recording of Assets/Samples/tours in the running game, frame by frame to its end. Tells which command has
// failed, and where; "" when none has. With `isStubborn` a command that fails is left out, and the tour goes on.
std::string PlayTour(const std::string& name, ScreensSeen& seen, bool isStubborn = false);

}  // namespace Quib
