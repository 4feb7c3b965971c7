#include "source/Features/Gadgets/Details/GadgetStatsDetailsViewModel.h"

#include "engine/render/Texture.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gadgets/Details/GadgetUnequipConfirmationPopupViewModel.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Features/Gadgets/Inventory/GadgetChoice.h"
#include "source/Features/Gadgets/SetIfChanged.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(GadgetStatsDetailsViewModel, GadgetPanelViewModel, GadgetSetTiTle, GadgetInfo, PrimaryStatDescription, VfxText,
         HasRestrictedSkill, SubStats, GadgetSetDescriptionContexts, RarityFrame, PrimaryStatIcon, SetIconPath, Level,
         IsMaxLevel, ShowLevelUpBadge, IsFavorite, ShowFavoriteButton, IsEquipped, CharacterIconPath, TazoIndex,
         ShowEquipButton, ShowRemoveButton, ShowRemoveAndEquipButton, CostToUnequip, CostToSwitch, PayToUnequipIcon,
         OtherCostToSwitch, OtherPayToSwitchIcon, ShowBlockedGadgetMessage, GadgetBlockDescription, OnEquipButtonClick,
         OnRemoveButtonClick, OnRemoveAndEquipButtonClick, OnLevelUpButtonClick, OnBlockedGadgetInfoClick,
         ToggleFavorite, _showsWorn, _hasActions);
DESCRIBE(GadgetSubStatViewModel, ViewModel, IsLocked, LevelText, Description);

void GadgetStatsDetailsViewModel::HandleCreation() {
  GadgetPanelViewModel::HandleCreation();
  _choice = Owner().FindAbove<GadgetChoice>();
  _choice->OnChanged.Add(Engine::Bind<&GadgetStatsDetailsViewModel::Refresh>(this));
}
void GadgetStatsDetailsViewModel::OnHide() {
  _gadget = nullptr;
  _look.Clear();
  GadgetPanelViewModel::OnHide();
}

// Without a gadget the old content stays visible, while the panel slides out.
void GadgetStatsDetailsViewModel::Refresh() {
  const bool isCovered = _showsWorn ? _choice->ShowsSetInfo : _choice->IsChoosingSet;
  const Gadget gadget = isCovered ? nullptr : _showsWorn ? _choice->Left() : _choice->Right();
  // Otherwise lists would keep their old scroll position.
  if (ShowContentOf(gadget ? gadget->PlayerItemId : "") && gadget) {
    SubStats.Clear();
    GadgetSetDescriptionContexts.Clear();
  }
  const auto look = Engine::Bind<&GadgetStatsDetailsViewModel::HandleLook>(this);
  if (gadget && gadget != _gadget) _look.Load(gadget, look);
  _gadget = gadget;
  if (!gadget) return;
  ShowGadget();
  ShowActions();
}

// ---- What it is

void GadgetStatsDetailsViewModel::HandleLook() {
  SetIfChanged(RarityFrame, _look.RarityFrame);
  SetIfChanged(PrimaryStatIcon, _look.PrimaryStatIcon);
  SetIfChanged(SetIconPath, _look.SetIconPath);
}

void GadgetStatsDetailsViewModel::ShowGadget() {
  const auto gadgets = The<GadgetService>();
  const std::string& wearer = _gadget->EquippedByCharacter;
  GadgetSetTiTle = _gadget->GetGadgetTitle();
  if (const auto rarity = gadgets->GetGadgetRarityById(_gadget->GadgetRarityId)) {
    GadgetInfo =
        Localized(rarity->GetLocalizationKey("TITLE")) + "<br>" + Localized("set_max_level", rarity->MaxLevel());
  }
  PrimaryStatDescription =
      StringUtils::TryFormat(GadgetsConstants::DARK_GREY_LABEL,
                             GetGadgetStatBoostDescription(_gadget->PrimaryStat.first, _gadget->PrimaryStat.second));
  SetIfChanged(SubStats, gadgets->GetSubStatsContexts(*_gadget));
  Level = _gadget->Level;
  IsMaxLevel = _gadget->IsAtMaxLevel();
  IsEquipped = !wearer.empty();
  SetIfChanged(CharacterIconPath, The<GameItemFacade>()->GetModelById(wearer));
  TazoIndex = The<CharacterFacade>()->GetTazoIndexByCharacterId(wearer, 0);
  const auto set = gadgets->GetGadgetSetById(_gadget->GadgetSetId);
  VfxText = set ? gadgets->GetRestrictedSkillLocKey(*set) : "";
  HasRestrictedSkill = !VfxText.Value().empty();
  if (!set) return;
  const auto base = gadgets->GetGadgetSetById(set->BaseSetId());
  SetIfChanged(GadgetSetDescriptionContexts,
               wearer.empty() ? gadgets->GetRawGadgetSetBonusDescriptions(*set, false)
                              : gadgets->GetSingleGadgetSetDescriptionsContexts(
                                    *set, gadgets->CurrentGadgetsCountBySet(wearer, *set),
                                    base ? gadgets->CurrentGadgetsCountBySet(wearer, *base) : 0, wearer, true, false));
}

// ---- What can be done with it

// The gadgets that must be taken off before this one can be equipped.
std::vector<GadgetStatsDetailsViewModel::Gadget> GadgetStatsDetailsViewModel::GadgetsToUnequip() const {
  std::vector<Gadget> worn;
  if (const Gadget inSlot = _choice->Left(); inSlot && inSlot != _gadget) worn.push_back(inSlot);
  if (!_gadget->EquippedByCharacter.empty()) worn.push_back(_gadget);
  return worn;
}

void GadgetStatsDetailsViewModel::ShowActions() {
  const auto gadgets = The<GadgetService>();
  GadgetBlockDescription = _hasActions ? BlockDescription() : "";
  ShowBlockedGadgetMessage = !GadgetBlockDescription.Value().empty();
  const bool canChange = _hasActions && !ShowBlockedGadgetMessage;
  const bool isWorn = _choice->IsWorn(_gadget), isFree = GadgetsToUnequip().empty();
  ShowRemoveButton = canChange && isWorn;
  ShowRemoveAndEquipButton = canChange && !isWorn && !isFree;
  ShowEquipButton = canChange && !isWorn && isFree;
  ShowLevelUpBadge = _hasActions && gadgets->CanLevelUp(_gadget);
  IsFavorite = _hasActions && _gadget->IsFavorite;
  ShowFavoriteButton = _hasActions && _gadget->EquippedByCharacter.empty();
  ShowPrice();
}

// Why the gadget can't be changed now; empty: it can.
std::string GadgetStatsDetailsViewModel::BlockDescription() const {
  const auto gadgets = The<GadgetService>();
  const bool isAnothers = !_gadget->EquippedByCharacter.empty() && !_choice->IsWorn(_gadget);
  if (isAnothers && gadgets->IsBlockedToon(_gadget->EquippedByCharacter)) {
    return Localized("blocked_gadget_feedback_1");
  }
  const auto character = The<GameItemFacade>()->GetModelById(_choice->Character());
  if (!character || !gadgets->IsBlockedToon(character->Id())) return "";
  return Localized("blocked_gadget_feedback_3", GetLocalizedCharacterName(character->Name()));
}

// The price for the gadgets that must be taken off, which may be in different items.
GadgetStatsDetailsViewModel::Price GadgetStatsDetailsViewModel::PriceToUnequip() const {
  Price price;
  for (const Gadget& gadget : GadgetsToUnequip()) {
    const auto cost = The<GadgetService>()->GetCostToUnequip(*gadget);
    if (!cost) continue;
    const auto same = std::ranges::find(price, cost->ItemId, &GIQuantifiedGameItemReference::ItemId);
    if (same == price.end()) {
      price.push_back(*cost);
    } else {
      same->Amount += cost->Amount;
    }
  }
  return price;
}
void GadgetStatsDetailsViewModel::ShowPrice() {
  Price price = PriceToUnequip();
  price.resize(2);
  const auto catalogue = The<GameItemFacade>();
  CostToUnequip = CostToSwitch = price[0].Amount;
  SetIfChanged(PayToUnequipIcon, catalogue->GetModelById(price[0].ItemId));
  OtherCostToSwitch = price[1].Amount;
  SetIfChanged(OtherPayToSwitchIcon, catalogue->GetModelById(price[1].ItemId));
}

// ---- The buttons

void GadgetStatsDetailsViewModel::OnEquipButtonClick() {
  if (_gadget) The<GadgetService>()->Equip(_choice->Slot, _gadget->PlayerItemId, _choice->Character());
}

void GadgetStatsDetailsViewModel::ConfirmUnequip(bool isSwitch, Engine::Callback<void()> confirmed) {
  const Price price = PriceToUnequip();
  if (!RecipeChecker::CanPurchase(price)) return The<ResourceSearchFacade>()->FindResources(price);
  auto data = std::make_shared<GadgetUnequipConfirmationData>(price, isSwitch);
  data->OnGadgetUnequipConfirm.Add(std::move(confirmed));
  UIManager::Instance().ChangeState(GadgetsStates::GADGETS_REMOVE_POPUP, data);
}

void GadgetStatsDetailsViewModel::OnRemoveButtonClick() {
  if (!_gadget) return;
  ConfirmUnequip(
      false, [slot = int32_t(_choice->Slot), id = _gadget->PlayerItemId] { The<GadgetService>()->Unequip(slot, id); });
}

void GadgetStatsDetailsViewModel::OnRemoveAndEquipButtonClick() {
  if (!_gadget) return;
  const Gadget worn = _choice->Left();
  ConfirmUnequip(true, [slot = int32_t(_choice->Slot), wornId = worn ? worn->PlayerItemId : "",
                        id = _gadget->PlayerItemId, character = _choice->Character()] {
    const auto gadgets = The<GadgetService>();
    if (!wornId.empty()) return gadgets->Switch(slot, wornId, id);
    gadgets->Unequip(slot, id);
    gadgets->Equip(slot, id, character);
  });
}

void GadgetStatsDetailsViewModel::OnLevelUpButtonClick() {
  if (_gadget) UIManager::Instance().ChangeState(GadgetsStates::GADGETS_LEVEL_UP_POPUP, _gadget);
}

void GadgetStatsDetailsViewModel::OnBlockedGadgetInfoClick() {
  if (!_gadget) return;
  const std::string character = _choice->Character();
  UIManager::Instance().ChangeState(
      GadgetsStates::GADGETS_BLOCK_SYSTEM_POPUP,
      The<GadgetService>()->IsBlockedToon(character) ? character : _gadget->EquippedByCharacter);
}

void GadgetStatsDetailsViewModel::ToggleFavorite() {
  if (!_gadget) return;
  const auto gadgets = The<GadgetService>();
  if (_gadget->IsFavorite) {
    gadgets->RemoveFavorite(_gadget->PlayerItemId);
  } else {
    gadgets->AddFavorite(_gadget->PlayerItemId);
  }
}

// ---- Secondary stats

void GadgetSubStatViewModel::SetData(const Engine::Any& data) {
  if (const auto* line = data.As<SubStatContext>()) ShowLine(*line);
}
void GadgetSubStatViewModel::ShowLine(const SubStatContext& line) {
  const bool isLight = line.IsLocked || line.IsRewardPreview;
  IsLocked = line.IsLocked && !line.IsRewardPreview;
  Description = StringUtils::TryFormat(isLight ? GadgetsConstants::LIGHT_GREY_LABEL : GadgetsConstants::DARK_GREY_LABEL,
                                       line.Description);
  const std::string level = Localized("gadget_level_abbreviation", line.Level);
  LevelText = IsLocked ? StringUtils::TryFormat(GadgetsConstants::LIGHT_GREY_LABEL, level) : "";
}

}  // namespace Quib
