#pragma once

#include "engine/core/Error.h"

namespace Quib {

// Finds players whose crates may be raided.
class MatchMakingFacade : public Engine::Object {
 public:
  bool IsReturningFromRevenge = false;  // until home has heard of it
  void ResetRevengeState() { IsReturningFromRevenge = false; }
  void ResetSearchState() { Engine::NotBuilt("MatchMakingFacade::ResetSearchState"); }  // the next search asks anew

 protected:
  MatchMakingFacade() = default;
};

}  // namespace Quib
