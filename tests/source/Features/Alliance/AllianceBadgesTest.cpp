#include "source/Features/Alliance/AllianceBadges.h"

#include "framework/Messaging/MessageRouter.h"
#include "protocol/live_ops_alliance.h"
#include "protocol/player_alliances.h"
#include "protocol/player_live_ops.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using namespace Client;

struct AllianceBadgesTest : OwnedItemsTest {};

TEST_F(AllianceBadgesTest, EachAllianceRewardShowsABadgeOnce) {
  TCrate crate;
  crate.Id = "gold";
  AddModel<GICrate>(crate);
  const auto alliance = std::make_shared<PlayerItemAlliance>(TPlayerAlliance());
  InventoryService::Items items{alliance};
  for (const auto& [id, score] : {std::pair("spring", 60), {"summer", 70}, {"autumn", 40}}) {
    TAllianceCrateLiveOpsEvent model;
    model.Id = id;
    model.RewardCrateReferences[50] = "gold";
    AddModel<GIAllianceEvent>(model);
    auto shared = std::make_shared<SharedItemAllianceEvent>();
    shared->EventId = id;
    shared->TotalScore = score;
    alliance->Events.push_back(shared);
    TPlayerAllianceCrateLiveOpsEvent event;
    event.Id = event.LiveopsEventId = id;
    event.State = TELiveOpsEventState::CLAIM;
    items.push_back(std::make_shared<PlayerItemAllianceEvent>(event));
  }
  auto& badges = NotificationBadgeManager::Instance();
  badges.Initialize();
  Inventory.CacheUpdate(items, {}, false);
  EXPECT_EQ(badges.GetNotificationValue<AllianceNotificationBadgeNode>(), 0);
  Morvent::MessageRouter::RaiseMessage(AllianceUpdatedMessage());
  EXPECT_EQ(badges.GetNotificationValue<AllianceNotificationBadgeNode>(), 2);
  EXPECT_EQ(badges.GetNotificationValue<AllianceEventNotificationBadgeNode>("autumn"), 0);
}

}  // namespace
}  // namespace Quib
