#pragma once

#include <memory>

#include "engine/core/Type.h"

namespace Quib {

struct GachaDrop;
struct GachaImpl;
class GIGacha;

// The game's side of the gacha wheels.
class GachaFacade : public Engine::Object {
 public:
  NESTED_ENUM(ESpinStatus, Spinning = 0, SpinFail = 1, Ready = 2, Skip = 3)

  virtual bool GachaLocked() const;  // a spin is under way
  // The first of the drops that wait for their reveal, which stays there; none: null.
  virtual std::shared_ptr<GachaDrop> GetNextPendingDropFeedback() const;

  // The wheel that stands under a tag now, and how it looks; null: there is none.
  std::shared_ptr<GIGacha> GetGachaByTag(const std::string& tag) const;
  std::shared_ptr<GachaImpl> GetGachaImplByTag(const std::string& tag) const;
  void SelectGacha(const std::string& tag);
};

}  // namespace Quib
