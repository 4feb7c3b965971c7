#include "source/Game/Services/ServerAlarm.h"

#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"

namespace Quib {

static bool HasReached(int64_t serverTime) {
  auto services = Glidan::ServiceFactory::Instance().Resolve<ClientServices>(true);
  auto clock = services ? services->Get<GlobalTimeService>() : nullptr;
  return clock && clock->ServerTime() >= serverTime;
}

void ServerAlarm::Set(int64_t serverTime) {
  Clear();
  _time.Begin(serverTime);
  _waiting = Engine::Routines::Start(RingAt(serverTime));
}

void ServerAlarm::Clear() { Engine::Routines::Stop(_waiting); }

Engine::Routine ServerAlarm::RingAt(int64_t serverTime) {
  if (HasReached(serverTime)) co_await Engine::RealSeconds(_time.Pause());
  co_await Engine::Until([serverTime] { return HasReached(serverTime); });
  _time.HandleDue();
  _ring();
}

}  // namespace Quib
