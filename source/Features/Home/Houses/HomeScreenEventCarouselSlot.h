#pragma once

#include "source/Features/Home/CarouselBanner.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

struct LiveOpsEventsUpdatedMessage;

// What hangs on the billboard: up to three banners of events that run take turns, else the one that is always there.
class HomeScreenEventCarouselItem : public BaseHomeScreenItem {
 public:
  void HandleEnable() override;
  void HandleDestruction() override;
  void Click();  // goes where the banner leads

 protected:
  void Initialize() override;
  void OnEnterHomeScreen() override {}
  void OnBeforeLeaveHomeScreen() override {}

 private:
  using Banner = std::shared_ptr<BannerData>;

  void HandleEvents(const LiveOpsEventsUpdatedMessage&) { Start(); }
  void Start();
  Engine::Routine TakeTurns();
  void UpdateCarouselEvents();
  Banner GetNextBannerData() const;

  BannerData _defaultItemData;  // its texts are keys
  float _secsPerItem = 6;
  Engine::Ref<CarouselBanner> _currentBanner, _nextBanner;
  Engine::Ref<Engine::Animator> _turn;  // the next one comes in the place of the current one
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
