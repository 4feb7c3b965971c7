#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/Bindings/MeshMaterialInfo.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct Sprite;
struct UiRect;
}  // namespace Engine

namespace Quib {

class GICharacter;
class GIItemDropEntity;
class GIModel;
class PlayerItemDropAsync;
struct LevelUpMessage;

// The small card of an item of the catalogue, or of a gadget that the server makes for the player. The picture comes
// from an icon binding; this view model adds what only some kinds of items show.
class GIModelIconViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<std::string> Text;
  PropertyBinding<Engine::Ref<Engine::Sprite>> Icon;  // only for what isn't an item of the catalogue
  PropertyBinding<bool> IsCharacter, IsRegion, IsBuilding, IsBank;

  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;  // the character, or whose piece it is
  PropertyBinding<Indexed2DValue> TazoIndex;
  PropertyBinding<int32_t> CharacterTazo;  // the evolution of the player's own character; -1: not shown
  PropertyBinding<MeshMaterialInfo> RegionIcon, RegionTazo;
  // The index of its picture among those of unlocked features; -1: it isn't a feature.
  PropertyBinding<int32_t> UnlockedFeatureIndex;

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
  LatestResponse _icon, _tazo, _gadget;
  AssetHandleRef _frameAssetHandle, _primaryStatIconHandle;
  DESCRIBED(GIModelIconViewModel)
};

// A reward of a new level.
struct LevelUpRewardDrop {
  std::shared_ptr<GIItemDropEntity> ItemDropEntity;
  std::shared_ptr<const LevelUpMessage> Message;
};

// The card of a LevelUpRewardDrop; a tap explains it. The drop may also be a new place for the characters' missions,
// which isn't an item.
class GIItemDropIconViewModel : public GIModelIconViewModel {
 public:
  PropertyBinding<std::string> Title;  // in the player's language
  PropertyBinding<bool> IsSpecialDrop, ShowMissionsSlots;
  PropertyBinding<int32_t> PreviousSlotsNumber, CurrentSlotsNumber;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnCardClick(Engine::Ref<Engine::UiRect> clickedRect);

 private:
  void ShowTitle();
  void ShowSlots();

  bool ShowNameAsQuantity = false;  // shows the amount in place of the name
  std::shared_ptr<GIItemDropEntity> _itemDropEntity;
  LatestResponse _missing;  // a gadget's name, or the picture of a mission slot
  DESCRIBED(GIItemDropIconViewModel)
};

}  // namespace Quib
