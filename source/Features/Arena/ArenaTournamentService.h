#pragma once

#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/Campaign/IStageInfo.h"

namespace Quib {

class ArenaTournamentInfo;
enum class ETournamentState : int32_t;

ENUM(ETournamentUpdateType, State = 0, Leaderboard = 1);

// Arena tournaments, the player's part in them, and his battles there.
class ArenaTournamentService : public BattleServiceBase {
 public:
  using BattleServiceBase::BattleServiceBase;
  void Initialize() override { Status = EStatus::Ready; }
  using Started = Engine::Callback<void(const Client::TBattleParameters&)>;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  using Tournament = std::shared_ptr<ArenaTournamentInfo>;

  Engine::Event<const Tournament&, ETournamentUpdateType> OnTournamentUpdated;
  Engine::Event<> OnTournamentListChanged;  // there are others now

  std::vector<Tournament> GetAllTournaments() const {
    Engine::NotBuilt("ArenaTournamentService::GetAllTournaments");
  }
  // None: unknown.
  std::shared_ptr<ArenaTournamentInfo> GetTournamentById(const std::string& /*id*/) {
    Engine::NotBuilt("ArenaTournamentService::GetTournamentById");
  }
  ETournamentState GetState(const ArenaTournamentInfo& /*tournament*/) {
    Engine::NotBuilt("ArenaTournamentService::GetState");
  }
  void RequestStartBattle(Ids /*attackers*/, const std::string& /*eventId*/, const std::string& /*targetId*/,
                          Started /*started*/, Done /*refused*/) {
    Engine::NotBuilt("ArenaTournamentService::RequestStartBattle");
  }
  void RequestFinishBattle(const std::string& /*tournamentId*/, EndedBattle /*battle*/, Done /*answered*/) {
    Engine::NotBuilt("ArenaTournamentService::RequestFinishBattle");
  }
};

}  // namespace Quib
