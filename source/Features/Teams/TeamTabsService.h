#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TTeamsEvaluateResponse;
}
class Team;
struct TeamTabConfigWrapper;

// The player's saved teams, as the server keeps them. Failures are reported before the caller hears of them.
class TeamTabsService : public IClientSubService {
 public:
  using Teams = std::vector<std::shared_ptr<Team>>;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  using Config = std::shared_ptr<TeamTabConfigWrapper>;

  explicit TeamTabsService(ClientServices& parent);
  void Initialize() override { Status = EStatus::Ready; }

  // Each answer brings the same object up to date.
  void RequestGetTeams(bool wantConfig, Engine::Callback<void(const Config&)> done, Done failed);
  // Sends what has changed of them, and takes over what the server makes of it.
  void RequestSaveTeams(const Teams& teams, Done saved, FailureListener failed = {});
  void RequestDeleteTeams(Ids teamIds, Done deleted, FailureListener failed = {});
  void RequestEvaluateTeams(Engine::Callback<void(const Client::TTeamsEvaluateResponse&)> done,
                            FailureListener failed = {});
  void TrackTeamActionAnalytics(const Team& team, const std::string& actionType) const;  // an action of TeamParameters

 private:
  std::string SourceOf(const Team& team) const;

  Config _configWrapper;
};

}  // namespace Quib
