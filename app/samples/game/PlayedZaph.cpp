#include "app/samples/game/ModePlayer.h"
#include "engine/core/Routine.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Zaph/ZaphBattleModeFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

static Engine::Ref<ZaphEventFacade> Events() { return Glidan::ServiceFactory::Instance().Resolve<ZaphEventFacade>(); }

// The stage that he names, or the first that he has not beaten; else the hardest.
static ZaphEventFacade::Stage FindStage(const ZaphEventFacade::Stages& stages) {
  for (const auto& stage : stages) {
    const bool isWanted = ModePlayer::Stage.empty() ? !stage->IsBeaten() : ModePlayer::Stage == stage->StageId;
    if (isWanted) return stage;
  }
  return stages.back();
}

static Engine::Routine Challenge() {
  const auto isWanted = ModePlayer::IsStillWanted();
  Events()->ForceUpdateZaphEvents();
  co_await Engine::Until([isWanted] {
    if (!isWanted()) return true;
    const auto event = Events()->SelectActiveEventByPriority(Events()->GetCachedEvents());
    return event && !Events()->GetCachedStages(event).empty();
  });
  if (!isWanted()) co_return;
  const auto event = Events()->SelectActiveEventByPriority(Events()->GetCachedEvents());
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::ZAPH_EVENT, event);  // to which the battle leads back
  Glidan::ServiceFactory::Instance().Resolve<ZaphBattleModeFacade>()->StartMatchSetup(FindStage(event->Stages));
}
static const ModePlayer::Mode _zaph("zaph", [] { Engine::Routines::Start(Challenge()); });

}  // namespace Quib
