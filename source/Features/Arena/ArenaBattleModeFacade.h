#pragma once

#include "engine/core/Error.h"
#include "source/Features/Campaign/IStageInfo.h"

namespace Quib {

namespace Client {
struct TBattleParameters;
}
class ArenaTournamentInfo;

// The battles of a tournament, from the choice of the rival to the score.
class ArenaBattleModeFacade : public Engine::Object {
 public:
  Engine::Event<> OnEndMatchResponse;  // the server has counted the battle

  // Begins the battle, also one that goes on after a break.
  void OnStartMatchSuccess(const Client::TBattleParameters& /*parameters*/) {
    Engine::NotBuilt("ArenaBattleModeFacade::OnStartMatchSuccess");
  }
  void SetCurrentTournamentInfo(std::shared_ptr<ArenaTournamentInfo> /*tournament*/) {
    Engine::NotBuilt("ArenaBattleModeFacade::SetCurrentTournamentInfo");
  }
  std::shared_ptr<ArenaTournamentInfo> GetCurrentTournamentInfo() {
    Engine::NotBuilt("ArenaBattleModeFacade::GetCurrentTournamentInfo");
  }
};

}  // namespace Quib
