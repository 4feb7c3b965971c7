#include "sdk/analytics/AnalyticsWork.h"

#include "engine/core/Error.h"
#include "sdk/analytics/EventBatchRepository.h"
#include "sdk/core/BackgroundWork.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Utilities.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::Analytics {

static const std::string _analyticsTag = "[BRISOMI-ANALYTICS BatchBuilderService] ";

// A time limit for a job that takes longer only if something is wrong.
struct AnalyticsWork::Watch {
  std::string_view Identifier;
  int32_t MaxTimeMilliseconds;
  std::string_view Subject, Context;
};

AnalyticsWork::AnalyticsWork(const EventBatchRepository& repository)
    : SessionId(IdGenerator::GetUniqueId()), _repository(repository) {}

void AnalyticsWork::Schedule(std::string_view identifier, Engine::Callback<void()> work) {
  static constexpr Watch watches[] = {{"Flush", 5000, "Flush", "Flush"},
                                      {"PersistedBatches", 10000, "Batch sender", "BatchSender"}};
  BackgroundWork::Job job{.Identifier = std::string(identifier), .Work = [work](std::stop_token) { work(); }};
  for (const Watch& watch : watches) {
    if (watch.Identifier != identifier) continue;
    job.MaxTimeMilliseconds = watch.MaxTimeMilliseconds;
    job.OnTimeExceeded = Engine::Bind(this, [this, &watch] { ReportStuck(watch); });
  }
  KestrixServiceFactory::GetService<BackgroundWork>().ScheduleBackgroundWork(std::move(job));
}

void AnalyticsWork::ReportStuck(const Watch& watch) const {
  if (!_isWatchDogEnabled) return;
  Engine::InvalidOperationError error(_analyticsTag + std::string(watch.Subject) + " seems to be stuck.");
  Report(std::make_exception_ptr(error), watch.Context,
         {{"sessionId", SessionId},
          {"numFlushExecuted", NumFlushExecuted.load()},
          {"batchesPending", int32_t(_repository.PersistedBatches().size())},
          {"numBatchesSend", NumBatchesSend.load()},
          {"pendingEvents", PendingEvents.load()}});
}

void AnalyticsWork::Report(std::exception_ptr error, std::string_view context, const Engine::ValueMap& metadata) const {
  auto reporter = ErrorReporter::ErrorReporterPackage::ErrorReporterApi;
  if (reporter) reporter->ReportException(error, _analyticsTag + std::string(context), metadata);
}

}  // namespace Kestrix::Analytics
