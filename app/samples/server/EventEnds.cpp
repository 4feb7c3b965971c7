#include "app/samples/server/EventEnds.h"

namespace Quib::Samples {

std::vector<EventEnds::Deed>& EventEnds::All() {
  static std::vector<Deed> all;
  return all;
}

void MoveEndsOfEvents(Visit& visit, int64_t by) {
  for (const EventEnds::Deed move : EventEnds::All()) move(visit, by);
}

}  // namespace Quib::Samples
