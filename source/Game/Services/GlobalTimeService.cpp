#include "source/Game/Services/GlobalTimeService.h"

#include <charconv>

#include "client/QuibPlatformFacade.h"
#include "engine/core/DateTime.h"
#include "framework/Frames/EventProxy.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<GlobalTimeService> _entry(1);

// ---- The clock

static int64_t ToMilliseconds(const std::string& text) {  // 0 if it isn't a number
  int64_t milliseconds = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), milliseconds);
  return error == std::errc() && end == text.data() + text.size() ? milliseconds : 0;
}

int64_t GlobalTimeService::ServerTime() {
  if (_lockedTime > 0) return _lockedTime;
  const std::string& reported = Client::QuibPlatformFacade::Instance().GetServerTimeFromService();
  if (reported != _reported) {  // checked here, because callbacks may need the time before the next frame
    _reported = reported;
    _reportedTime = ToMilliseconds(reported);
    _reportedAt = Engine::Time::Real();
    _isNew = true;
  }
  return _reportedTime + 1000 * int64_t(Engine::Time::Real() - _reportedAt);
}

void GlobalTimeService::HandleFrame() {
  ServerTime();
  if (std::exchange(_isNew, false)) OnGlobalTimeUpdated.Raise(0);
}

void GlobalTimeService::TriggerUpdateEvent(int64_t deprecatedTime, int64_t updatedTime) {
  OnGlobalTimeUpdated.Raise(updatedTime - deprecatedTime);
}

// ---- Start and end

void GlobalTimeService::Initialize() {
  double begin = Engine::Time::Real();
  _reportedAt = Engine::Time::Real();
  Morvent::EventProxy::OnUpdate.AddListener(Engine::Bind<&GlobalTimeService::HandleFrame>(this));
  Status = EStatus::Ready;
  _initializeTime = Engine::Time::Real() - begin;
}

void GlobalTimeService::AfterInitialize() {
  int64_t millisecond = Engine::Time::Utc().Ticks / 10'000 % 1000;
  // Analysts know this service as "goal".
  AnalyticsManager::Instance().AddGoalInitialization(true, int64_t(_initializeTime * 1000), millisecond);
}

void GlobalTimeService::Dispose() {
  Morvent::EventProxy::OnUpdate.RemoveListener(Engine::Bind<&GlobalTimeService::HandleFrame>(this));
  IClientSubService::Dispose();
}

}  // namespace Quib
