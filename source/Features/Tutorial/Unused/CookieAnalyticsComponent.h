#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Reports to analytics at which tutorial step the player was asked for consent, and gave it.
class CookieAnalyticsComponent : public Engine::Component {
 public:
  void OnCookieMessageShow();
  void OnCookieMessageHide();
  DESCRIBED(CookieAnalyticsComponent)
};

}  // namespace Quib
