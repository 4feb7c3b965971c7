#pragma once

#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

class EnduranceTowerState;
struct EnduranceTowerEvaluation;

// The character to revive, and the price.
struct EnduranceTowerHeal {
  bool IsPredefinedAttacker = false;  // the character is lent by the tower
  std::string CharacterId, EventId, ItemId;
  int16_t ReviveCounter = 0;  // how often the character was revived, which sets the price
};

// The endurance towers, the player's state in them, and the battles there. During a battle Evaluate, GetState and
// RequestHeal do nothing, and no callback is called.
class EnduranceTowerService : public BattleServiceBase {
 public:
  using BattleServiceBase::BattleServiceBase;
  void Initialize() override { Status = EStatus::Ready; }
  using Id = const std::string&;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  using State = std::shared_ptr<EnduranceTowerState>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  // isSilent: the player sees no message if it fails.
  void Evaluate(bool sendConfig, bool isSilent, Engine::Callback<void(const EnduranceTowerEvaluation&)> callback,
                Done failed);
  void GetState(Id eventId, Engine::Callback<void(const State&)> callback, Done failed);
  void RequestHeal(const EnduranceTowerHeal& heal, Done healed, Done failed);
  void RequestClaimStash(Id eventId, Id stageId, Engine::Callback<void(const Drops&, const State&)> claimed,
                         FailureListener failed);

  using Started = Engine::Callback<void(const Client::TBattleParameters&)>;
  void RequestStartBattle(Ids attackers, Id eventId, Id stageId, Started started, Done refused);
  void RequestEndBattle(EndedBattle battle, RewardsListener finished, Done failed);
  void ForceInDevelopmentError();  // shows the error of an invalid battle, although there was none
};

}  // namespace Quib
