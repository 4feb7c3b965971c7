#pragma once

#include "source/Common/Downloads/DownloadableAsset.h"
#include "source/Common/Util/NewestAnswer.h"
#include "source/Game/Catalogue/BundleImageBindings.h"
#include "source/Game/Catalogue/PlaceOfIcon.h"
#include "source/Game/Catalogue/RewardIconContext.h"

namespace Engine {
struct Graphic;
}

namespace Quib {

class GIModel;

// Shows the icon of any item, on any kind of image. An icon that arrives after the item has changed is dropped. Without
// an icon nothing shows, but a crate looks like any other.
class RewardIconBinding : public BaseBundleGraphicBinding {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;  // a GIModel or a RewardIconContext
  void SetAsset(const Engine::Ref<Engine::Texture>& texture) override;

 protected:
  void ShowIcon(const GIModel* item, AssetFacade::EIconType type);  // none: nothing shows
  virtual void SetSprite(const Engine::Ref<Engine::Sprite>& sprite);

 private:
  bool IsInBundles() const;
  void Ask();  // for an icon that isn't in the bundles
  void Forget();
  void TakeSprite(const Engine::Ref<Engine::Sprite>& sprite);

  IconPlace _place;
  AssetFacade::EIconType _assetIconType = AssetFacade::EIconType::Regular;
  NewestAnswer _icon;
  bool _isAsked = false;  // and not answered yet
  bool _isCrate = false;
  DownloadableAssetRef<Engine::Ref<Engine::Texture>> _download;
  DESCRIBED(RewardIconBinding)
};

// Shows the icon of a skill or of a tune-up's stats, or the one that a text names.
class SkillIconBinding : public BundleMaterialImageBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  void SetAsset(const Engine::Ref<Engine::Texture>& texture) override;

 private:
  Engine::Ref<Engine::Graphic> _iconShadow;  // may be missing
  DESCRIBED(SkillIconBinding)
};

}  // namespace Quib
