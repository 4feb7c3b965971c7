#pragma once

#include <set>

#include "source/Game/Badges/NotificationBadgeNode.h"

// Badges for the gacha wheels that the player can spin now.
namespace Quib {

class GameItemFacade;
class GIGacha;
class GIRecipeOpenGacha;
class InventoryFacade;

class GachasNotificationBadgeNode : public NotificationBadgeNode {
 public:
  GachasNotificationBadgeNode(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<GameItemFacade> gameItemFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;
  bool IsActive(const GIGacha& gacha) const;

 private:
  void ReadActiveGachas();

  Engine::Ref<InventoryFacade> _inventoryFacade;
  std::set<std::string> _activeGachas;  // ids
};

class GachaNotificationBadgeNode : public NotificationBadgeNode {
 public:
  using Recipes = std::vector<std::shared_ptr<GIRecipeOpenGacha>>;
  GachaNotificationBadgeNode(std::shared_ptr<GIGacha> gacha, const GachasNotificationBadgeNode& provider,
                             const Recipes& recipes);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  std::shared_ptr<GIGacha> _gacha;
  const GachasNotificationBadgeNode& _provider;
  std::shared_ptr<GIRecipeOpenGacha> _recipe;  // the cheapest recipe of the wheel; none: the player can't spin it
};

}  // namespace Quib
