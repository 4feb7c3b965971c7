#include "source/Features/Gadgets/GadgetsUIHelper.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

using Sets = std::vector<GadgetService::GadgetSetEquippedData>;

// The icon of a complete set. Without one it is the general icon for gadgets, if there are at least `gearFrom` of them.
template <class Gadgets>
static GadgetSetUIData BadgeOf(Sets sets, const Gadgets& gadgets, size_t gearFrom) {
  std::erase_if(sets, [](const auto& set) { return !set.FullSetEquipped; });
  GadgetService::SortGadgetSetDataList(sets, true);
  GadgetSetUIData badge;
  if (!sets.empty()) {
    const auto catalogue = The<GameItemFacade>();
    badge.GadgetSetIconPath = sets[0].GadgetSet->GetGadgetSetIconPath(*catalogue);
  } else if (gadgets.size() >= gearFrom) {
    badge.GadgetSetIconPath = GadgetsUIHelper::GEAR_ATLAS;
    badge.IsGear = true;
  }
  badge.HasNoGadgets = badge.GadgetSetIconPath.empty();
  return badge;
}

GadgetSetUIData GadgetsUIHelper::GetGadgetSetAndMinGadgetLevel(const std::string& characterId) {
  const Engine::Ref<GadgetService> service = ServiceLookup();
  const auto& gadgets = service->GetGadgetsEquippedByCharacter(characterId);
  GadgetSetUIData badge = BadgeOf(service->GetGadgetSetData(characterId), gadgets, 4);
  if (badge.HasNoGadgets) return badge;
  badge.MinGadgetLevel =
      (*std::ranges::min_element(gadgets, {}, [](const auto& gadget) { return gadget->Level; }))->Level;
  return badge;
}

GadgetSetUIData GadgetsUIHelper::GetOpponentGadgetSetAndMinGadgetLevel(const GICharacterAttributeData& character) {
  const Engine::Ref<GadgetService> service = ServiceLookup();
  const auto& gadgets = character.BattleGadgets;
  GadgetSetUIData badge = BadgeOf(service->GetGadgetSetDataFromBattleGadgets(gadgets), gadgets, 1);
  if (badge.HasNoGadgets) return badge;
  badge.MinGadgetLevel =
      std::ranges::min_element(gadgets, {}, [](const auto& gadget) { return int32_t(gadget.Level); })->Level;
  return badge;
}

// ---- For screens with a list of gadgets

std::vector<GadgetSetItemContext> GadgetsUIHelper::GetGadgetSetList(const Gadgets& listed, bool onlySetsWithGadgets) {
  const auto catalogue = The<GameItemFacade>();
  std::vector<GadgetSetItemContext> sets;
  for (const auto& set : catalogue->GetGameItemsByType<GIGadgetSet>()) {
    const auto amount = int32_t(GetGadgetsBySetId(listed, set->Id()).size());
    if (set->HasBaseSet() || (onlySetsWithGadgets && amount == 0)) continue;
    sets.push_back({set->Id(), set->GetGadgetSetIconPath(*catalogue), amount});
  }
  std::ranges::stable_sort(sets, std::greater(), &GadgetSetItemContext::GadgetsAmount);
  return sets;
}
GadgetsUIHelper::Gadgets GadgetsUIHelper::GetGadgetsBySetId(const Gadgets& gadgets, const std::string& setId) {
  const auto service = The<GadgetService>();
  Gadgets found;
  std::ranges::copy_if(gadgets, std::back_inserter(found), [&](const auto& gadget) {
    return setId.empty() || service->GetBaseSetId(gadget->GadgetSetId) == setId;
  });
  return found;
}

SharedGuard GadgetsUIHelper::HoldTopBar(bool showGold) {
  const auto gadgets = The<GadgetService>();
  std::vector<TopBarPreviewFacade::DynamicItem> materials;
  for (const std::string& id : gadgets->GetTopBarMaterialsList()) materials.push_back({id, {}});
  return The<TopBarPreviewFacade>()->Hold(showGold ? gadgets->TopBarCurrencyList : TopBarPreviewFacade::Currencies(),
                                          std::move(materials));
}

void GadgetsUIHelper::OpenRecycleScreen() {
  auto& ui = Morvent::UIManager::Instance();
  ui.DisableLayer(1);
  if (!UIManagerUtils::IsAtUIState(GadgetsStates::GADGETS_RECYCLE)) ui.ChangeState(GadgetsStates::GADGETS_RECYCLE);
}

}  // namespace Quib
