#pragma once

#include "source/Common/Downloads/DownloadableAsset.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Game/Catalogue/BundleImageBindings.h"
#include "source/Game/Catalogue/IconLocation.h"
#include "source/Game/Catalogue/RewardIconContext.h"

namespace Engine {
struct Graphic;
}

namespace Quib {

class GIModel;

// Shows the icon of any item, on any kind of image. An icon that arrives after the item has changed is ignored. Without
// an icon nothing is shown, except for a crate, which gets a default picture.
class RewardIconBinding : public BaseBundleGraphicBinding {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;  // a GIModel or a RewardIconContext
  void SetAsset(const Engine::Ref<Engine::Texture>& texture) override;

 protected:
  void ShowIcon(const GIModel* item, AssetFacade::EIconType type);  // null: shows nothing
  virtual void SetSprite(const Engine::Ref<Engine::Sprite>& sprite);

 private:
  bool IsInBundles() const;
  void RequestIcon();  // requests an icon that isn't in the bundles
  void Forget();
  void ShowSprite(const Engine::Ref<Engine::Sprite>& sprite);

  IconLocation _place;
  AssetFacade::EIconType _assetIconType = AssetFacade::EIconType::Regular;
  LatestResponse _icon;
  bool _isRequested = false;  // a request is pending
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
  Engine::Ref<Engine::Graphic> _iconShadow;  // may be null
  DESCRIBED(SkillIconBinding)
};

}  // namespace Quib
