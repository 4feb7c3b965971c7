#pragma once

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

 private:
  Engine::Ref<EventQuestServiceOnline> _eventQuestService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib
