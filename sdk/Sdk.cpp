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
  // End steps run in reverse order: the worker ends first, while the services used by its jobs still exist.
  Application::AtEnd(KestrixServiceFactory::End);
  Application::AtEnd([] {
    if (auto work = KestrixServiceFactory::GetServiceIfExists<BackgroundWork>()) work->GracefulShutdown();
  });
}

}  // namespace Kestrix
