#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Features/Zaph/Info/ZaphStageInfoPopupViewModel.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"

namespace Quib {

// Explains the boss, and the skills that matter on the stage.
class ZaphStageInfoTabDetails : public ZaphStageInfoTab {
 public:
  PropertyBinding<Engine::Ref<Engine::Texture>> Banner;
  PropertyBinding<bool> ShowBannerLoadingWheel;
  PropertyBinding<std::vector<ZaphStageInfoModule>> Modules;

  int32_t GetTabId() const override { return int32_t(EZaphStageInfoPopupTab::Details); }
  void OnTabUnselected() override { ShowBannerLoadingWheel = false; }
  void OnDismiss() override;

 protected:
  void ShowStage(const Stage& stage) override;

 private:
  void HandleBanner(Engine::Ref<Engine::Texture> banner);

  BundleAssetContainer<Engine::Texture> _banner;
  DESCRIBED(ZaphStageInfoTabDetails)
};

}  // namespace Quib
