#pragma once

#include <deque>
#include <map>
#include <set>
#include <string>

#include "client/QuibPlatformFacade.h"

namespace Quib {

inline constexpr const char* TheWayHome = "start";  // the first start on a new phone: played before all other tours

// What a tour has shown: each UI state of which a view was there, whatever reads like the key of a text, and buttons of
// which only a corner hears the tap.
class ScreensSeen {
 public:
  std::set<std::string> States, KeysShown, DeafButtons;

  void Look();  // to be called in each frame; takes a picture of each state once it has come in, if pictures are wanted

 private:
  std::map<std::string, float> _since;  // the states of this moment
};

// Finds a game that floods its server: because an answer leads to the same call again, say.
class CallRate : public Engine::Object {
 public:
  static constexpr size_t MostPerSecond = 20;  // of equal calls: many things may each be asked about at once
  std::string Flood;                           // the first one that went out more often; "": none

  void Follow();  // listens to the running game; to be called again after each start

 private:
  using Facade = Client::QuibPlatformFacade;
  void Count(Engine::Ref<Client::Request> request, Client::ERequestQueueMode mode,
             Facade::RequestQueueUpdateAction action);

  // Of the last second, by path and content.
  std::map<std::pair<std::string, Engine::Bytes>, std::deque<double>> _times;
  Engine::Ref<Facade> _followed;
};

// Plays a recording of Assets/Samples/tours in the running game, frame by frame to its end. Tells which command has
// failed, and where, or which call has flooded the server; "" when all went well. With `isStubborn` a command that
// fails is left out, and the tour goes on.
std::string PlayTour(const std::string& name, ScreensSeen& seen, bool isStubborn = false);

}  // namespace Quib
