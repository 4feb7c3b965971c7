#include "source/Features/Collection/Characters/CollectionRegionViewModel.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterBadges.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CollectionRegionViewModel, ToggleItemViewModel, Name, Items, Blocked, NotificationText, Region, _regionId);
DESCRIBE(CollectionRegionsViewModel, ScrollableViewModel, Regions);

void CollectionRegionViewModel::HandleCreation() {
  ToggleItemViewModel::HandleCreation();
  NotificationBadgeManager::Instance().Counted.Add(Engine::Bind(this, [this] {
    if (IsShown()) UpdateData();
  }));
  Morvent::MessageRouter::AddListener<RegionSelectedMessage>(
      Engine::Bind(this, [this](const RegionSelectedMessage& message) {
        const bool isCollection = message.Origin == RegionSelectedMessage::EOrigin::Collection;
        if (isCollection && message.RegionId == RegionId() && !IsSelected()) ToggleItemViewModel::OnSelect();
      }));
}

void CollectionRegionViewModel::OnShow() {
  ToggleItemViewModel::OnShow();
  UpdateData();
}

void CollectionRegionViewModel::UpdateData() {
  const auto characters = The<CollectionFacade>()->GetCollectionList(RegionId());
  Owner().SetActive(!characters.empty());
  if (characters.empty()) return;
  Items = Engine::Format("{0}/{1}", std::ranges::count_if(characters, &CharacterDataInfo::Unlocked), characters.size());
  Region = The<RegionFacade>()->GetRegion(RegionId());
  Blocked = !RegionId().empty() && !The<RegionFacade>()->IsRegionUnlocked(RegionId());
  Name = Engine::ToUpper(GetTitle());
  NotificationText = Blocked ? InGameNotificationUtils::Badge() : InGameNotificationUtils::Format(CountNotifications());
  // Marks the tab without a new selection, since the list already shows its region.
  if (The<CollectionFacade>()->Region() == RegionId()) ToggleItemViewModel::OnSelect();
}

std::string CollectionRegionViewModel::GetTitle() const {
  if (RegionId().empty()) return Localized("ui_text_collection_overview_all");
  if (Blocked) return The<RegionFacade>()->GetRegionUnlockConditionText(Region);
  return The<RegionFacade>()->GetRegionNameFormatted(Engine::ToLower(Region->Name()));
}
int32_t CollectionRegionViewModel::CountNotifications() const {
  auto& badges = NotificationBadgeManager::Instance();
  return RegionId().empty() ? badges.GetNotificationValue<CollectionNotificationBadgeNode>()
                            : badges.GetNotificationValue<CollectionRegionNotificationBadgeNode>(RegionId());
}

void CollectionRegionViewModel::OnSelect() {
  ToggleItemViewModel::OnSelect();
  The<CollectionFacade>()->SelectRegion(RegionId());
}

void CollectionRegionsViewModel::OnShow() {
  ScrollableViewModel::OnShow();
  const auto selected = std::ranges::find(Regions, The<CollectionFacade>()->Region(),
                                          [](const auto& region) { return region->RegionId(); });
  if (selected != Regions.end()) CentralizeScrollRectOnChild(int32_t(selected - Regions.begin()));
}

}  // namespace Quib
