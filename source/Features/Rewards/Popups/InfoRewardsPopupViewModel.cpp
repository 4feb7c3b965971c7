#include "source/Features/Rewards/Popups/InfoRewardsPopupViewModel.h"

#include "engine/render/Texture.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/InfoPopups/ItemFacts.h"
#include "source/Features/Rewards/RewardData.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Game/BattleData/PromotionDataProvider.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(InfoRewardsPopupViewModel, InitializableViewModel, GameItem, ItemName, ItemDescription, ItemCount,
         ShowItemAmount, RelatedCharacers, IsNeededByCharacters, IsCharacter, CharacterTags, CharacterProgressBarText,
         CharacterAmountText, CharacterProgressBarValue, ShowProgressBar, ItemMax, CharacterArchetype, ArchetypeTag,
         CharacterRegion, IsGroupPromotion, IsCharacterPromotion, PromotionLevel, IsGadget, HasRestrictedSkill,
         GadgetName, GadgetLevel, MaxLevel, GadgetSetTiTle, GadgetVfxText, PrimaryStatDescription, RarityFrame,
         PrimaryStatIcon, SubStats, SetDescriptionContexts, ClosePopup, OnAfterScrollRectItemsAdded,
         _characterPromotionViewModel);

// ---- Lifecycle

void InfoRewardsPopupViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  const auto* all = data.As<InfoRewardPopupData>();
  _data = all ? *all : InfoRewardPopupData{.GameItem = data.TryShare<GIModel>()};
}

void InfoRewardsPopupViewModel::OnShow() {
  InitializableViewModel::OnShow();
  ClearBindings();
  if (_data.InfoGadget) {
    ShowGadget();
  } else if (_data.GameItem) {
    ShowItem();
  } else if (_data.InfoPromotion) {
    ShowPromotion();
  }
}

void InfoRewardsPopupViewModel::HandleDisable() {
  InitializableViewModel::HandleDisable();
  if (_characterPromotionViewModel) _characterPromotionViewModel->OnHide();
  _gadgetLook.Clear();
}

void InfoRewardsPopupViewModel::ClosePopup() {
  if (_data.LayerToCloseOverride) {
    Morvent::UIManager::Instance().DisableLayer(*_data.LayerToCloseOverride);
  } else {
    Quib::ClosePopup(*this);  // the popup's states lie on different layers
  }
  std::exchange(_data.OnDisposeDelegate, {})();
}

// ---- An item

void InfoRewardsPopupViewModel::ShowItem() {
  const ItemFacts facts = ItemFacts::Of(_data.GameItem);
  GameItem = _data.GameItem;
  ItemName = facts.Name;
  ItemDescription = facts.Description;
  ItemCount = facts.Count;
  ShowItemAmount = !facts.Count.empty();
  RelatedCharacers = facts.NeededBy;
  IsNeededByCharacters = !facts.NeededBy.empty();
  if (facts.Character) ShowCharacter(facts.Character);
}

void InfoRewardsPopupViewModel::OnAfterScrollRectItemsAdded() {
  IsNeededByCharacters = !IsCharacter && !RelatedCharacers.Value().empty();
}

void InfoRewardsPopupViewModel::ShowCharacter(const std::shared_ptr<CharacterDataInfo>& character) {
  const CharacterQualityModel quality(character);
  IsCharacter = true;
  RelatedCharacers = std::vector{character};
  CharacterTags = ItemFacts::TagsOf(*character);
  CharacterRegion = character->RegionData;
  ItemMax = character->MaxEvolution();
  CharacterProgressBarText = quality.GetCharacterPiecesLabel();
  CharacterProgressBarValue = quality.CharacterPiecesProportion();
  ShowProgressBar = CharacterProgressBarValue > 0.1f;  // a shorter bar can't be seen
  CharacterAmountText = quality.GetUpgradeStateDescription();
  StartRoutine(ShowArchetype(character->GameItemId()));
}

// In the next frame, because the files of all the character's skills may have to be read for it.
Engine::Routine InfoRewardsPopupViewModel::ShowArchetype(std::string characterId) {
  co_await Engine::NextFrame();
  const auto battles = VadovDataProviderFactory::GetFactory();
  if (!battles || !IsCharacter || !_data.GameItem) co_return;
  const auto data = battles->GetCharacterDataProvider()->GetCharacterData(characterId);
  CharacterArchetype = CharacterUtils::FindArchetypeSkill(*data, *battles->GetSkillDataProvider());
  ArchetypeTag = CharacterUtils::GetCharacterArchetypeTag(data->CombatTags);
}

// ---- A promotion

void InfoRewardsPopupViewModel::ShowPromotion() {
  const RewardInfoPromotion& promotion = *_data.InfoPromotion;
  if (!promotion.IsGroup) GameItem = promotion.Character;
  IsGroupPromotion = promotion.IsGroup;
  IsCharacterPromotion = !promotion.IsGroup;
  PromotionLevel = promotion.Level;
  ItemName = promotion.GetTitle();
  ItemDescription = promotion.GetDescription(*The<PromotionDataProvider>());
  if (promotion.IsGroup || !_characterPromotionViewModel) return;
  const auto reward = std::make_shared<PromotionRewardData>(
      "", "", StorePurchasedCharacterPromotionData(promotion.Character, promotion.Level, true));
  reward->RunWithAnimation = false;
  _characterPromotionViewModel->SetData(reward);
  _characterPromotionViewModel->OnShow();
}

// ---- A gadget

void InfoRewardsPopupViewModel::ShowGadget() {
  Morvent::MessageRouter::RaiseMessage(ShowGadgetInfoPopupMessage());
  const RewardInfoGadget& gadget = *_data.InfoGadget;
  const auto gadgets = The<GadgetService>();
  IsGadget = true;
  GameItem = _data.GameItem;
  ItemName = GadgetName = gadget.GadgetName;
  ItemDescription = GadgetLevel = GadgetSetTiTle = MaxLevel = PrimaryStatDescription = "";
  ItemCount = std::to_string(gadget.OwnedAmount);
  ShowItemAmount = true;
  if (gadget.GadgetSet) {
    GadgetSetTiTle = Localized("set_name", Localized(gadget.GadgetSet->GetLocalizationKey("TITLE")));
    GadgetVfxText = gadgets->GetRestrictedSkillLocKey(*gadget.GadgetSet);
    HasRestrictedSkill = !GadgetVfxText.Value().empty();
  }
  if (gadget.GadgetRarity) { MaxLevel = Localized("set_max_level", gadget.GadgetRarity->MaxLevel()); }
  const auto changed = Engine::Bind<&InfoRewardsPopupViewModel::HandleGadgetLook>(this);
  if (gadget.PlayerItemDropAsync) {
    _gadgetLook.Load(*gadget.PlayerItemDropAsync, changed);
  } else {
    _gadgetLook.Load(*gadget.GadgetDrop, changed);
  }
}

void InfoRewardsPopupViewModel::HandleGadgetLook() {
  const RewardInfoGadget& kind = *_data.InfoGadget;
  const auto gadgets = The<GadgetService>();
  const auto& gadget = _gadgetLook.Gadget;  // null: the stats are decided when the player gets the gadget
  RarityFrame = _gadgetLook.RarityFrame;
  PrimaryStatIcon = _gadgetLook.PrimaryStatIcon;
  if (kind.GadgetSet) SetDescriptionContexts = gadgets->GetRawGadgetSetBonusDescriptions(*kind.GadgetSet, !gadget);
  if (gadget) {
    GadgetLevel = std::to_string(gadget->Level);
    PrimaryStatDescription =
        StringUtils::TryFormat("<color=#585655>{0}</color>",
                               GetGadgetStatBoostDescription(gadget->PrimaryStat.first, gadget->PrimaryStat.second));
    SubStats = gadgets->GetSubStatsContexts(*gadget);
  } else {
    PrimaryStatDescription = Localized("primary_stat_locked");
    if (kind.GadgetRarity) SubStats = gadgets->GetRandomSubStatDescriptions(*kind.GadgetRarity);
  }
}

}  // namespace Quib
