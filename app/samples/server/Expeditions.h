#pragma once

namespace Quib::Samples {

struct ExpeditionPause {  // of all players
  bool IsOn = false;      // the event in which characters collect rewards by themselves is switched off
};

}  // namespace Quib::Samples
