#include "sdk/Sdk.h"

#include "engine/Application.h"
#include "sdk/core/BackgroundWork.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Packages.h"

namespace Kestrix {

void AddSdk() {
  static bool isAdded = false;
  if (std::exchange(isAdded, true)) return;
  using Engine::Application;
  Application::AtStart(Engine::StartPhase::Registration, Packages::Register);
  Application::AtStart(Engine::StartPhase::Initialisation, Packages::Start);
  // These run in reverse order: the worker ends first, while the services that its jobs use are still there.
  Application::AtEnd(KestrixServiceFactory::End);
  Application::AtEnd([] {
    if (auto work = KestrixServiceFactory::GetServiceIfExists<BackgroundWork>()) work->GracefulShutdown();
  });
}

}  // namespace Kestrix
