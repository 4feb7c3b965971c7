#include "app/samples/game/ModePlayer.h"
#include "engine/core/Routine.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"

namespace Quib {

static Engine::Ref<EnduranceTowerFacade> Towers() {  // none: the game begins anew
  return Glidan::ServiceFactory::Instance().Resolve<EnduranceTowerFacade>(true);
}

// The stage on which he stands.
static void Climb(const EnduranceTowerFacade::Event& event, const EnduranceTowerState& state) {
  const auto& floor = event->EnduranceTower->Floors.at(size_t(state.CurrentFloorIndex));
  Glidan::ServiceFactory::Instance().Resolve<EnduranceTowerBattleModeFacade>()->SelectEnduranceTowerStage(
      floor->Stages.at(size_t(state.CurrentStageIndex)));
}

static Engine::Routine Enter() {
  co_await Engine::Until([] { return !Towers() || Towers()->GetMainEnduranceTowerEvent(); });
  if (!Towers()) co_return;
  const auto event = Towers()->GetMainEnduranceTowerEvent();
  Towers()->SelectEnduranceTower(event);  // to which the battle leads back
  Towers()->GetNewestState(event->Id(), [event](const EnduranceTowerFacade::State& state) {
    if (state) Climb(event, *state);
  });
}
static const ModePlayer::Mode _tower("tower", [] { Engine::Routines::Start(Enter()); });

}  // namespace Quib
