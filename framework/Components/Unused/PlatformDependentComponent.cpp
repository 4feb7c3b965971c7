#include "framework/Components/Unused/PlatformDependentComponent.h"

#include "engine/device/Device.h"

namespace Morvent {

DESCRIBE(PlatformDependentComponent, Engine::Component, DisableObjectOnRuntime, DestroyObjectOnRuntime,
         RemoveComponentOnRuntime, RemoveOnBuild, All, None, Windows, MacOS, Linux, WebPlayer, WebGL, iOS, Android,
         Blackberry, Tizen, WindowsStore, XboxOne, PS4, Vita, Switch);

bool PlatformDependentComponent::AvailableForCurrentPlatform() const {
  switch (Engine::Device().Platform) {
    case Engine::Platform::Android:
      return Android;
    case Engine::Platform::Ios:
      return iOS;
    case Engine::Platform::Windows:
      return Windows;
    case Engine::Platform::MacOs:
      return MacOS;
    case Engine::Platform::Linux:
      return Linux;
    case Engine::Platform::Web:
      return WebGL;
    default:
      return false;
  }
}

void PlatformDependentComponent::DoCheck() {
  if (!Engine::Device().IsPlaying || AvailableForCurrentPlatform()) return;
  if (DisableObjectOnRuntime) Owner().SetActive(false);
  if (DestroyObjectOnRuntime) Engine::DestroyNow(Owner());
  if (RemoveComponentOnRuntime) Engine::DestroyNow(this);
}

void PlatformDependentComponent::DoBuildTimeCheck() {
  if (RemoveOnBuild && !AvailableForCurrentPlatform()) Engine::DestroyNow(Owner());
}

void PlatformDependentComponent::HandleFrame() {
  if (std::exchange(All, false)) SetAll(true);
  if (std::exchange(None, false)) SetAll(false);
}

void PlatformDependentComponent::SetAll(bool active) {
  for (bool* platform : {&Windows, &MacOS, &Linux, &WebPlayer, &WebGL, &iOS, &Android, &Blackberry, &Tizen,
                         &WindowsStore, &XboxOne, &PS4, &Vita, &Switch}) {
    *platform = active;
  }
}

}  // namespace Morvent
