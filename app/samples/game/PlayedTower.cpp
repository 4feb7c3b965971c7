#include "app/samples/game/Hands.h"
#include "app/samples/game/ModePlayer.h"
#include "engine/core/Routine.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Taps the first of these that the tower's screen shows: a message, the open stash, then the battle.
static void TapNext() {
  for (const char* button : {"OK", "Continue", "Claim", "Battle"}) {
    if (Hands::CanTap(button)) return Hands::Touch(button);
  }
}

static Engine::Routine Enter() {
  const auto isWanted = ModePlayer::MakeAttemptCheck();
  co_await Engine::Until([=] { return !isWanted() || The<EnduranceTowerFacade>()->GetMainEnduranceTowerEvent(); });
  if (!isWanted()) co_return;
  The<EnduranceTowerFacade>()->SelectEnduranceTower(The<EnduranceTowerFacade>()->GetMainEnduranceTowerEvent());
  while (isWanted() && UIManagerUtils::IsAtUIState(UIStateConstants::ENDURANCE_TOWER)) {
    TapNext();
    for (int32_t frame = 0; frame < 3; ++frame) co_await Engine::NextFrame();  // the screen needs them to react
  }
}
static const ModePlayer::Mode _tower("tower", [] { Engine::Routines::Start(Enter()); });

}  // namespace Quib
