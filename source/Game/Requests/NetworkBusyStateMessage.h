#pragma once

namespace Quib {

struct NetworkBusyStateMessage {  // a request takes longer than players like to wait, or does so no more
  bool Busy = false;
};

}  // namespace Quib
