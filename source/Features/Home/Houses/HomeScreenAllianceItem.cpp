#include "source/Features/Home/Houses/HomeScreenAllianceItem.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(HomeScreenAllianceItem, BaseHomeScreenItem, AllianceFlag, HasAlliance, HasNoAlliance);

void HomeScreenAllianceItem::Initialize() {
  _allianceFacade = The<AllianceFacade>();
  MessageRouter::AddListener<AllianceUpdatedMessage>(Engine::Bind<&HomeScreenAllianceItem::HandleAlliance>(this));
}

void HomeScreenAllianceItem::SetUnlocked(bool unlocked) {
  BaseHomeScreenItem::SetUnlocked(unlocked);
  LoadAllianceDetailsData();
}

void HomeScreenAllianceItem::LoadAllianceDetailsData() {
  const bool isMember = _allianceFacade->IsPlayerInAlliance();
  HasAlliance = IsUnlocked() && isMember;
  HasNoAlliance = IsUnlocked() && !isMember;
  if (isMember) AllianceFlag = _allianceFacade->PlayerItemAlliance->AllianceFlagSourceAndPaletteAssetIds();
}

}  // namespace Quib
