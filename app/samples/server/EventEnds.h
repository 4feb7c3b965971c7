#pragma once

#include "app/samples/server/Endpoint.h"

namespace Quib::Samples {

// Extends the events, as operators do after an outage: moves all future ends by this many milliseconds, preferably
// whole days. Games learn of it when they next request the events. Offers, missions, league seasons and wars keep their
// ends, because the next ones follow at once.
void MoveEndsOfEvents(ServerCall& call, int64_t by);

// Each feature registers how to extend its events:
//   static const EventEnds _ends([](ServerCall& call, int64_t by) { … });
class EventEnds {
 public:
  using Action = void (*)(ServerCall& call, int64_t by);
  explicit EventEnds(Action action) { All().push_back(action); }

  // `now` is relative to the same moment as the event's dates.
  template <class Event>
  static void Move(Event& event, int64_t now, int64_t by) {
    for (auto* end : {&event.ClaimDate, &event.EndDate}) {
      if (*end > now) *end = *end + by;
    }
  }

 private:
  friend void MoveEndsOfEvents(ServerCall& call, int64_t by);
  static std::vector<Action>& All();
};

}  // namespace Quib::Samples
