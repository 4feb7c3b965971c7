#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class GICarouselEvent;
class PlayerItemLiveOpsEvent;

// The content of a banner on the town's billboard. The picture is loaded later.
struct BannerData {
  std::shared_ptr<PlayerItemLiveOpsEvent> PlayerItem;  // null: the banner for times without an event
  std::string Title, Description, DeepLink;
  Engine::Ref<Engine::Texture> Image;
  int64_t TimeReference = 0;  // the server time at which the event changes its state; below 1: never
  Engine::Event<> OnImageLoaded;

  void SetData(const std::shared_ptr<PlayerItemLiveOpsEvent>& playerItem, const GICarouselEvent& gameItem);
  bool IsValid() const;
  void Dispose();  // releases the picture
  RECORD(BannerData)

 private:
  BundleAssetContainer<Engine::Texture> _background;
};

// Shows a BannerData on the billboard.
class CarouselBanner : public ViewModelOf<BannerData> {
 public:
  PropertyBinding<std::string> Title, Description, TimeLeft;
  PropertyBinding<bool> HasTitle, HasTime;
  PropertyBinding<RawImageBindingSetup> Image;

  void SetData(const Engine::Any& data) override;
  std::string DeepLink() const { return _data ? _data->DeepLink : ""; }  // empty without a banner

 private:
  void ShowImage();
  void HandleEnd() { HasTime = false; }

  ServerCountdown _countdown{TimeLeft, Engine::Bind<&CarouselBanner::HandleEnd>(this)};
  DESCRIBED(CarouselBanner)
};

}  // namespace Quib
