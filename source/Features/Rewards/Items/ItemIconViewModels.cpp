/*
 * Fills the small cards of rewards. GIModelIconViewModel takes either a catalogue item or a gadget
 * that may still have to come from the server, and OnShow sends it to ShowItem or ShowGadget; late
 * answers arrive through LatestResponse callbacks, which Clean cancels while it also clears the
 * asset handles. GIItemDropIconViewModel unpacks a LevelUpRewardDrop for its base class in
 * SetData, and after the base has shown the item it adds the title, the mission slots and the
 * amount. SetData must come before OnShow, which reads only what was stored.
 */
#include "source/Features/Rewards/Items/ItemIconViewModels.h"

#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Gadgets/GadgetItemContextHelper.h"
#include "source/Features/InfoPopups/ItemFacts.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIFeatureUnlockers.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GIModelIconViewModel, ViewModel, GameItem, Text, Icon, IsCharacter, IsRegion, IsBuilding, IsBank,
         CharacterGameItem, TazoIndex, CharacterTazo, RegionIcon, RegionTazo, UnlockedFeatureIndex, IsGadget,
         IsLoadingPlayerItem, UpdateCharacterTazo, _gadgetItemViewModel);
DESCRIBE(GIItemDropIconViewModel, GIModelIconViewModel, Title, IsSpecialDrop, ShowMissionsSlots, PreviousSlotsNumber,
         CurrentSlotsNumber, OnCardClick, ShowNameAsQuantity);

// ---- Any item

void GIModelIconViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _giModel = data.TryShare<GIModel>();
  _playerItemDropAsync = data.TryShare<PlayerItemDropAsync>();
}

void GIModelIconViewModel::OnShow() {
  ViewModel::OnShow();
  ClearBindings();
  // Drops answers still on their way for the earlier item, which would otherwise write into the
  // new card.
  Clean();
  // These need -1 after ClearBindings, since 0 is the index of the first feature.
  CharacterTazo = UnlockedFeatureIndex = -1;
  if (_giModel) {
    ShowItem();
  } else if (_playerItemDropAsync) {
    ShowGadget();
  }
}

void GIModelIconViewModel::HandleDisable() {
  ViewModel::HandleDisable();
  Clean();
}
void GIModelIconViewModel::HandleDestruction() {
  // The callbacks hold a bare this, so they are cancelled before the object goes.
  Clean();
  ViewModel::HandleDestruction();
}
void GIModelIconViewModel::Clean() {
  for (LatestResponse* latest : {&_icon, &_tazo, &_gadget}) latest->Forget();
  AssetHandleHelper::Clear(_frameAssetHandle);
  AssetHandleHelper::Clear(_primaryStatIconHandle);
}

static std::shared_ptr<GICharacter> CharacterOf(const std::shared_ptr<GIModel>& item) {
  const auto* piece = dynamic_cast<const GICharacterPiece*>(item.get());
  return piece ? The<GameItemFacade>()->GetGameItemById<GICharacter>(piece->CharacterId())
               : std::dynamic_pointer_cast<GICharacter>(item);
}

// The position in LevelUpUnlockers, so the third type there gives 2; the pictures have to follow
// the same order.
static int32_t FeatureIndexOf(GameItemType type) {
  const auto found = std::ranges::find(LevelUpUnlockers, type);
  return found == std::end(LevelUpUnlockers) ? -1 : int32_t(found - std::begin(LevelUpUnlockers));
}

void GIModelIconViewModel::ShowItem() {
  const GameItemType type = _giModel->Type();
  GameItem = _giModel;
  // The translation key made from the name serves by default; banks and regions replace it below.
  Text = _giModel->Name() + "_name";
  UnlockedFeatureIndex = FeatureIndexOf(type);
  IsBuilding = type == GameItemType::House;
  IsBank = type == GameItemType::Bank;
  if (IsBank) {
    const auto bank = The<BankFacade>() ? The<BankFacade>()->GetBankById(_giModel->Id()) : nullptr;
    Text = bank ? bank->Name() : "";
  }
  IsRegion = type == GameItemType::Region;
  if (IsRegion) ShowRegion();
  IsCharacter = type == GameItemType::Character || type == GameItemType::CharacterPiece;
  // A piece whose character the catalogue lacks still has IsCharacter set but gets no
  // CharacterGameItem or TazoIndex.
  if (const auto character = CharacterOf(_giModel)) {
    CharacterGameItem = character;
    TazoIndex = The<CharacterFacade>()->GetTazoIndexByCharacterId(character->Id(), 1);
  }
  // The look-up goes by this item's own id and the cast lets only a character through; without
  // UpdateCharacterTazo the value stays -1.
  const auto owned = std::dynamic_pointer_cast<PlayerItemCharacter>(The<InventoryFacade>()->GetItem(_giModel->Id()));
  if (owned && UpdateCharacterTazo) CharacterTazo = owned->EvolutionLevel;
}

void GIModelIconViewModel::ShowRegion() {
  // Each picture has its own LatestResponse, because a second callback from the same one would
  // make the first answer void.
  const auto assets = The<AssetFacade>();
  assets->GetIconMeshMaterialInfoByIdAsync(
      _giModel->Id(), _icon.MakeCallback([this](const MeshMaterialInfo& icon) { RegionIcon = icon; }));
  assets->GetTazoMeshMaterialInfoByIdAsync(
      _giModel->Id(), _tazo.MakeCallback([this](const MeshMaterialInfo& tazo) { RegionTazo = tazo; }));
  const std::string name = Engine::ToLower(_giModel->Name());
  Text = name.empty() ? "" : The<RegionFacade>()->GetRegionNameFormatted(name);
}

void GIModelIconViewModel::ShowGadget() {
  IsLoadingPlayerItem = true;
  _playerItemDropAsync->GetPlayerItemAsync(_gadget.MakeCallback([this](const std::shared_ptr<PlayerItem>& item) {
    const auto gadget = std::dynamic_pointer_cast<PlayerItemGadget>(item);
    IsGadget = gadget != nullptr;
    // A gadget keeps the card in its loading state until the atlases are there too; for another
    // item or null the loading ends here.
    IsLoadingPlayerItem = IsGadget;
    if (!gadget) return;
    const auto show = [this, gadget](const auto&...) {
      IsLoadingPlayerItem = false;
      if (!_gadgetItemViewModel) return;
      _gadgetItemViewModel->SetData(gadget);
      _gadgetItemViewModel->OnShow();
    };
    // _gadget can be used again, since its first answer has just arrived; a Clean during either
    // step stops the rest.
    GadgetItemContextHelper::LoadAtlasesAsync(_frameAssetHandle, _primaryStatIconHandle, _gadget.MakeCallback(show));
  }));
}

// ---- The rewards of a new level

static constexpr const char* _slots = "missions_slots";
static constexpr const char* _slotsTitle = "idle_show_feature_slot_name";

void GIItemDropIconViewModel::SetData(const Engine::Any& data) {
  const auto* reward = data.As<LevelUpRewardDrop>();
  // Other data leaves the earlier reward in place.
  if (!reward) return;
  _itemDropEntity = reward->ItemDropEntity;
  if (std::dynamic_pointer_cast<PlayerItemDropAsync>(_itemDropEntity)) {
    GIModelIconViewModel::SetData(_itemDropEntity);
  } else {
    // A new mission slot has no model in the catalogue, so the base class has nothing to show and
    // OnShow below fills the card.
    GIModelIconViewModel::SetData(The<GameItemFacade>()->GetModelById(_itemDropEntity->ItemId));
  }
}

void GIItemDropIconViewModel::OnShow() {
  _missing.Forget();
  // The base class clears the bindings, so everything that follows has to come after it.
  GIModelIconViewModel::OnShow();
  if (!_itemDropEntity) return;
  IsSpecialDrop = _itemDropEntity->IsSpecialDrop;
  // ShowTitle reads this flag, so it is set before a title is shown.
  ShowMissionsSlots = _itemDropEntity->ItemId == _slots;
  if (ShowMissionsSlots) ShowSlots();
  if (const auto gadget = std::dynamic_pointer_cast<PlayerItemDropAsync>(_itemDropEntity)) {
    // The answer serves only as a signal: ShowTitle reads the drop's ItemId again once the gadget
    // is known.
    gadget->GetPlayerItemAsync(_missing.MakeCallback([this](const std::shared_ptr<PlayerItem>&) { ShowTitle(); }));
  } else {
    ShowTitle();
  }
  // Comes last because it replaces the Text that ShowItem or ShowSlots has set.
  if (ShowNameAsQuantity) Text = StringUtils::ToUnitPresentationCommaOnly(_itemDropEntity->Amount);
}

void GIItemDropIconViewModel::ShowTitle() {
  const auto item = The<GameItemFacade>()->GetModelById(_itemDropEntity->ItemId);
  Title = ShowMissionsSlots ? Localized(_slotsTitle) : item ? ItemFacts::Of(item).Name : "";
}

void GIItemDropIconViewModel::ShowSlots() {
  Text = "0";
  The<AssetFacade>()->GetGameItemSetupIconByIdAsync(
      _slots, _missing.MakeCallback([this](const AssetFacade::SpriteRef& icon) { Icon = icon; }));
  const auto missions = The<MissionsFacade>();
  const auto mission = missions ? missions->GetIdleMission() : nullptr;
  // Without an idle mission both numbers keep their cleared values.
  if (!mission) return;
  PreviousSlotsNumber = mission->PreviousSlots;
  CurrentSlotsNumber = mission->AvailableSlots;
}

void GIItemDropIconViewModel::OnCardClick(Engine::Ref<Engine::UiRect> clickedRect) {
  if (!_itemDropEntity) return;
  if (const auto gadget = std::dynamic_pointer_cast<PlayerItemDropAsync>(_itemDropEntity)) {
    return InfoRewardPopupData::OpenGadget(RewardsStates::INFO_REWARDS_SUMMARY, gadget);
  }
  ShowRewardTooltipMessage message{.RewardRect = clickedRect, .GameItem = GameItem.Value()};
  // Without an item only a mission slot can still be explained, through texts of its own; an
  // unknown item gets no tooltip.
  if (!message.GameItem) {
    if (_itemDropEntity->ItemId != _slots) return;
    message.OtherIdentifier = _slots;
    message.OtherTitle = _slotsTitle;
    message.OtherDescription = "idle_show_feature_slot_description";
  }
  Morvent::MessageRouter::RaiseMessage(message);
}

}  // namespace Quib
