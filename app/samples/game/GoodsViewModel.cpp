#include "app/samples/game/GoodsViewModel.h"

#include "engine/assets/Scenes.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib::Samples {

DESCRIBE(GoodsViewModel, ViewModel, Goods);

static std::shared_ptr<RewardDrop> Drop(const std::string& itemId, int32_t min, int32_t max) {
  auto drop = std::make_shared<RewardDrop>();
  drop->ItemId = itemId;
  drop->Min = min;
  drop->Max = max;
  return drop;
}

Engine::ValueList GoodsViewModel::All() {
  using enum GameItemType;
  const auto catalogue = The<GameItemFacade>();
  Engine::ValueList goods;
  for (const GameItemType type : {Currency, Token, Potion, Material, GameEnergy, AccountExperience, PlayerTitle, Crate,
                                  GadgetDrop, CharacterPiece, CharacterPromotion}) {
    for (const auto& item : catalogue->GetGameItemsByType(type)) {
      goods.emplace_back(std::make_shared<GIItemDropEntity>(item->Id(), 1));
      const auto* capped = dynamic_cast<const GIBaseCappedItem*>(item.get());
      if (!capped) continue;
      goods.emplace_back(Drop(item->Id(), 1500, 1500));
      const auto owned = The<InventoryFacade>()->GetItem(item->Id());
      if (owned && capped->QuantityCap() > 0) owned->Quantity = capped->QuantityCap();
    }
  }
  const auto hero = catalogue->GetGameItemsByType<GICharacter>().front();
  const RewardInfoPromotion promotion{.Level = 7, .Chance = 2.5, .Character = hero};
  const RewardInfoPromotion promotions{.Level = 3, .IsGroup = true, .Chance = 12};
  const auto entry = [](const std::string& icon, const char* text, std::shared_ptr<RewardDrop> drop,
                        const RewardInfoPromotion* of = nullptr) {
    return std::make_shared<RewardInfoItem>(icon, text, drop->ItemId.empty(), drop, 1,
                                            of ? std::make_shared<RewardInfoPromotion>(*of) : nullptr);
  };
  goods.emplace_back(entry("", "", Drop("iron", 5, 2500)));
  goods.emplace_back(entry("gold", "gold_name", Drop("", 1, 3)));
  goods.emplace_back(entry("", "", Drop("promotion_chief", 1, 1), &promotion));
  goods.emplace_back(entry("", "", Drop("", 1, 1), &promotions));
  return goods;
}

void GoodsViewModel::OnShow() {
  ViewModel::OnShow();
  Goods = All();
}

void GoodsViewModel::Open() {
  Morvent::UIManager::Instance().RegisterState(0, "GOODS");
  Engine::Scenes::Load("goods", Engine::SceneMode::Additive);
}

}  // namespace Quib::Samples
