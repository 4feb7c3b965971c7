#include "source/Game/Catalogue/GameItemFacade.h"

#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<GameItemFacade> _entry(1);

GameItemFacade::GameItemFacade(Engine::Ref<GameItemService> gameItemService)
    : _gameItemService(std::move(gameItemService)) {}

std::shared_ptr<GIModel> GameItemFacade::GetModelById(const std::string& id, GameItemType) const {
  return _gameItemService->GetModelById(id);
}
std::shared_ptr<GIModel> GameItemFacade::GetModelByName(std::string_view name, GameItemType type) const {
  return _gameItemService->GetModelByName(name, type);
}
const GameItemFacade::List<GIModel>& GameItemFacade::GetGameItemsByType(GameItemType type) const {
  return _gameItemService->GetGameItemsByType(type);
}

void GameItemFacade::AddClientSideGameItem(const std::shared_ptr<GIModel>& model) {
  _gameItemService->AddClientSideGameItem(model);
}
void GameItemFacade::AddListModelsReceivedListener(const Engine::Callback<void()>& listener) {
  _gameItemService->OnListModelsReceived.Add(listener);
}
void GameItemFacade::RemoveListModelsReceivedListener(const Engine::Callback<void()>& listener) {
  _gameItemService->OnListModelsReceived.Remove(listener);
}
void GameItemFacade::UpdateGameEnergies(Engine::Callback<void()> callback) {
  if (_gameItemService) _gameItemService->ListGameEnergies(std::move(callback));
}

}  // namespace Quib
