#include "sdk/analytics/BatchBuilderService.h"

#include "engine/core/Error.h"
#include "sdk/core/Providers.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::Analytics {

static const std::string _analyticsTag = "[BRISOMI-ANALYTICS BatchBuilderService] ";

template <class T>
static T& Get() {
  return KestrixServiceFactory::GetService<T>();
}

BatchBuilderService::BatchBuilderService(BatchSenderService& sender, EventBatchRepository& repository,
                                         AnalyticsWork& work, FilteringService& filter,
                                         EventProcessorService& processors, const ClientIdProvider& clientId)
    : _sender(sender),
      _repository(repository),
      _work(work),
      _filter(filter),
      _processors(processors),
      _clientId(clientId.ClientId),
      _buildType(CommonConfig::GetConfig().BuildType()) {
  Get<UserIdProvider>().UserId.Changed().Add(Engine::Bind(this, [this](const std::string&) { Flush(); }));
}

// ---- On the caller's thread

static bool CanCarry(const Engine::Any& value) {
  using Category = Engine::AnyKind::Category;
  if (value.IsNone() || value.Is<Engine::Bytes>() || value.Is<Engine::DateTime>()) return true;
  const Category category = value.Table()->Is;
  return category == Category::Flag || category == Category::Integer || category == Category::Number ||
         category == Category::Text || category == Category::Enumeration;
}

static Parameters Merge(std::optional<Parameters> own, const Parameters& external) {
  Parameters parameters = own ? std::move(*own) : Parameters();
  parameters.reserve(parameters.size() + external.size());
  for (const auto& [key, value] : external) {
    if (parameters.emplace(key, value).second) continue;
    throw Engine::ArgumentError(_analyticsTag + "The event has a parameter " + key + " of its own", key);
  }
  for (const auto& [key, value] : parameters) {
    if (CanCarry(value)) continue;
    throw Engine::ArgumentError(
        _analyticsTag + "Parameter type not supported " + Engine::TypeName(value.Kind()) + " in key " + key, key);
  }
  return parameters;
}

void BatchBuilderService::AddEvent(EventType eventType, const std::string& eventName, EventPriority priority,
                                   std::optional<Parameters> own, const Parameters& external) {
  bool isTracked = _filter.ShouldTrackEvent(eventName);
  bool isProcessed = eventType == EventType::Game && _processors.IsEnabled();
  if (!isTracked && !isProcessed) return;
  bool hasOwn = own.has_value();
  PendingEvent event{.Event = {.Time = DateTimeExt::NowUnixTimeMillis(),
                               .Priority = priority,
                               .EventType = eventType,
                               .Name = eventName,
                               .DupeIndex = 0,
                               .Parameters = Merge(std::move(own), external)},
                     .UserId = Get<UserIdProvider>().UserId.Get(),
                     .HasOwnParameters = hasOwn,
                     .IsTracked = isTracked};
  std::unique_lock lock(_incomingLock);
  event.FlushesBefore = _flushCount;
  _incoming.push_back(std::move(event));
  bool isFirst = _incoming.size() == 1;
  lock.unlock();
  if (isFirst) _work.Schedule("AddEvent", Engine::Bind(this, [this] { CreateBatches(0, true, {}); }));
}

void BatchBuilderService::Flush(OnFinish onFinish) {
  std::unique_lock lock(_incomingLock);
  int32_t flush = ++_flushCount;
  lock.unlock();
  _work.Schedule("Flush", Engine::Bind(this, [this, flush, onFinish] { CreateBatches(flush, true, onFinish); }));
}
void BatchBuilderService::Store() { CreateBatches(INT32_MAX, false, {}); }

// ---- From event to file

static void TakeTimeOverride(Event& event) {
  auto found = event.Parameters.find("time_override");
  if (found == event.Parameters.end()) return;
  static const int64_t unixEpoch = Engine::DateTime::FromUnixSeconds(0).FileTime() / 10'000;
  event.Time = found->second.ToInt() / 10'000 - unixEpoch;  // divided first, since the value may be any number
  event.Parameters.erase("time_override");
}

static void NormalizeValues(Engine::ValueMap& parameters) {
  for (auto& [key, value] : parameters) {
    if (value.IsNone()) continue;
    if (value.Table()->Is == Engine::AnyKind::Category::Enumeration) {
      value = value.ToText();
    } else if (auto date = value.As<Engine::DateTime>()) {
      value = (date->ToUtc() - Engine::DateTime::FromUnixSeconds(0)).Ticks / 10'000;
    }
  }
}

void BatchBuilderService::TakeIncoming() {
  std::deque<PendingEvent> incoming;
  {
    std::lock_guard lock(_incomingLock);
    incoming.swap(_incoming);
  }
  for (PendingEvent& pending : incoming) {
    Event& event = pending.Event;
    bool isProcessed = event.EventType == EventType::Game && _processors.IsEnabled();
    TakeTimeOverride(event);
    if (isProcessed) _processors.Process({event.Time, *event.Name, event.Parameters});
    if (!pending.IsTracked) continue;
    NormalizeValues(event.Parameters);
    // Parameters of custom events keep the dots in their names, as in the collector's tables.
    using Standard = StandardizationEventProcessor;
    Standard::StandardizeKeys(
        event.Parameters, isProcessed && pending.HasOwnParameters
                              ? Standard::StandardizeString
                              : [](const std::string& key) { return Engine::ToLower(key); });
    event.Id = IdGenerator::GetUniqueId();
    pending.Size = event.PackedSize();
    _pending.push_back(std::move(pending));
  }
}

void BatchBuilderService::CreateBatches(int32_t flush, bool maySend, const OnFinish& onFinish) {
  std::lock_guard lock(_batchLock);
  try {
    TakeIncoming();
    while (IsNextDue(flush)) {
      if (auto batch = CreateEventBatch(flush)) StoreAndSend(std::move(*batch), maySend, onFinish);
    }
  } catch (const std::exception&) { _work.Report(std::current_exception(), "Flush"); }
  _work.PendingEvents = int32_t(_pending.size());
  ++_work.NumFlushExecuted;
}

bool BatchBuilderService::IsNextDue(int32_t flush, size_t taken) const {
  if (_pending.empty()) return false;
  return _pending.size() + taken >= EventBatch::MaxEventsInBatch || _pending.front().FlushesBefore < flush;
}

// Creates a batch from the oldest events of one user, as many as fit. If the first event alone is too large, it is
// dropped and nothing is returned.
std::optional<EventBatch> BatchBuilderService::CreateEventBatch(int32_t flush) {
  const std::string currentUser = Get<UserIdProvider>().UserId.Get();
  // Events from before a sign-in belong to the player who signs in.
  const auto userOf = [&currentUser](const PendingEvent& pending) {
    return pending.UserId.empty() ? currentUser : pending.UserId;
  };
  const std::string userId = userOf(_pending.front());
  EventBatch batch{.DeviceToken = Get<DeviceTokenProvider>().DeviceToken.Get(),
                   .Session = _work.SessionId,
                   .Sequence = _batchSequence,
                   .BuildType = _buildType,
                   .Context = {{"tenant", userId.empty() ? Text() : userId}, {"install", _clientId}}};
  constexpr size_t longerListHeader = 2;  // of more than 15 events
  // Reserves space for the token that a partial batch gets later, since the collector rejects batches that are too
  // large.
  constexpr size_t laterToken = 128;
  size_t size = batch.Serialize().size() + longerListHeader + (batch.DeviceToken.empty() ? laterToken : 0);
  while (IsNextDue(flush, batch.Events.size()) && batch.Events.size() < EventBatch::MaxEventsInBatch &&
         userOf(_pending.front()) == userId) {
    size += _pending.front().Size;
    if (size > EventBatch::MaxBatchSize) break;
    batch.Events.push_back(std::move(_pending.front().Event));
    _pending.pop_front();
  }
  if (batch.Events.empty()) {
    _pending.pop_front();
    return {};
  }
  ++_batchSequence;
  return batch;
}

// A batch that can't be stored is sent even if `maySend` is false, since it would be lost otherwise.
void BatchBuilderService::StoreAndSend(EventBatch batch, bool maySend, const OnFinish& onFinish) {
  bool isPartial = batch.DeviceToken.empty();
  batch.SetTokens("", "");
  batch.ReduceParamsOnDuplicateEvents();
  std::string id = _repository.Persist(batch.Serialize(), isPartial);
  if (!id.empty()) OnStored.Raise(batch);
  if (!isPartial && (maySend || id.empty())) _sender.SendBatch(id, std::move(batch), onFinish);
}

}  // namespace Kestrix::Analytics
