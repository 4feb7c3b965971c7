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
  // Called before a purchase, so that nobody pays twice. If a season runs and its pass isn't known to be premium, this
  // sends a request and locks the screen until the response. If none arrives, `callback` isn't called.
  void RequestIsPremium(Engine::Callback<void(bool isPremium)> callback);

 private:
  Engine::Ref<EventQuestServiceOnline> _eventQuestService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib
