#include "source/Features/Gadgets/Details/GadgetSetTooltipViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Gadgets/Inventory/GadgetChoice.h"
#include "source/Features/Gadgets/SetIfChanged.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GadgetSetTooltipViewModel, GadgetPanelViewModel, GadgetSetIconPath, GadgetSetName, GadgetVfxText,
         HasRestrictedSkill, DescriptionContexts, OnFindGadgetSetResourcesButtonClick);

void GadgetSetTooltipViewModel::HandleCreation() {
  GadgetPanelViewModel::HandleCreation();
  _choice = Owner().FindAbove<GadgetChoice>();
  _choice->OnChanged.Add(Engine::Bind<&GadgetSetTooltipViewModel::Refresh>(this));
}

void GadgetSetTooltipViewModel::Refresh() {
  const auto gadgets = The<GadgetService>();
  const auto set = _choice->ShowsSetInfo ? gadgets->GetGadgetSetById(_choice->Set) : nullptr;
  // Otherwise lists would keep their old scroll position.
  if (ShowContentOf(set ? set->Id() : "") && set) DescriptionContexts.Clear();
  if (!set) return;
  GadgetSetName = Localized(set->GetLocalizationKey("TITLE"));
  SetIfChanged(GadgetSetIconPath, set->GetGadgetSetIconPath(*The<GameItemFacade>()));
  GadgetVfxText = gadgets->GetRestrictedSkillLocKey(*set);
  HasRestrictedSkill = !GadgetVfxText.Value().empty();
  SetIfChanged(DescriptionContexts, gadgets->GetRawGadgetSetBonusDescriptions(*set, false));
}

void GadgetSetTooltipViewModel::OnFindGadgetSetResourcesButtonClick() {
  The<ResourceSearchFacade>()->FindResourcesForGadgetSet(_choice->Set);
}

}  // namespace Quib
