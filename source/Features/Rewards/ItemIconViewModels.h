#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/Bindings/MeshMaterialInfo.h"
#include "source/Common/Util/NewestAnswer.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct Sprite;
struct UiRect;
}  // namespace Engine

namespace Quib {

class GICharacter;
class GIItemDropEntity;
class GIModel;
class PlayerItem;
class PlayerItemDropAsync;
struct LevelUpMessage;

// The small card of an item of the catalogue, or of a gadget that the server makes for the player. An icon binding finds
// the item's picture; here is what else some kinds show.
class GIModelIconViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<std::string> Text;
  PropertyBinding<Engine::Ref<Engine::Sprite>> Icon;  // of what is no item
  PropertyBinding<bool> IsCharacter, IsRegion, IsBuilding, IsBank;

  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;  // the character, or whose piece it is
  PropertyBinding<Indexed2DValue> TazoIndex;
  PropertyBinding<int32_t> CharacterTazo;  // how far the player's own has evolved; -1: not shown
  PropertyBinding<MeshMaterialInfo> RegionIcon, RegionTazo;
  PropertyBinding<int32_t> UnlockedFeatureIndex;  // its picture among those of unlocked features; -1: it is none

  PropertyBinding<bool> IsGadget, IsLoadingPlayerItem;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void HandleDisable() override;
  void HandleDestruction() override;

 protected:
  void Clean();

 private:
  void ShowItem();
  void ShowRegion();
  void ShowGadget();

  bool UpdateCharacterTazo = false;
  Engine::Ref<ViewModel> _gadgetItemViewModel;  // gets a PlayerItemGadget
  std::shared_ptr<GIModel> _giModel;
  std::shared_ptr<PlayerItemDropAsync> _playerItemDropAsync;
  NewestAnswer _icon, _tazo, _gadget;
  AssetHandleRef _frameAssetHandle, _primaryStatIconHandle;
  DESCRIBED(GIModelIconViewModel)
};

// The card of an item that the player has, with its number if he has several.
class PlayerItemViewModel : public GIModelIconViewModel {
 public:
  void SetData(const Engine::Any& data) override;
  void OnShow() override;

 private:
  std::shared_ptr<PlayerItem> _playerItem;
  DESCRIBED(PlayerItemViewModel)
};

// What a new level has brought.
struct LevelUpRewardDrop {
  std::shared_ptr<GIItemDropEntity> ItemDropEntity;
  std::shared_ptr<const LevelUpMessage> Message;
};

// The card of a LevelUpRewardDrop; a tap explains it. Among these may be a place for the characters' missions, which is
// no item.
class GIItemDropIconViewModel : public GIModelIconViewModel {
 public:
  PropertyBinding<bool> IsSpecialDrop, ShowMissionsSlots;
  PropertyBinding<int32_t> PreviousSlotsNumber, CurrentSlotsNumber;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnCardClick(Engine::Ref<Engine::UiRect> clickedRect);

 private:
  void ShowSlots();

  bool ShowNameAsQuantity = false;  // the amount in place of the name
  std::shared_ptr<GIItemDropEntity> _itemDropEntity;
  NewestAnswer _slotIcon;
  DESCRIBED(GIItemDropIconViewModel)
};

}  // namespace Quib
