#pragma once

#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/Campaign/IStageInfo.h"

namespace Quib {

class ZaphEventInfo;
class ZaphEventStageInfo;

// The alliance's Zaph events, their stages and battles.
class ZaphEventServiceOnline : public BattleServiceBase {
 public:
  using BattleServiceBase::BattleServiceBase;
  void Initialize() override { Status = EStatus::Ready; }
  using Started = Engine::Callback<void(const Client::TBattleParameters&)>;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;

  void RequestStartMatch(Ids /*attackers*/, const std::string& /*eventId*/, const std::string& /*stageId*/,
                         Started /*started*/, Done /*refused*/) {
    Engine::NotBuilt("ZaphEventServiceOnline::RequestStartMatch");
  }
  void RequestEndMatch(const std::string& /*stageId*/, EndedBattle /*battle*/, RewardsListener /*finished*/) {
    Engine::NotBuilt("ZaphEventServiceOnline::RequestEndMatch");
  }
};

}  // namespace Quib
