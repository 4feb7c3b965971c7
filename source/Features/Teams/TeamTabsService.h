#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class Team;

// The player's saved teams, as the server keeps them.
class TeamTabsService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  void Initialize() override { Status = EStatus::Ready; }
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;

  void RequestSaveTeams(const std::vector<std::shared_ptr<Team>>& /*teams*/, Done /*saved*/,
                        FailureListener /*failed*/ = {}) {
    Engine::NotBuilt("TeamTabsService::RequestSaveTeams");
  }
  void RequestDeleteTeams(Ids /*teamIds*/, Done /*deleted*/, FailureListener /*failed*/ = {}) {
    Engine::NotBuilt("TeamTabsService::RequestDeleteTeams");
  }
};

}  // namespace Quib
