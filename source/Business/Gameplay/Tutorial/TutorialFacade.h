#pragma once

#include "engine/core/Object.h"

namespace Quib {

class ITutorialFacade {
 public:
  virtual ~ITutorialFacade() = default;
  virtual bool IsTutorialCompleted() const = 0;  // the first one; and no step of another is being played
};

// What the rest of the game asks about the tutorial.
class TutorialFacade : public Engine::Object, public ITutorialFacade {
 public:
  bool IsTutorialCompleted() const override;
};

}  // namespace Quib
