#pragma once

#include "engine/scene/Component.h"

namespace Kestrix::Pandrel {

// Settings in scenes of the tool.

struct AutomationRunner : Engine::Component {
  static constexpr const char* UndefinedCrashReason = "UNDEFINED";
  bool _dontDestroyOnLoad = false;
  Engine::Ref<Engine::SceneObject> _frameSynchMarkerCanvas;
  DESCRIBED(AutomationRunner)
};
struct PandrelAutoInteract : Engine::Component {
  float _interactDelaySeconds = 1;
  DESCRIBED(PandrelAutoInteract)
};

}  // namespace Kestrix::Pandrel
