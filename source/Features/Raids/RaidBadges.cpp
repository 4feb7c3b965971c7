#include "source/Features/Raids/RaidBadges.h"

#include "source/Features/Crates/CrateBadges.h"
#include "source/Features/Raids/BattleLogFacade.h"
#include "source/Game/Badges/NotificationBadgeManager.h"

namespace Quib {

using Badges = NotificationBadgeManager;

static const Badges::Entry<DefenseLogNotificationBadgeNode, BankManagerNotificationBadgeNode> _log(1);
static const Badges::Entry<CompetitiveDefenseLogNotificationBadgeNode, DefenseLogNotificationBadgeNode> _attacks(1);

CompetitiveDefenseLogNotificationBadgeNode::CompetitiveDefenseLogNotificationBadgeNode(
    Engine::Ref<BattleLogFacade> battleLogFacade)
    : _battleLogFacade(std::move(battleLogFacade)) {}

void CompetitiveDefenseLogNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  _ownValue = _battleLogFacade && _battleLogFacade->HasCompetitivePlayDefenseLog();
}

}  // namespace Quib
