#include "source/Features/ResourceSearch/Several/FindMultipleResourcesPopupItemViewModel.h"

#include "engine/render/Texture.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/InfoPopups/ItemFacts.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(FindMultipleResourcesPopupItemViewModel, InitializableViewModel, Name, Amount, ButtonLabel, GameItem,
         TextColor, IsCharacter, CharacterGameItem, TazoIndex, IsGadget, RarityFrame, PrimaryStatIcon, Find,
         _gadgetTextColor, _defaultTextColor);

void FindMultipleResourcesPopupItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  _look.Clear();
  const auto item = _data ? The<GameItemFacade>()->GetModelById(_data->ItemId) : nullptr;
  if (!item) return;
  const ItemFacts facts = ItemFacts::Of(item);
  Name = facts.Name;
  Amount = StringUtils::TryFormat("{0}/{1}", _data->CurrentAmount, _data->NeededAmount);
  ButtonLabel = _data->ButtonLabel;
  GameItem = item;
  TextColor = _defaultTextColor;
  IsCharacter = facts.Character != nullptr;
  if (facts.Character) {
    CharacterGameItem = facts.Character->GameItem;
    TazoIndex = The<CharacterFacade>()->GetTazoIndex(*facts.Character, 0);
  }
  IsGadget = item->Type() == GameItemType::GadgetDrop;
  if (IsGadget) ShowGadget();
}

void FindMultipleResourcesPopupItemViewModel::ShowGadget() {
  const auto& drop = static_cast<const GIGadgetDrop&>(*GameItem.Value());
  TextColor = _gadgetTextColor;
  Name = drop.GetGadgetName();
  Amount = Localized("reverselookup_v2_you_own", The<GadgetService>()->GetOwnedAmountOfGadgetDrop(drop));
  _look.Load(drop, Engine::Bind<&FindMultipleResourcesPopupItemViewModel::ShowGadgetLook>(this));
}
void FindMultipleResourcesPopupItemViewModel::ShowGadgetLook() {
  RarityFrame = _look.RarityFrame;
  PrimaryStatIcon = _look.PrimaryStatIcon;
}

void FindMultipleResourcesPopupItemViewModel::HandleDisable() {
  RarityFrame = PrimaryStatIcon = nullptr;
  _look.Clear();
  ViewModelOf::HandleDisable();
}

void FindMultipleResourcesPopupItemViewModel::Find() {
  if (!_data) return;
  const auto item = *_data;  // copied, because the search closes this popup
  The<ResourceSearchFacade>()->FindResources(item.ItemId, item.NeededAmount);
}

}  // namespace Quib
