#pragma once

#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

class EnduranceTowerState;
class InventoryService;
struct EnduranceTowerEvaluation;

// Who is to be revived, and what the player pays for it.
struct EnduranceTowerHeal {
  bool IsPredefinedAttacker = false;  // the tower has lent him
  std::string CharacterId, EventId, ItemId;
  int16_t ReviveCounter = 0;  // how often the character was revived, which sets the price
};

// The endurance towers, how far the player has come in them, and his battles there. In a battle nobody is asked how a
// tower stands, and nobody called back.
class EnduranceTowerService : public BattleServiceBase {
 public:
  EnduranceTowerService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService)
      : BattleServiceBase(parent), _inventoryService(std::move(inventoryService)) {}
  void Initialize() override { Status = EStatus::Ready; }
  using Id = const std::string&;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  using State = std::shared_ptr<EnduranceTowerState>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  void Evaluate(bool sendConfig, Engine::Callback<void(const EnduranceTowerEvaluation&)> told, Done failed);
  void GetState(Id eventId, Engine::Callback<void(const State&)> told, Done failed);
  void RequestHeal(const EnduranceTowerHeal& heal, Done healed, Done failed);
  void RequestClaimStash(Id eventId, Id stageId, Engine::Callback<void(const Drops&, const State&)> claimed,
                         Done failed);

  using Started = Engine::Callback<void(const Client::TBattleParameters&)>;
  void RequestStartBattle(Ids attackers, Id eventId, Id stageId, Started started, Done refused);
  void RequestEndBattle(EndedBattle battle, RewardsListener finished, Done failed);
  void ForceInDevelopmentError();  // the player is told of an invalid battle, without one

 private:
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
