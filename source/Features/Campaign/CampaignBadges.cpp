#include "source/Features/Campaign/CampaignBadges.h"

#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"

namespace Quib {

static const NotificationBadgeManager::Entry<BattleModesNotificationBadgeNode, HomeScreenNotificationBadgeNode> _entry(
    2);

BattleModesNotificationBadgeNode::BattleModesNotificationBadgeNode(Engine::Ref<CampaignBattleModeFacade> campaignFacade)
    : SeenBadgesNode(EPersistentDataKey::BattleModesBadgeData) {
  if (campaignFacade) {
    AddChild(Engine::MakeOwned<AllCampaignsNotificationBadgeNode>(campaignFacade->Campaigns(), *this));
  }
}

AllCampaignsNotificationBadgeNode::AllCampaignsNotificationBadgeNode(
    const std::vector<std::shared_ptr<CampaignInfo>>& campaigns, const SeenBadgesNode& seen) {
  for (const auto& campaign : campaigns) AddChild(Engine::MakeOwned<CampaignNotificationBadgeNode>(*campaign, seen));
}
CampaignNotificationBadgeNode::CampaignNotificationBadgeNode(const CampaignInfo& campaign, const SeenBadgesNode& seen)
    : NotificationBadgeNode(campaign.CampaignId()) {
  for (const auto& chapter : campaign.Chapters)
    AddChild(Engine::MakeOwned<ChapterNotificationBadgeNode>(*chapter, seen));
}
ChapterNotificationBadgeNode::ChapterNotificationBadgeNode(const ChapterInfo& chapter, const SeenBadgesNode& seen)
    : NotificationBadgeNode(chapter.ChapterId()) {
  for (const auto& act : chapter.Acts) AddChild(Engine::MakeOwned<ActNotificationBadgeNode>(*act, seen));
}
ActNotificationBadgeNode::ActNotificationBadgeNode(const ActInfo& act, const SeenBadgesNode& seen)
    : NotificationBadgeNode(act.ActId()) {
  if (!act.Stages.empty()) AddChild(Engine::MakeOwned<StageNotificationBadgeNode>(act.Stages[0], seen));
}

StageNotificationBadgeNode::StageNotificationBadgeNode(std::shared_ptr<StageInfo> stage, const SeenBadgesNode& seen)
    : NotificationBadgeNode(stage->StageId(), true), _stage(std::move(stage)) {
  Active = !seen.WasSeen(NodeId());
  StageNotificationBadgeNode::UpdateNode({});  // otherwise the seen state would be lost if the game ended now
}
void StageNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  _ownValue = _stage->Status.Enabled && !_stage->AlreadyBeatenStage();
}

}  // namespace Quib
