#pragma once

#include "engine/scene/Component.h"

namespace Morvent {

// Takes its object out on platforms that it is not meant for.
class PlatformDependentComponent : public Engine::Component {
 public:
  bool DisableObjectOnRuntime = true, DestroyObjectOnRuntime = false, RemoveComponentOnRuntime = false;
  bool RemoveOnBuild = false;      // of an asset, when the content for a platform is made
  bool All = false, None = false;  // buttons: set or clear all that follow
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
