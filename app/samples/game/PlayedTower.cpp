#include "app/samples/game/ModePlayer.h"
#include "engine/core/Routine.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"

namespace Quib {

static Engine::Ref<EnduranceTowerFacade> Towers() {
  return Glidan::ServiceFactory::Instance().Resolve<EnduranceTowerFacade>();
}

// The stage on which he stands.
static void Climb(const EnduranceTowerFacade::Event& event, const EnduranceTowerState& state) {
  const auto& floor = event->EnduranceTower->Floors.at(size_t(state.CurrentFloorIndex));
  Glidan::ServiceFactory::Instance().Resolve<EnduranceTowerBattleModeFacade>()->SelectEnduranceTowerStage(
      floor->Stages.at(size_t(state.CurrentStageIndex)));
}

static Engine::Routine Enter() {
  const auto isWanted = ModePlayer::IsStillWanted();
  co_await Engine::Until([=] { return !isWanted() || Towers()->GetMainEnduranceTowerEvent(); });
  if (!isWanted()) co_return;
  const auto event = Towers()->GetMainEnduranceTowerEvent();
  Towers()->SelectEnduranceTower(event);  // to which the battle leads back
  Towers()->GetNewestState(event->Id(), [event, isWanted](const EnduranceTowerFacade::State& state) {
    if (state && isWanted()) Climb(event, *state);
  });
}
static const ModePlayer::Mode _tower("tower", [] { Engine::Routines::Start(Enter()); });

}  // namespace Quib
