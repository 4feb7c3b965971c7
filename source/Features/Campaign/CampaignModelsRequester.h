#pragma once

#include <string>
#include <vector>

#include "engine/core/Routine.h"

namespace Quib {

namespace Client {
struct TCampaignInfo;
}
class GameItemService;

// Loads what the catalogue lacks of the campaigns that the server lists.
class CampaignModelsRequester : public Engine::Object {
 public:
  using List = std::vector<Client::TCampaignInfo>;

  explicit CampaignModelsRequester(Engine::Ref<GameItemService> gameItemService)
      : _gameItemService(std::move(gameItemService)) {}
  Engine::Routine RequestCampaignModels(List campaigns);
  bool IsWhole(const Client::TCampaignInfo& campaign) const;  // the catalogue has all its parts

 private:
  template <class T>
  bool Has(const std::string& id) const;  // the catalogue has it as a T
  std::vector<std::string> InvalidOf(const List& campaigns) const;

  Engine::Ref<GameItemService> _gameItemService;
};

}  // namespace Quib
