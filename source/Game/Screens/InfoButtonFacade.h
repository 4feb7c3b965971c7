#pragma once

#include "engine/core/Any.h"

namespace Quib {

// Opens the popup with details about a wheel, a product, or a crate of any kind, like a "?" button.
class InfoButtonFacade : public Engine::Object {
 public:
  virtual void ShowInfoPopup(const Engine::Any& thing) const = 0;
  virtual void ShowAllianceInfoPopup(const std::string& allianceId) const = 0;
};

}  // namespace Quib
