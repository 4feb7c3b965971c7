#pragma once

#include "engine/scene/Component.h"

namespace Morvent {

// Removes its object on platforms for which it isn't intended.
class PlatformDependentComponent : public Engine::Component {
 public:
  bool DisableObjectOnRuntime = true, DestroyObjectOnRuntime = false, RemoveComponentOnRuntime = false;
  bool RemoveOnBuild = false;      // already when the content is built for a platform
  bool All = false, None = false;  // buttons in the authoring tool: set or clear all flags below
  bool Windows = false, MacOS = false, Linux = false, WebPlayer = false, WebGL = false, iOS = false, Android = false,
       Blackberry = false, Tizen = false, WindowsStore = false, XboxOne = false, PS4 = false, Vita = false,
       Switch = false;

  virtual bool AvailableForCurrentPlatform() const;
  void DoCheck();
  void DoBuildTimeCheck();

  void HandleCreation() override { DoCheck(); }
  void HandleFrame() override;
  void HandleLateFrame() override { DoCheck(); }

 private:
  void SetAll(bool active);
  DESCRIBED(PlatformDependentComponent)
};

}  // namespace Morvent
