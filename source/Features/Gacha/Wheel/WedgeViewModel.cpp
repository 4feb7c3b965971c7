#include "source/Features/Gacha/Wheel/WedgeViewModel.h"

#include "source/Common/Util/SpriteHelper.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(WedgeViewModel, ViewModel, SpriteBinding, IsLoading, IsCharacterBinding, CharacterGameItem, TazoIndex);

void WedgeViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* wedge = data.As<GachaWedge>();
  if (!wedge) throw Engine::ArgumentError("No GachaWedge received.");
  _gachaWedge = *wedge;
}

void WedgeViewModel::OnShow() {
  ViewModel::OnShow();
  const AssetMap& assets = _gachaWedge.AssetsMap;
  if (assets.contains(EAssetType::Icon)) {
    Unload();
    _handle =
        The<AssetFacade>()->GetWedgeIcon(assets[EAssetType::Icon], Engine::Bind<&WedgeViewModel::OnAssetLoaded>(this));
    IsLoading = _handle != nullptr;
  }
  if (assets.contains(EAssetType::Tazo)) IsCharacterBinding = !assets[EAssetType::Tazo].empty();
}

void WedgeViewModel::OnAssetLoaded(const std::shared_ptr<IAssetHandle>& handle) {
  if (handle != _handle) return;
  IsLoading = false;
  const auto sprite = SpriteHelper::CreateSpriteFromAsset(handle->Asset());
  if (!sprite) return;
  SpriteBinding = sprite;
  // The picture of a character has the character's name.
  auto character = The<GameItemFacade>()->GetGameItemByName<GICharacter>(sprite->Name, GameItemType::Character);
  if (character) TazoIndex = The<CharacterFacade>()->GetTazoIndexByCharacterId(character->Id(), 1);
  CharacterGameItem = character;
}

void WedgeViewModel::OnHide() {
  SpriteBinding = Engine::Ref<Engine::Sprite>();
  Unload();
  ViewModel::OnHide();
}

void WedgeViewModel::Unload() {
  if (_handle) std::exchange(_handle, nullptr)->Unload();
}

}  // namespace Quib
