#include "source/Features/BattleModes/End/EndMatchCollectionButtonViewModel.h"

#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/Characters/CharacterBadges.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EndMatchCollectionButtonViewModel, ViewModel, NotificationBinding, IsUsable, OnClick);

void EndMatchCollectionButtonViewModel::OnShow() {
  ViewModel::OnShow();
  IsUsable = TutorialStatus::IsCompleted();
  auto& badges = NotificationBadgeManager::Instance();
  NotificationBinding = InGameNotificationUtils::Format(badges.GetNotificationValue<CollectionNotificationBadgeNode>());
}

void EndMatchCollectionButtonViewModel::OnClick() { The<EndMatchFacade>()->LeaveBattleToCollection(); }

}  // namespace Quib
