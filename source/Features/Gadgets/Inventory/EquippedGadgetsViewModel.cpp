#include "source/Features/Gadgets/Inventory/EquippedGadgetsViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Features/Gadgets/Inventory/GadgetChoice.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EquippedGadgetsViewModel, ViewModel, HasGadgetsFeature, GadgetsListRequestFinished, CanOpenGadgetsInventory,
         SelectedGadgetSlot, CharacterName, CharacterStrength, ShowLevelUpNotificationBadge,
         LevelUpNotificationBadgeCounter, ShowNoEquippedGadgetsMessage, SetDescriptionItemContexts,
         GadgetBoostsDescriptions, PartialSetActive, FullSetActive, BackgroundPanelGray, BackgroundPanelSilver,
         BackgroundPanelPurple, BackgroundPanelColor, RunSetPanelAnimationFeedback, OnInventoryButtonClick,
         OnGadgetSlotSelected0, OnGadgetSlotSelected1, OnGadgetSlotSelected2, OnGadgetSlotSelected3,
         _grayBackroundPanelColor, _silverBackroundPanelColor, _purpleBackroundPanelColor);
DESCRIBE(GadgetInventoryTazoViewModel, ViewModel, CharacterGameItem, HasCharacter, Level, EvoLevel, Rarity, Power,
         Stars, TazoIndex, SkinModel, RegionIcon, ArchetypeIcon);
DESCRIBE(GadgetBoostDescriptionViewModel, ViewModel, Description);

void EquippedGadgetsViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _choice = Owner().FindAbove<GadgetChoice>();
  _choice->OnChanged.Add(Engine::Bind<&EquippedGadgetsViewModel::Refresh>(this));
}
void EquippedGadgetsViewModel::OnShow() {
  ViewModel::OnShow();
  Refresh();
}

void EquippedGadgetsViewModel::Refresh() {
  const auto character = The<CollectionFacade>()->GetSelectedCharacterInfo();
  const auto gadgets = The<GadgetService>();
  HasGadgetsFeature = gadgets->HasGadgetsFeature();
  GadgetsListRequestFinished = !HasGadgetsFeature || gadgets->IsListGadgetsRequestDone;
  CanOpenGadgetsInventory =
      character && character->Unlocked() && HasGadgetsFeature && gadgets->IsListGadgetsRequestDone;
  SelectedGadgetSlot = _choice->Slot;
  CharacterName = character ? GetLocalizedCharacterName(character->GameItem->Name()) : "";
  CharacterStrength = character ? character->GetAttributes() : nullptr;
  ShowWorn();
  ShowSets();
}

void EquippedGadgetsViewModel::ShowWorn() {
  const auto gadgets = The<GadgetService>();
  const std::string character = _choice->Character();
  const auto growing =
      std::ranges::count_if(_choice->Worn(), [&](const auto& gadget) { return gadgets->CanLevelUp(gadget); });
  ShowLevelUpNotificationBadge = growing > 0;
  LevelUpNotificationBadgeCounter = InGameNotificationUtils::FormatSingleValue(int32_t(growing));
  ShowNoEquippedGadgetsMessage = gadgets->HasNoGadgetsEquipped(character);
  SetDescriptionItemContexts = gadgets->GetGadgetSetDescriptionItemContexts(character);
  GadgetBoostsDescriptions = gadgets->GetGadgetsTotalBoostsDescriptions(character);
}

// The background's colour shows whether a set is active. As in the slots, only sets of which the character wears a
// gadget count, and not a base set that several sets complete together.
void EquippedGadgetsViewModel::ShowSets() {
  const auto& worn = The<GadgetService>()->GetGadgetsEquippedByCharacter(_choice->Character());
  bool isPartial = false, isFull = false;
  for (const auto& set : The<GadgetService>()->GetGadgetSetData(_choice->Character())) {
    if (std::ranges::find(worn, set.GadgetSet->Id(), &PlayerItemGadget::GadgetSetId) == worn.end()) continue;
    isPartial |= set.PartialSetEquipped;
    isFull |= set.FullSetEquipped;
  }
  const bool hasChanged = isPartial != PartialSetActive || isFull != FullSetActive;
  PartialSetActive = isPartial;
  FullSetActive = isFull;
  BackgroundPanelGray = !isPartial && !isFull;
  BackgroundPanelSilver = isPartial && !isFull;
  BackgroundPanelPurple = isFull;
  BackgroundPanelColor = isFull      ? _purpleBackroundPanelColor
                         : isPartial ? _silverBackroundPanelColor
                                     : _grayBackroundPanelColor;
  RunSetPanelAnimationFeedback = false;
  RunSetPanelAnimationFeedback = hasChanged;
}

void EquippedGadgetsViewModel::OnInventoryButtonClick() {
  Morvent::UIManager::Instance().ChangeState(GadgetsStates::GADGETS_INVENTORY);
}

// On the character's screen, a tap on an empty slot opens the list of gadgets.
void EquippedGadgetsViewModel::OnGadgetSlotSelect(int32_t slot) {
  _choice->PickSlot(slot);
  if (!_choice->Left() && !UIManagerUtils::IsAtUIState(GadgetsStates::GADGETS_INVENTORY)) OnInventoryButtonClick();
}

// ---- The character

void GadgetInventoryTazoViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&GadgetInventoryTazoViewModel::HandleSelection>(this);
}
void GadgetInventoryTazoViewModel::OnShow() {
  ViewModel::OnShow();
  HandleSelection({});
}
void GadgetInventoryTazoViewModel::HandleSelection(const CollectionSelectedCharacterChanged&) {
  ShowEmpty();
  RegionIcon = ArchetypeIcon = "";
  const auto character = The<CollectionFacade>()->GetSelectedCharacterInfo();
  if (!character) return;
  ShowCharacter(*character);
  const auto battles = VadovDataProviderFactory::GetFactory();
  const auto data = battles ? battles->GetCharacterDataProvider()->GetCharacterData(character->GameItemId()) : nullptr;
  if (!data) return;
  RegionIcon = CharacterUtils::GetCharacterRegionTag(data->CombatTags);
  ArchetypeIcon = CharacterUtils::GetCharacterArchetypeTag(data->CombatTags);
}

void GadgetBoostDescriptionViewModel::SetData(const Engine::Any& data) {
  const auto* text = data.As<std::string>();
  Description = text ? *text : "";
}

}  // namespace Quib
