#pragma once

#include <deque>
#include <map>
#include <set>
#include <string>

#include "client/QuibPlatformFacade.h"

namespace Quib {

inline constexpr const char* FirstStartTour = "start";  // on a new phone; played before all other tours

// What a tour has shown: each UI state that had a view, texts that look like a missing translation, and buttons that
// ignore a tap on their middle.
class ScreensSeen {
 public:
  std::set<std::string> States, KeysShown, DeafButtons;

  void Look();  // to be called in each frame; takes a picture of each state once it has opened, if pictures are wanted

 private:
  std::map<std::string, float> _since;  // the current states, with the time when they began; -1: already checked
};

// Finds calls that the game sends far too often, for example because each response triggers the same call again.
class CallRate : public Engine::Object {
 public:
  static constexpr size_t MaxPerSecond = 20;  // of identical calls: many items may each need their own at once
  std::string Flood;                          // the first call that exceeded this; "": none

  void Follow();  // listens to the running game; to be called again after each start

 private:
  using Facade = Client::QuibPlatformFacade;
  void Count(Engine::Ref<Client::Request> request, Client::ERequestQueueMode mode,
             Facade::RequestQueueUpdateAction action);

  // The times of the calls in the last second, by path and content.
  std::map<std::pair<std::string, Engine::Bytes>, std::deque<double>> _times;
  Engine::Ref<Facade> _followed;
};

// Plays a recording of Assets/Samples/tours in the running game, frame by frame. Returns which command has failed and
// where, or which call was sent too often; "" if all went well. With `isStubborn` the tour skips commands that fail.
std::string PlayTour(const std::string& name, ScreensSeen& seen, bool isStubborn = false);

}  // namespace Quib
