#include "source/Features/Home/Houses/HomeScreenEventCarouselSlot.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Animation/Play.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Links/DeepLinkManager.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(HomeScreenEventCarouselItem, BaseHomeScreenItem, _defaultItemData, _secsPerItem, _currentBanner, _nextBanner,
         _turn);
DESCRIBE(HomeScreenEventCarouselSlot, BaseHomeScreenSlot);

// ---- The house

void HomeScreenEventCarouselSlot::OnModelInstantiated(Engine::SceneObject& newObject) {
  _carouselItem = newObject.Find<HomeScreenEventCarouselItem>();
  BaseHomeScreenSlot::OnModelInstantiated(newObject);
}
void HomeScreenEventCarouselSlot::Open() {
  if (_carouselItem) _carouselItem->Click();
}

// ---- Its banners

void HomeScreenEventCarouselItem::Initialize() {
  _default = std::make_shared<BannerData>();
  _default->Title = Localized(_defaultItemData.Title);
  _default->Description = Localized(_defaultItemData.Description);
  _default->DeepLink = _defaultItemData.DeepLink;
  _default->Image = _defaultItemData.Image;
  _currentBannerData = _default;
  _currentBanner->SetData(_default);
  MessageRouter::AddListener<LiveOpsEventsUpdatedMessage>(
      Engine::Bind<&HomeScreenEventCarouselItem::HandleEvents>(this));
  Start();
}
void HomeScreenEventCarouselItem::HandleEnable() {
  BaseHomeScreenItem::HandleEnable();
  _isTurning = false;  // switching the object off has also ended a turn under way
  if (_default) Start();
}

void HomeScreenEventCarouselItem::Start() {
  if (_isTurning || !IsActiveAndEnabled()) return;  // the loop of the turn under way also shows new banners
  StopRoutine(_turns);
  _turns = StartRoutine(RotateBanners());
}

Engine::Routine HomeScreenEventCarouselItem::RotateBanners() {
  for (;; co_await Engine::Seconds(_secsPerItem)) {
    UpdateCarouselEvents();
    const Banner next = GetNextBannerData();
    if (next == _currentBannerData) continue;
    _isTurning = true;
    _nextBanner->SetData(next);
    co_await Play(_turn, "next", "Next");
    _currentBanner->SetData(next);
    _currentBannerData = next;
    _isTurning = false;
  }
}

HomeScreenEventCarouselItem::Banner HomeScreenEventCarouselItem::GetNextBannerData() const {
  if (_items.empty()) return _default;
  const auto current = std::ranges::find(_items, _currentBannerData);
  const size_t index = current == _items.end() ? 0 : size_t(current - _items.begin());
  return _items[(index + 1) % _items.size()];
}

void HomeScreenEventCarouselItem::UpdateCarouselEvents() {
  static constexpr size_t maxCarouselBanners = 3;
  auto events = The<LiveOpsEventFacade>()->GetCarouselEvents();
  std::ranges::stable_sort(events, [](const auto& one, const auto& other) { return one->CompareTo(*other) < 0; });
  std::vector<Banner> banners;
  for (const auto& event : events) {
    const auto known = std::ranges::find(_items, event, [](const Banner& banner) { return banner->PlayerItem; });
    Banner banner = known == _items.end() ? std::make_shared<BannerData>() : *known;
    if (known == _items.end()) banner->SetData(event, *event->GetGameItem<GICarouselEvent>());
    if (banner->IsValid()) banners.push_back(std::move(banner));
    if (banners.size() == maxCarouselBanners) break;
  }
  _items = std::move(banners);
}

void HomeScreenEventCarouselItem::Click() {
  const std::string link = _currentBanner->DeepLink();
  if (!_isTurning && !link.empty()) DeepLinkManager::Instance().OpenUri(link);
}

}  // namespace Quib
