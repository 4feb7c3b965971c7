#pragma once

#include "engine/core/Callback.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

class GameItemService;

// The item catalogue for the rest of the game. An item is found by its id whatever type is given; types matter for
// names and lists.
class GameItemFacade : public Engine::Object {
 public:
  template <class T>
  using List = std::vector<std::shared_ptr<T>>;

  explicit GameItemFacade(Engine::Ref<GameItemService> gameItemService);

  // Null if unknown, or not a T.
  virtual std::shared_ptr<GIModel> GetModelById(const std::string& id, GameItemType type = GameItemType::Unknown) const;
  template <class T = GIBaseItem>
  std::shared_ptr<T> GetGameItemById(const std::string& id, GameItemType type = GameItemType::Unknown) const {
    return std::dynamic_pointer_cast<T>(GetModelById(id, type));
  }
  template <class T = GIBaseItem>
  List<T> GetGameItemsById(const std::vector<std::string>& ids) const {
    List<T> items;
    for (const std::string& id : ids) AddTyped(GetModelById(id), items);
    return items;
  }
  template <class T = GIBaseItem>
  std::shared_ptr<T> GetGameItemByName(std::string_view name, GameItemType type) const {
    return std::dynamic_pointer_cast<T>(GetModelByName(name, type));
  }

  virtual const List<GIModel>& GetGameItemsByType(GameItemType type) const;  // the catalogue's own list
  template <class T>  // GetGameItemsByType<GIToken>(); with a type where several lists hold a T
  List<T> GetGameItemsByType(GameItemType type = T::List) const {
    List<T> items;
    GetGameItemsByTypeNonAlloc(items, type);
    return items;
  }
  template <class T>
  void GetGameItemsByTypeNonAlloc(List<T>& items, GameItemType type = T::List) const {  // appends to `items`
    for (const auto& model : GetGameItemsByType(type)) AddTyped(model, items);
  }
  template <class T>
  std::shared_ptr<T> GetFirstOrDefaultItemByType(GameItemType type = T::List) const {
    const auto& models = GetGameItemsByType(type);
    return models.empty() ? nullptr : std::dynamic_pointer_cast<T>(models[0]);
  }

  void AddClientSideGameItem(const std::shared_ptr<GIModel>& model);  // a model that the game itself has created
  void AddListModelsReceivedListener(const Engine::Callback<void()>& listener);
  void RemoveListModelsReceivedListener(const Engine::Callback<void()>& listener);
  void UpdateGameEnergies(Engine::Callback<void()> callback);

 private:
  virtual std::shared_ptr<GIModel> GetModelByName(std::string_view name, GameItemType type) const;
  template <class T>
  static void AddTyped(const std::shared_ptr<GIModel>& model, List<T>& items) {
    if (auto typed = std::dynamic_pointer_cast<T>(model)) items.push_back(std::move(typed));
  }

  Engine::Ref<GameItemService> _gameItemService;
};

}  // namespace Quib
