#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Object.h"

namespace Quib {

class EventQuestServiceOnline;
class GlobalTimeFacade;

// The season of the battle pass, for screens.
class BattlePassFacade : public Engine::Object {
 public:
  BattlePassFacade(Engine::Ref<EventQuestServiceOnline> eventQuestService,
                   Engine::Ref<GlobalTimeFacade> globalTimeFacade);
  float GetRemainingTimeInSeconds() const;  // 0: there is no season
  // Before anything is sold, so that nobody pays twice. As long as the pass isn't his, the server is asked each time,
  // with the screen locked until it answers; if it gives no answer, `told` isn't called.
  void AskIfPremium(Engine::Callback<void(bool isPremium)> told);

 private:
  Engine::Ref<EventQuestServiceOnline> _eventQuestService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib
