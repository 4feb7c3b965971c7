#pragma once

#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class EventLeaderboardInfo;

// Counts down to the end of an event, then to the end of the time for its rewards. Make it a member of the view model
// whose text it writes.
class EventClock {
 public:
  explicit EventClock(PropertyBinding<std::string>& text, const Engine::Callback<void()>& ended = {});

  static int64_t EndOfState(EventLeaderboardInfo& event);  // server time; 0: it is over. Brings its state up to date
  bool Show(EventLeaderboardInfo& event);                  // false: it is over, and the text is empty
  void Clear();                                            // the text, too

 private:
  PropertyBinding<std::string>& _text;
  ServerCountdown _running, _waiting;
};

}  // namespace Quib
