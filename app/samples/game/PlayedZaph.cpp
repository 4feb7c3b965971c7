#include "app/samples/game/CardTaps.h"
#include "app/samples/game/ModePlayer.h"
#include "engine/core/Routine.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Features/Zaph/Event/ZaphEventViewModel.h"
#include "source/Features/Zaph/ZaphBattleModeFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Event = ZaphEventFacade::Event;

static bool IsRunning(const Event& event) { return event && event->State == ELiveOpsEventState::Started; }
static Event FindEvent() {
  return The<ZaphEventFacade>()->SelectActiveEventByPriority(The<ZaphEventFacade>()->GetCachedEvents());
}

// Returns the next place to tap on the way to the battle, whichever screen is open.
static CardTaps::Place FindNext(const Event& event, const ZaphEventStageInfo& stage) {
  const auto text = [](const std::string& key) { return The<LocalizationService>()->Localize(key); };
  if (Hands::CanSee(ZaphStates::ZAPH_EVENT_HUB)) return CardTaps::Find(text(event->TitleKey));
  if (Hands::CanSee(ZaphStates::ZAPH_ACHIEVEMENTS)) return CardTaps::Find("Stages");
  return Hands::CanSee(ZaphStates::ZAPH_EVENT) ? CardTaps::FindInCard("Battle", text(stage.Title)) : std::nullopt;
}

// Only alliances fight bosses, so a player without an alliance joins one first. Then chooses the stage named by
// `Stage`, or else the next one.
static Engine::Routine Challenge() {
  const auto isWanted = ModePlayer::MakeAttemptCheck();
  const auto alliances = The<AllianceFacade>();
  if (!alliances->IsPlayerInAlliance()) alliances->JoinAlliance("Green Star", {}, {});
  The<ZaphEventFacade>()->ForceUpdateZaphEvents();
  co_await Engine::Until([isWanted, alliances] {
    if (!isWanted()) return true;
    const Event event = FindEvent();
    return alliances->IsPlayerInAlliance() && IsRunning(event) &&
           !The<ZaphEventFacade>()->GetCachedStages(event).empty();
  });
  if (!isWanted()) co_return;
  const Event event = FindEvent();
  const auto next = event->Stages[size_t(ZaphEventViewModel::StageToFight(event->Stages))];
  // The card of that stage may be out of sight.
  if (const auto named = event->GetStageById(ModePlayer::Stage); named && named != next) {
    Morvent::UIManager::Instance().ChangeState(ZaphStates::ZAPH_EVENT, event);  // the battle returns to this screen
    The<ZaphBattleModeFacade>()->StartMatchSetup(named);
    co_return;
  }
  The<ZaphEventFacade>()->OpenZaphHub();
  CardTaps taps;
  while (isWanted() && !Hands::CanSee(TeamsStates::SET_ATTACKERS)) {
    taps.TapIfStill(FindNext(event, *next));
    for (int32_t frame = 0; frame < 3; ++frame) co_await Engine::NextFrame();  // the screen needs them to react
  }
}
static const ModePlayer::Mode _zaph("zaph", [] { Engine::Routines::Start(Challenge()); });

}  // namespace Quib
