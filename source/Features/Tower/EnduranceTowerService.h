#pragma once

#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/Campaign/IStageInfo.h"

namespace Quib {

class EnduranceTowerState;

// The endurance towers, how far the player has come in them, and his battles there.
class EnduranceTowerService : public BattleServiceBase {
 public:
  using BattleServiceBase::BattleServiceBase;
  void Initialize() override { Status = EStatus::Ready; }
  using Started = Engine::Callback<void(const Client::TBattleParameters&)>;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;

  void GetState(const std::string& /*eventId*/,
                Engine::Callback<void(const std::shared_ptr<EnduranceTowerState>&)> /*found*/, Done /*failed*/) {
    Engine::NotBuilt("EnduranceTowerService::GetState");
  }
  void RequestStartBattle(Ids /*attackers*/, const std::string& /*eventId*/, const std::string& /*stageId*/,
                          Started /*started*/, Done /*refused*/) {
    Engine::NotBuilt("EnduranceTowerService::RequestStartBattle");
  }
  void RequestEndBattle(const std::string& /*stageId*/, EndedBattle /*battle*/, RewardsListener /*finished*/) {
    Engine::NotBuilt("EnduranceTowerService::RequestEndBattle");
  }
};

}  // namespace Quib
