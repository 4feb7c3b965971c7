#pragma once

#include "engine/core/Routine.h"

namespace Quib {

// A part of what happens between the first frame and home.
struct ILoadingStep : Engine::Object {
  virtual Engine::Routine Start() = 0;
};

// Messages: the loading screen shows the step by the name of its class, which is a key of a text.
struct LoadingStepStartedMessage {
  Engine::Ref<ILoadingStep> Step;
};
struct LoadingStepFinishedMessage {
  Engine::Ref<ILoadingStep> Step;
};

// A step that sends messages when it begins and ends.
class BaseLoadingStep : public ILoadingStep {
 public:
  Engine::Routine Start() final;

 protected:
  virtual Engine::Routine StartStep() = 0;
};

}  // namespace Quib
