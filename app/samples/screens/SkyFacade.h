#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Quib::Samples {

struct Star {
  std::string Name;
  int32_t LightYears = 0;
};
using StarList = std::vector<std::shared_ptr<Star>>;

// Ten thousand stars, and the wishes made on them.
class SkyFacade : public Engine::Object {
 public:
  SkyFacade();

  Engine::Event<> WishesChanged;
  const StarList& Stars() const { return _stars; }  // sorted by distance, nearest first
  const StarList& Wishes() const { return _wishes; }
  void Wish(const std::shared_ptr<Star>& star);  // one wish per star

 private:
  StarList _stars, _wishes;
};

}  // namespace Quib::Samples
