#pragma once

#include "protocol/battle_parameters.h"
#include "protocol/battle_results.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Battle {
class BattleInstance;
}
namespace Client {
struct TBattleResume;  // protocol/battle_finish.h
}
class GICharacterAttributeData;

// The end of a battle, as its mode reports it. Created by BattleFacade::EndOf.
struct EndedBattle {
  using Strengths = std::vector<std::shared_ptr<GICharacterAttributeData>>;
  std::shared_ptr<Battle::BattleInstance> Instance;
  int32_t Stars = 0;
  Client::TBattleFinishFlow Flow = Client::TBattleFinishFlow::REGULAR;
  Strengths Attackers, Defenders;  // empty: as the server sent them
  std::map<std::string, int32_t> LeftScoring, RightScoring;
  std::vector<std::string> Achievements;  // achievements that the player has reached
};

// Base of the services of modes with battles. Each mode has its own call to start a battle; all use this one to end it.
class BattleServiceBase : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  // The running battle as the server has set it up. A resumed battle has new ones.
  Client::TBattleParameters BattleParameters;
  // `mode`: "Campaign", for the log.
  void StoreBattle(std::string_view mode, const Client::TBattleParameters& parameters);
  // While a battle's scene loads, a mode may delay its error messages.
  virtual void PauseErrorNotification() {}
  virtual void ResumeErrorNotification() {}

 protected:
  // The server replays the battle. If its result differs, the error contains the battle, so that it can be logged. If
  // the battle has counted although the response was lost, `done` gets an empty response.
  void EndBattleRequest(EndedBattle battle, CallRules rules, ResponseListener<Client::TBattleResume> done,
                        FailureListener failed = {});
};

}  // namespace Quib
