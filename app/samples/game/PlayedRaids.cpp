#include "app/samples/game/ModePlayer.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Features/Raids/PvpBattleModeFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"

namespace Quib {

static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }

// Called with the result of the next search: attacks the first rival, or the one in the match named by `Stage`.
static void Raid(const MatchMakingFacade::Result& found);
static const Engine::Callback<void(const MatchMakingFacade::Result&)> _listener(&Raid);
static std::function<bool()> _isWanted;
static void Raid(const MatchMakingFacade::Result& found) {
  Locator().Resolve<MatchMakingFacade>()->MatchmakingTargetUpdate.Remove(_listener);
  if (!found || !_isWanted()) return;
  for (const auto& target : found->EntryList) {
    if (!ModePlayer::Stage.empty() && target->MatchMakingId != ModePlayer::Stage) continue;
    return Locator().Resolve<PvpBattleModeFacade>()->StartRaidMatchSetup(target);
  }
}
static const ModePlayer::Mode _raid("raid", [] {
  const auto raids = Locator().Resolve<MatchMakingFacade>();
  _isWanted = ModePlayer::MakeAttemptCheck();
  raids->MatchmakingTargetUpdate.Add(_listener);
  raids->SearchMatch();
});

static const ModePlayer::Mode _revenge("revenge", [] {
  for (const auto& crate :
       Locator().Resolve<InventoryFacade>()->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate)) {
    if (crate->ContestState != ECrateContestState::RevengeAvailable) continue;
    const auto raids = Locator().Resolve<PvpBattleModeFacade>();
    const auto fight = [raids, isWanted = ModePlayer::MakeAttemptCheck()](const auto& thief) {
      if (isWanted()) raids->StartRevengeMatchSetup(thief);
    };
    return raids->GetRevengeInfo(crate, fight, {});
  }
  throw Engine::MissingError("No crate has been stolen.");
});

}  // namespace Quib
