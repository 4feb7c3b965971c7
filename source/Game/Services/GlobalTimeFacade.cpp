#include "source/Game/Services/GlobalTimeFacade.h"

#include "source/Common/Util/TimeDiffHelper.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Step _entry(9, [] {  // the facade may exist already, created before its service
  Glidan::ServiceFactory::Instance().Resolve<GlobalTimeFacade>()->SetService(ServiceLookup());
});

int64_t GlobalTimeFacade::ServerTime() const { return _globalTimeService ? _globalTimeService->ServerTime() : -1; }

float GlobalTimeFacade::GetDifferenceInSeconds(int64_t serverTime) const {
  return TimeDiffHelper::GetDifferenceInSeconds(serverTime, ServerTime());
}

void GlobalTimeFacade::SetService(Engine::Ref<GlobalTimeService> globalTimeService) {
  _globalTimeService = std::move(globalTimeService);
}

}  // namespace Quib
