#pragma once

#include "source/Features/Home/Houses/CarouselBanner.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

struct LiveOpsEventsUpdatedMessage;

// The town's billboard: up to three banners of running events that alternate, or else the default banner.
class HomeScreenEventCarouselItem : public BaseHomeScreenItem {
 public:
  void HandleEnable() override;
  void Click();  // follows the banner's link

 protected:
  void Initialize() override;
  void OnEnterHomeScreen() override {}
  void OnBeforeLeaveHomeScreen() override {}

 private:
  using Banner = std::shared_ptr<BannerData>;

  void HandleEvents(const LiveOpsEventsUpdatedMessage&) { Start(); }
  void Start();
  Engine::Routine RotateBanners();
  void UpdateCarouselEvents();
  Banner GetNextBannerData() const;

  BannerData _defaultItemData;  // its texts are keys
  float _secsPerItem = 6;
  Engine::Ref<CarouselBanner> _currentBanner, _nextBanner;
  Engine::Ref<Engine::Animator> _turn;  // the animation in which the next banner replaces the current one
  std::vector<Banner> _items;
  Banner _default, _currentBannerData;
  bool _isTurning = false;
  Engine::RoutineHandle _turns;
  DESCRIBED(HomeScreenEventCarouselItem)
};

class HomeScreenEventCarouselSlot : public BaseHomeScreenSlot {
 public:
  void OnModelInstantiated(Engine::SceneObject& newObject) override;

 protected:
  void Open() override;

 private:
  Engine::Ref<HomeScreenEventCarouselItem> _carouselItem;
  DESCRIBED(HomeScreenEventCarouselSlot)
};

}  // namespace Quib
