#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Samples {

// Lets the events go on for longer, as operators do after an outage: the ends that are still to come move on by so many
// milliseconds, best by whole days. Games hear of it when they ask the next time. Offers, missions, the seasons of
// leagues and wars end as ever: the next ones follow at once.
void MoveEndsOfEvents(Visit& visit, int64_t by);

// Each feature adds how those of its events move:
//   static const EventEnds _ends([](Visit& visit, int64_t by) { … });
class EventEnds {
 public:
  using Deed = void (*)(Visit& visit, int64_t by);
  explicit EventEnds(Deed deed) { All().push_back(deed); }

  // `now` counts as the event's dates do.
  template <class Event>
  static void Move(Event& event, int64_t now, int64_t by) {
    for (auto* end : {&event.ClaimDate, &event.EndDate}) {
      if (*end > now) *end = *end + by;
    }
  }

 private:
  friend void MoveEndsOfEvents(Visit& visit, int64_t by);
  static std::vector<Deed>& All();
};

}  // namespace Quib::Samples
