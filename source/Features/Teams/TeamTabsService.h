#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TTeamsEvaluateResponse;
}
class Team;
struct TeamTabConfigWrapper;

// Loads and saves the player's teams on the server. The player sees a failure before the caller is informed.
class TeamTabsService : public IClientSubService {
 public:
  using Teams = std::vector<std::shared_ptr<Team>>;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  using Config = std::shared_ptr<TeamTabConfigWrapper>;

  explicit TeamTabsService(ClientServices& parent);
  void Initialize() override { Status = EStatus::Ready; }

  // `done` always receives the same object, updated by the response.
  void RequestGetTeams(bool wantConfig, Engine::Callback<void(const Config&)> done, Done failed);
  // Sends the teams' changes, and updates the teams by the response.
  void RequestSaveTeams(const Teams& teams, Done saved, FailureListener failed = {});
  void RequestDeleteTeams(Ids teamIds, Done deleted, FailureListener failed = {});
  void RequestEvaluateTeams(Engine::Callback<void(const Client::TTeamsEvaluateResponse&)> done,
                            FailureListener failed = {});
  // `actionType` is one of the constants in TeamParameters.
  void TrackTeamActionAnalytics(const Team& team, const std::string& actionType) const;

 private:
  std::string SourceOf(const Team& team) const;

  Config _configWrapper;
};

}  // namespace Quib
