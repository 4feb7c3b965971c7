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
void BattlePassFacade::AskIfPremium(Engine::Callback<void(bool isPremium)> told) {
  const auto tell = [this, told = std::move(told)] { told(_eventQuestService->IsPremiumBattlePass); };
  if (!_eventQuestService->BattlePass || _eventQuestService->IsPremiumBattlePass) return tell();
  _eventQuestService->GetPlayerBattlePassStatus(Engine::Bind(this, [tell, lock = UIManagerUtils::Lock(true)]() mutable {
    lock.reset();  // links aren't followed while the screen is locked
    tell();
  }));
}

}  // namespace Quib
