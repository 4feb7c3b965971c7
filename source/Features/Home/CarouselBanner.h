#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class GICarouselEvent;
class PlayerItemLiveOpsEvent;

// An event as home's billboard tells of it. Its picture comes later.
struct BannerData {
  std::shared_ptr<PlayerItemLiveOpsEvent> PlayerItem;  // none: the banner that hangs there when there is no event
  std::string Title, Description, DeepLink;
  Engine::Ref<Engine::Texture> Image;
  int64_t TimeReference = 0;  // when the event's state changes, server time; below 1: never
  Engine::Event<> OnImageLoaded;

  void SetData(const std::shared_ptr<PlayerItemLiveOpsEvent>& playerItem, const GICarouselEvent& gameItem);
  bool IsValid() const;
  void Dispose();  // lets go of the picture
  RECORD(BannerData)

 private:
  BundleAssetContainer<Engine::Texture> _background;
};

// Shows one of them.
class CarouselBanner : public ViewModelOf<BannerData> {
 public:
  PropertyBinding<std::string> Title, Description, TimeLeft;
  PropertyBinding<bool> HasTitle, HasTime;
  PropertyBinding<RawImageBindingSetup> Image;

  void SetData(const Engine::Any& data) override;
  void HandleDestruction() override;
  std::string DeepLink() const { return _data ? _data->DeepLink : ""; }  // of the banner that hangs there

 private:
  void ShowImage();
  void HandleEnd() { HasTime = false; }

  ServerCountdown _countdown{TimeLeft, Engine::Bind<&CarouselBanner::HandleEnd>(this)};
  DESCRIBED(CarouselBanner)
};

}  // namespace Quib
