#pragma once

namespace Quib {

struct NetworkBusyStateMessage {  // a request begins to take unusually long, or such a request has ended
  bool Busy = false;
};

}  // namespace Quib
