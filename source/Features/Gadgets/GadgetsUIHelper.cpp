#include "source/Features/Gadgets/GadgetsUIHelper.h"

#include <algorithm>

#include "source/Features/Characters/Attributes/GICharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

using Sets = std::vector<GadgetService::GadgetSetEquippedData>;

// The icon of a set that is worn whole, else that of any gear if there is enough of it.
template <class Gadgets>
static GadgetSetUIData BadgeOf(Sets sets, const Gadgets& gadgets, size_t gearFrom) {
  std::erase_if(sets, [](const auto& set) { return !set.FullSetEquipped; });
  GadgetService::SortGadgetSetDataList(sets, true);
  GadgetSetUIData badge;
  if (!sets.empty()) {
    const auto catalogue = Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>();
    badge.GadgetSetIconPath = sets[0].GadgetSet->GetGadgetSetIconPath(*catalogue);
  } else if (gadgets.size() >= gearFrom) {
    badge.GadgetSetIconPath = GadgetsUIHelper::GEAR_ATLAS;
    badge.IsGear = true;
  }
  badge.HasNoGadgets = badge.GadgetSetIconPath.empty();
  return badge;
}

GadgetSetUIData GadgetsUIHelper::GetGadgetSetAndMinGadgetLevel(const std::string& characterId) {
  const Engine::Ref<GadgetService> service = Collaborator();
  const auto& gadgets = service->GetGadgetsEquippedByCharacter(characterId);
  GadgetSetUIData badge = BadgeOf(service->GetGadgetSetData(characterId), gadgets, 4);
  if (badge.HasNoGadgets) return badge;
  badge.MinGadgetLevel =
      (*std::ranges::min_element(gadgets, {}, [](const auto& gadget) { return gadget->Level; }))->Level;
  return badge;
}

GadgetSetUIData GadgetsUIHelper::GetOpponentGadgetSetAndMinGadgetLevel(const GICharacterAttributeData& character) {
  const Engine::Ref<GadgetService> service = Collaborator();
  const auto& gadgets = character.BattleGadgets;
  GadgetSetUIData badge = BadgeOf(service->GetGadgetSetDataFromBattleGadgets(gadgets), gadgets, 1);
  if (badge.HasNoGadgets) return badge;
  badge.MinGadgetLevel =
      std::ranges::min_element(gadgets, {}, [](const auto& gadget) { return int32_t(gadget.Level); })->Level;
  return badge;
}

}  // namespace Quib
