#include "engine/core/Routine.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsTeamSelection.h"
#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"
#include "source/Features/BattleModes/BaseRetryBattleStrategy.h"
#include "source/Features/BattleModes/BattleRetryMessages.h"
#include "source/Features/Teams/SynergyManager.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

// Resumes an attack as soon as its node is known.
class RetryBattleAllianceWarsStrategy : public BaseRetryBattleStrategy {
 public:
  using BaseRetryBattleStrategy::BaseRetryBattleStrategy;

 protected:
  void ProcessData() override {
    StartStep(_war);
    _wars->Evaluate(Engine::Bind(this, [this](const auto&) { Engine::Routines::Start(SetUpAttack()); }),
                    Engine::Bind<&RetryBattleAllianceWarsStrategy::GiveUp>(this), true);
  }
  void StartBattle() override { _wars->OnStartNodeAttackSuccess(BattleParameters); }

 private:
  static constexpr uint8_t _war = 1;

  // Errors are shown elsewhere. Without one, the enemy, the alliance or the war no longer exists.
  void GiveUp(const Client::ErrorResponse* error) {
    if (!error) {
      UIManagerUtils::MessageBox(
          {.Title = "retry_battle_popup_error_title", .Message = "retry_battle_popup_error_text"});
    }
    MessageRouter::RaiseMessage(AbortRetryBattleMessage());
  }

  Engine::Routine SetUpAttack() {
    co_await Engine::Until([this] { return _teams->GetSynergyManager()->IsDataProviderInitialized(); });
    const auto map = _wars->GetMapData(BattleData.EnemyAllianceId().value_or(""));
    const auto node = map ? map->GetNode(BattleData.NodeId().value_or("")) : nullptr;
    const auto context = node ? _wars->SetupNodeAttack(*node) : nullptr;
    if (!context) co_return GiveUp(nullptr);
    _teams->SetupContext(context);
    MessageRouter::RaiseMessage(ProcessDataStepFinishedMessage{_war});
  }

  Engine::Ref<AllianceWarsFacade> _wars = ServiceLookup();
  Engine::Ref<TeamSelectionFacade> _teams = ServiceLookup();
};
static const BaseRetryBattleStrategy::Entry<RetryBattleAllianceWarsStrategy> _entry(
    Client::TEBattleType::ALLIANCE_WARS);

}  // namespace Quib
