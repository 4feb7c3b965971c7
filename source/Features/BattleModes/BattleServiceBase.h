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

// What only the battle's mode knows of its end.
struct EndedBattle {
  using Strengths = std::vector<std::shared_ptr<GICharacterAttributeData>>;
  std::shared_ptr<Battle::BattleInstance> Instance;
  int32_t Stars = 0;
  Client::TBattleFinishFlow Flow = Client::TBattleFinishFlow::REGULAR;
  Strengths Attackers, Defenders;  // empty: as the server sent them
  std::map<std::string, int32_t> LeftScoring, RightScoring;
  std::vector<std::string> Achievements;  // that the player has completed
};

// The service of a mode that is fought: it starts battles, each with its own call, and tells the server how they ended.
class BattleServiceBase : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  // The battle that is fought, as the server set it up. One that goes on after a break has new ones.
  Client::TBattleParameters BattleParameters;
  void KeepBattle(std::string_view mode, const Client::TBattleParameters& parameters);  // the log names it "Campaign"

 protected:
  // The server plays the battle again. When it comes to another end, the player's error tells of this battle.
  void EndBattleRequest(EndedBattle battle, const CallRules& rules, AnswerListener<Client::TBattleResume> done,
                        FailureListener failed = {});
  // The battle has counted already, but the answer was lost. What it brought is on its way to the inventory.
  static bool HasCounted(const Client::ErrorResponse& error);
};

}  // namespace Quib
