#include "source/Features/Missions/MissionsAnalyticsController.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Missions/IdleMissionVaultController.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const InitializeInventoryFacade::Step _listen(100, [] {  // after all facades
  MissionsAnalyticsController::Instance().SubscribeOnBeforeViewStateChange();
});

MissionsAnalyticsController::MissionsAnalyticsController() : BaseAnalyticsController("IDLE_MISSION") {}

void MissionsAnalyticsController::TrackIdleMissionOnEnter() const {
  const Engine::Ref<CollectionFacade> collection = ServiceLookup();
  const std::string power = std::to_string(collection->GetCurrentCollectionPower());
  AnalyticsManager::TrackIdleMissionOnEnter(_previousState, StringUtils::ToUnitPresentation(power),
                                            IdleMissionVaultController::GetVaultIconState());
}

}  // namespace Quib
