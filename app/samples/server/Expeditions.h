#pragma once

namespace Quib::Samples {

struct ExpeditionPause {  // of the world
  bool IsOn = false;      // there is no event in which characters collect by themselves
};

}  // namespace Quib::Samples
