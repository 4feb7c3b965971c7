#pragma once

#include <string>
#include <vector>

#include "engine/core/Routine.h"

namespace Quib {

namespace Client {
struct TCampaignInfo;
}
class GameItemService;

// Sees to it that the catalogue knows the campaigns that the server lists, with all that they are made of.
class CampaignModelsRequester : public Engine::Object {
 public:
  using List = std::vector<Client::TCampaignInfo>;

  explicit CampaignModelsRequester(Engine::Ref<GameItemService> gameItemService)
      : _gameItemService(std::move(gameItemService)) {}
  Engine::Routine RequestCampaignModels(List campaigns);
  bool IsWhole(const Client::TCampaignInfo& campaign) const;  // the catalogue has all of it

 private:
  template <class T>
  bool Has(const std::string& id) const;  // the catalogue has it, and as this
  std::vector<std::string> InvalidOf(const List& campaigns) const;

  Engine::Ref<GameItemService> _gameItemService;
};

}  // namespace Quib
