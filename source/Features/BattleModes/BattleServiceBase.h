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

// How a battle has ended, as its mode reports it. BattleFacade::EndOf makes it.
struct EndedBattle {
  using Strengths = std::vector<std::shared_ptr<GICharacterAttributeData>>;
  std::shared_ptr<Battle::BattleInstance> Instance;
  int32_t Stars = 0;
  Client::TBattleFinishFlow Flow = Client::TBattleFinishFlow::REGULAR;
  Strengths Attackers, Defenders;  // empty: as the server sent them
  std::map<std::string, int32_t> LeftScoring, RightScoring;
  std::vector<std::string> Achievements;  // achievements that the player has reached
};

// Base of the services of modes with battles. Each mode starts battles with its own call; all report the end with this
// one.
class BattleServiceBase : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  // The running battle as the server has set it up. A resumed battle has new ones.
  Client::TBattleParameters BattleParameters;
  // `mode`: "Campaign", for the log.
  void KeepBattle(std::string_view mode, const Client::TBattleParameters& parameters);
  // While a battle's scene loads, a mode may hold back what it tells of failures.
  virtual void PauseErrorNotification() {}
  virtual void ResumeErrorNotification() {}

 protected:
  // The server replays the battle. If it gets another result, the error that the player sees names this battle. An end
  // that has counted though its answer was lost is `done`, with an empty answer.
  void EndBattleRequest(EndedBattle battle, CallRules rules, AnswerListener<Client::TBattleResume> done,
                        FailureListener failed = {});
};

}  // namespace Quib
