#include "app/samples/server/EventEnds.h"

namespace Quib::Samples {

std::vector<EventEnds::Action>& EventEnds::All() {
  static std::vector<Action> all;
  return all;
}

void MoveEndsOfEvents(ServerCall& call, int64_t by) {
  for (const EventEnds::Action move : EventEnds::All()) move(call, by);
}

}  // namespace Quib::Samples
