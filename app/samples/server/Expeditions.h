#pragma once

namespace Quib::Samples {

struct ExpeditionPause {  // of all players
  bool IsOn = false;      // the event in which characters collect by themselves is off
};

}  // namespace Quib::Samples
