#pragma once

#include <memory>

#include "engine/core/Type.h"

namespace Quib {

struct GachaDrop;

// The game's side of the gacha wheels.
class GachaFacade : public Engine::Object {
 public:
  NESTED_ENUM(ESpinStatus, Spinning = 0, SpinFail = 1, Ready = 2, Skip = 3)

  virtual bool GachaLocked() const;  // a spin is under way
  // The first of the drops that wait for their reveal, which stays there; none: null.
  virtual std::shared_ptr<GachaDrop> GetNextPendingDropFeedback() const;
};

}  // namespace Quib
