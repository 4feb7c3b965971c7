#include "source/Features/BattleView/Hud/BattleClock.h"

#include "source/Battle/BattleInstance.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

BattleClock::BattleClock(PropertyBinding<std::string>& timeLeft, PropertyBinding<float>& length,
                         Engine::Callback<void()> ended, Engine::Callback<void()> leave)
    : _length(length),
      _ended(std::move(ended)),
      _leave(std::move(leave)),
      _countdown(timeLeft, Engine::Bind<&BattleClock::OnBattleTimeEnded>(this)) {}

void BattleClock::Start(float seconds) {
  Stop();
  if (seconds > 0) _waiting = Engine::Routines::Start(StartWhenReady(seconds));
}

void BattleClock::Stop() {
  Engine::Routines::Stop(_waiting);
  _countdown.Clear();
  _length = 0;
}

Engine::Routine BattleClock::StartWhenReady(float seconds) {
  co_await Engine::Until([] {
    const auto director = The<NewVadovFacade>()->VadovMaestro;
    return director && director->IsVadovReady();
  });
  _countdown.Set(The<GlobalTimeFacade>()->ServerTime() + int64_t(seconds * 1000));
  _length = seconds;
}

void BattleClock::OnBattleTimeEnded() {
  // If the battle is already decided, the player may watch the last attack.
  const auto director = The<NewVadovFacade>()->VadovMaestro;
  if (director && director->BattleInstance->BattleState() == Battle::EBattleState::Ended) return;
  _ended();
  ActionDialogHelper::ShowDialog(_leave, EActionDialogueType::Confirm, "arena_battle_timeout_popup_title",
                                 "arena_battle_timeout_popup_description", "bt_ok", "",
                                 /*closeOnBackgroundClick=*/false, {}, UILayerConstants::LAYER_ONE);
  The<NewVadovFacade>()->RaiseForceDisableAutoBattle();
}

}  // namespace Quib
