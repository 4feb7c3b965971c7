#pragma once

#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "source/Game/Services/CallListeners.h"

namespace Quib {

namespace Client {
struct TCampaignInfo;
}
class GameItemService;

// Loads the models that the catalogue lacks for the campaigns in the server's list.
class CampaignModelsRequester : public Engine::Object {
 public:
  using List = std::vector<Client::TCampaignInfo>;

  explicit CampaignModelsRequester(Engine::Ref<GameItemService> gameItemService)
      : _gameItemService(std::move(gameItemService)) {}
  Engine::Routine RequestCampaignModels(List campaigns, RequestQueue priority);
  std::vector<std::string> InvalidOf(const List& campaigns) const;  // the ids of incomplete campaigns

 private:
  template <class T>
  bool Has(const std::string& id) const;                         // the catalogue has it as a T
  bool IsComplete(const Client::TCampaignInfo& campaign) const;  // the catalogue has all its parts

  Engine::Ref<GameItemService> _gameItemService;
};

}  // namespace Quib
