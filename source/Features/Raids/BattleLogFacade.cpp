#include "source/Features/Raids/BattleLogFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static Engine::Ref<IBattleLog> Service() { return ServiceLookup(); }

const std::vector<BattleLogFacade::DefenseLog>& BattleLogFacade::GetCachedDefenseLogs() const {
  return Service()->DefenseLogList;
}

Engine::Event<>& BattleLogFacade::OnDefenseLogsRead() const { return Service()->OnDefenseLogsRead; }

void BattleLogFacade::ClaimDefenderReward(const DefenseLog& competitivePlayDefenseLog,
                                          Engine::Callback<void()> failed) {
  const auto show = [](const DefenseLog& claimed) {
    Morvent::MessageRouter::RaiseMessage(RewardDropMessage{.RewardId = "", .Drops = claimed->DefenderRewards});
    Morvent::MessageRouter::RaiseMessage(BattleLogClaimedMessage());
  };
  Service()->ClaimDefenderReward(competitivePlayDefenseLog, show, std::move(failed));
}

}  // namespace Quib
