#pragma once

#include "engine/core/Object.h"
#include "source/Battle/Common/CustomFloat.h"

namespace Quib {

// By how much each promotion makes a character stronger.
class PromotionDataProvider : public Engine::Object {
 public:
  static constexpr const char* File = "_promotion";

  PromotionDataProvider();
  const Battle::CustomFloatArray& GetPromotionMultipliers() const { return _promotionMultipliers; }  // by level

 private:
  Battle::CustomFloatArray _promotionMultipliers;
};

}  // namespace Quib
