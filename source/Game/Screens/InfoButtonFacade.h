#pragma once

#include "engine/core/Any.h"

namespace Quib {

// Opens the popup that tells more about a thing, as a "?" button does: a wheel, a product, a crate of any kind.
class InfoButtonFacade : public Engine::Object {
 public:
  virtual void ShowInfoPopup(const Engine::Any& thing) const = 0;
  virtual void ShowAllianceInfoPopup(const std::string& allianceId) const = 0;
};

}  // namespace Quib
