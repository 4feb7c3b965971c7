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

void BattlePassFacade::AskIfPremium(Engine::Callback<void(bool isPremium)> told) {
  const bool isKnown = !_eventQuestService->BattlePass || _eventQuestService->IsBattlePassStatusKnown();
  if (isKnown) return told(_eventQuestService->IsPremiumBattlePass);
  auto look = [this, told = std::move(told), lock = UIManagerUtils::Lock(true)] { AskIfPremium(told); };
  _eventQuestService->GetPlayerBattlePassStatus(Engine::Bind(this, std::move(look)));
}

}  // namespace Quib
