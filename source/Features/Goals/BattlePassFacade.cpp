#include "source/Features/Goals/BattlePassFacade.h"

#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<BattlePassFacade> _entry(53);

BattlePassFacade::BattlePassFacade(Engine::Ref<EventQuestServiceOnline> eventQuestService,
                                   Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : _eventQuestService(std::move(eventQuestService)), _globalTimeFacade(std::move(globalTimeFacade)) {}

float BattlePassFacade::GetRemainingTimeInSeconds() const {
  const auto& battlePass = _eventQuestService->BattlePass;
  return battlePass ? _globalTimeFacade->GetDifferenceInSeconds(battlePass->EndDate) : 0;
}

// Only a positive response is remembered: the player may buy the pass on another device after a negative one.
void BattlePassFacade::RequestIsPremium(Engine::Callback<void(bool isPremium)> callback) {
  const auto report = [this, callback = std::move(callback)] { callback(_eventQuestService->IsPremiumBattlePass); };
  if (!_eventQuestService->BattlePass || _eventQuestService->IsPremiumBattlePass) return report();
  _eventQuestService->GetPlayerBattlePassStatus(
      Engine::Bind(this, [report, lock = UIManagerUtils::Lock(true)]() mutable {
        lock.reset();  // links aren't followed while the screen is locked
        report();
      }));
}

}  // namespace Quib
