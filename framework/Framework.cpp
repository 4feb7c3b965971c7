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
  // Registered first, since other start steps may need frames.
  Application::AtStart(Engine::StartPhase::Reset, EventProxy::InitializeInstance);
  // The end steps run in reverse order.
  Application::AtEnd(EventProxy::End);
  Application::AtEnd(Singletons::End);
  Application::AtEnd(Glidan::ServiceFactory::End);
}

}  // namespace Morvent
