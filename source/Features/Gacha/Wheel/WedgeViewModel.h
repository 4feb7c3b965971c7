#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/Models/GachaWedge.h"

namespace Quib {

class GICharacter;
struct IAssetHandle;

// A slot of a gacha wheel, with the picture of its prize.
class WedgeViewModel : public ViewModel {
 public:
  PropertyBinding<Engine::Ref<Engine::Sprite>> SpriteBinding;
  PropertyBinding<bool> IsLoading;
  PropertyBinding<bool> IsCharacterBinding;
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;  // none: the prize is no character
  PropertyBinding<Indexed2DValue> TazoIndex;                        // of the character's portrait

  void SetData(const Engine::Any& data) override;  // a GachaWedge, else ArgumentError
  void OnShow() override;
  void OnHide() override;

 private:
  void OnAssetLoaded(const std::shared_ptr<IAssetHandle>& handle);
  void Unload();

  GachaWedge _gachaWedge;
  std::shared_ptr<IAssetHandle> _handle;  // of the picture
  DESCRIBED(WedgeViewModel)
};

}  // namespace Quib
