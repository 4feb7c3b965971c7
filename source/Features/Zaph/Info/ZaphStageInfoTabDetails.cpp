#include "source/Features/Zaph/Info/ZaphStageInfoTabDetails.h"

#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"

namespace Quib {

DESCRIBE(ZaphStageInfoTabDetails, ZaphStageInfoTab, Banner, ShowBannerLoadingWheel, Modules);

void ZaphStageInfoTabDetails::ShowStage(const Stage& stage) {
  Modules = stage->InfoModules;
  if (_banner.CurrentAssetPath() != stage->BannerAssetPath) {
    _banner.OnAssetLoaded = Engine::Bind<&ZaphStageInfoTabDetails::HandleBanner>(this);
    Banner = nullptr;
    ShowBannerLoadingWheel = true;
    _banner.Load(stage->BannerAssetPath);
  } else {
    ShowBannerLoadingWheel = !stage->BannerAssetPath.empty() && !Banner.Value();
  }
}

void ZaphStageInfoTabDetails::HandleBanner(Engine::Ref<Engine::Texture> banner) {
  Banner = banner;
  ShowBannerLoadingWheel = false;
}

void ZaphStageInfoTabDetails::OnDismiss() {
  _banner.Unload();
  Banner = nullptr;
  Modules.Clear();
}

}  // namespace Quib
