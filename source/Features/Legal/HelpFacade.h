#pragma once

#include "engine/core/Object.h"

namespace Quib {

// Customer support, and the documents that a player may want to read.
class HelpFacade : public Engine::Object {
 public:
  int32_t NotificationCount() const;
  void RequestSupport(bool withData) const;  // withData: the support tickets contain data about the player
  void SetupMetadata() const;
  void ShowTerms() const;
  void ShowPrivacy() const;
};

}  // namespace Quib
