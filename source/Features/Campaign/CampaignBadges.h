#pragma once

#include "source/Game/Badges/SeenBadgesNode.h"

// Badges for an act that has opened, until its first stage was seen or won.
namespace Quib {

class ActInfo;
class CampaignBattleModeFacade;
class CampaignInfo;
class ChapterInfo;
class StageInfo;

class BattleModesNotificationBadgeNode : public SeenBadgesNode {
 public:
  explicit BattleModesNotificationBadgeNode(Engine::Ref<CampaignBattleModeFacade> campaignFacade);
};
struct AllCampaignsNotificationBadgeNode : NotificationBadgeNode {
  AllCampaignsNotificationBadgeNode(const std::vector<std::shared_ptr<CampaignInfo>>& campaigns,
                                    const SeenBadgesNode& seen);
};
struct CampaignNotificationBadgeNode : NotificationBadgeNode {
  CampaignNotificationBadgeNode(const CampaignInfo& campaign, const SeenBadgesNode& seen);
};
struct ChapterNotificationBadgeNode : NotificationBadgeNode {
  ChapterNotificationBadgeNode(const ChapterInfo& chapter, const SeenBadgesNode& seen);
};
struct ActNotificationBadgeNode : NotificationBadgeNode {
  ActNotificationBadgeNode(const ActInfo& act, const SeenBadgesNode& seen);
};
class StageNotificationBadgeNode : public NotificationBadgeNode {
 public:
  StageNotificationBadgeNode(std::shared_ptr<StageInfo> stage, const SeenBadgesNode& seen);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  std::shared_ptr<StageInfo> _stage;
};

}  // namespace Quib
