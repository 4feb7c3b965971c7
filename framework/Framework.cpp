#include "framework/Framework.h"

#include "engine/Application.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Locator/Singleton.h"

namespace Morvent {

void AddFramework() {
  static bool isAdded = false;
  if (std::exchange(isAdded, true)) return;
  using Engine::Application;
  // The first of all: whatever starts may need frames.
  Application::AtStart(Engine::StartPhase::Reset, EventProxy::InitializeInstance);
  // At the end in reverse order.
  Application::AtEnd(EventProxy::End);
  Application::AtEnd(Singletons::End);
  Application::AtEnd(Glidan::ServiceFactory::End);
}

}  // namespace Morvent
