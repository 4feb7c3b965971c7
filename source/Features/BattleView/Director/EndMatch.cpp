#include "source/Features/BattleView/Director/EndMatch.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Flow/FlowEvents.h"
#include "source/Common/Util/SceneObjectPool.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void EndMatch(const Battle::BattleEndFlowEvent& end) {
  if (const auto battles = The<BattleFacade>()) battles->BattleInstanceToUpdateSeed = nullptr;
  Morvent::MessageRouter::RaiseMessage(EndMatchMessage{.EndedBattleInstance = end.EndedBattleInstance,
                                                       .Stars = end.Stars,
                                                       .WonBattle = end.Stars > 0,
                                                       .IsSurrender = end.IsSurrender});
  SceneObjectPool::ClearAllPools();
}

}  // namespace Quib
