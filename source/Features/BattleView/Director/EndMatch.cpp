#include "source/Features/BattleView/Director/EndMatch.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Flow/FlowEvents.h"
#include "source/Common/Util/SceneObjectPool.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

void EndMatch(const Battle::BattleEndFlowEvent& end) {
  if (const auto battles = The<BattleFacade>()) battles->BattleInstanceToUpdateSeed = nullptr;
  const auto campaigns = The<CampaignBattleModeFacade>();
  EndMatchMessage message;
  message.EndedBattleInstance = end.EndedBattleInstance;
  message.Stars = end.Stars;
  message.IsSurrender = end.IsSurrender;
  message.WonBattle = end.Stars > 0;
  message.IsCampaignBattle = campaigns && campaigns->CurrentStage;
  message.WonCrate = end.Stars == 3 && !message.IsCampaignBattle;
  Morvent::MessageRouter::RaiseMessage(message);
  SceneObjectPool::ClearAllPools();
}

}  // namespace Quib
