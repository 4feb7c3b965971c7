/*
 * Carries the samples of a metric over several launches of the app and sends them to the QA
 * service. UploadMetrics fixes the time offset, puts the saved samples of earlier launches before
 * the new ones, writes the result to the file and uploads it. The offset comes from that same
 * file, so the order of these steps matters.
 */
#include "sdk/qa/Metrics.h"

#include "engine/core/Frame.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "sdk/qa/AutomationConfigProvider.h"
#include "sdk/qa/PandrelSettings.h"

namespace Kestrix::Pandrel {

using Engine::Log;

DESCRIBE(PandrelRunMetricSet, void, runId, metricName, clientId, sampleTimes, sampleValues);

// Kept after the first use, since computing it again after Save would include this launch's own
// samples.
static std::optional<float> _currentRunTimeOffset;
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr,
                                           [] { _currentRunTimeOffset.reset(); });

static bool IsLaterLaunch() { return AutomationConfigProvider::ActiveProvider().AutomationRunNumber() > 0; }

float PandrelRunMetricSet::CurrentRunTimeOffset() {
  if (!_currentRunTimeOffset) {
    const auto saved = IsLaterLaunch() ? Load() : nullptr;
    const bool hasSamples = saved && !saved->sampleTimes.empty();
    // Saved times of 3, 8 and 5 give 9, so this launch continues one second after the latest
    // sample.
    _currentRunTimeOffset = hasSamples ? std::ranges::max(saved->sampleTimes) + 1 : 0;
  }
  return *_currentRunTimeOffset;
}

// ---- The file

static std::string FilePath() { return Engine::Device().DataFolder + "/PandrelMetricSet.dat"; }

std::shared_ptr<PandrelRunMetricSet> PandrelRunMetricSet::Load() {
  Log::Info("PANDREL: Loading Pandrel run metrics");
  if (!Engine::Files::Exists(FilePath())) {
    Log::Info("PANDREL: No Pandrel run metrics found");
    return nullptr;
  }
  Log::Info("PANDREL: Pandrel run metrics found");
  const std::string text = Engine::Files::ReadText(FilePath());
  // An empty file counts as no saved metrics and causes no warning.
  if (text.empty()) return nullptr;
  try {
    return std::make_shared<PandrelRunMetricSet>(Engine::Json::Read<PandrelRunMetricSet>(text));
  } catch (const Engine::Error& error) {  // ignored, since otherwise no later launch could report anything
    Log::Warning(std::string("PANDREL: The saved metrics are damaged: ") + error.what());
    return nullptr;
  }
}

void PandrelRunMetricSet::Save() const { Engine::Files::Write(FilePath(), Engine::Json::Write(*this)); }

// ---- Several launches

void PandrelRunMetricSet::Merge(const std::shared_ptr<PandrelRunMetricSet>& previousSet) {
  if (!previousSet || previousSet->sampleTimes.empty() || previousSet->sampleValues.empty()) return;
  // The flag is set only once the names match, so a set of another metric doesn't use up the
  // single merge. A second merge would put the earlier samples in front twice.
  if (previousSet->metricName != metricName || std::exchange(_hasEarlierLaunches, true)) return;
  std::vector<float> times = previousSet->sampleTimes, values = previousSet->sampleValues;
  const auto end = std::ranges::find_if(times, [](float time) { return time <= 0; });
  // Times 1, 2, 0, 0 with values 5, 0, 7, 0 give a count of 2, which keeps the values 5 and 0. The
  // minimum covers a list of values that is shorter than the times.
  const size_t count = std::min(size_t(end - times.begin()), values.size());
  times.resize(count);  // ends at the first time without a sample; a value of 0 may be a sample
  values.resize(count);
  // With an offset of 9, a sample at 2 moves to 11, but a 0 stays 0; shifted, it would look like a
  // sample in the next merge.
  for (const float time : sampleTimes) times.push_back(time > 0 ? time + CurrentRunTimeOffset() : time);
  values.insert(values.end(), sampleValues.begin(), sampleValues.end());
  sampleTimes = std::move(times);
  sampleValues = std::move(values);
}

std::string PandrelRunMetricSet::ToString() const {
  return "[MetricsSet metricName=" + metricName + " runId=" + runId + " clientId=" + clientId +
         " #sampleTimes= " + std::to_string(sampleTimes.size()) +
         " #sampleValues=" + std::to_string(sampleValues.size()) + "]";
}

Engine::Routine MetricsManager::UploadMetrics(std::shared_ptr<PandrelRunMetricSet> metricSet) {
  PandrelRunMetricSet::CurrentRunTimeOffset();  // read before the file contains samples of this launch
  // Load may return null, which Merge accepts and ignores.
  if (IsLaterLaunch()) metricSet->Merge(PandrelRunMetricSet::Load());
  // Saved before the upload, so the next launch finds the samples even if the upload fails.
  metricSet->Save();
  // The path is appended without a slash, so the base address has to end with one.
  Engine::WebRequest request("PUT", PandrelSettings::Instance()->GlimmetBaseUrl() + "runs/metrics");
  request.Headers["Content-Type"] = "application/json";
  const std::string body = Engine::Json::Write(*metricSet);
  request.Body.assign(body.begin(), body.end());
  const Engine::WebReply reply = co_await EngineWebRequestExtensions::SendWebRequestCompat(request);
  if (EngineWebRequestExtensions::IsAnyErrorCompat(request)) {
    Log::Warning("PANDREL: Failed to upload metrics due to [" + reply.Error + "]");
  } else {
    Log::Info("PANDREL: Uploaded metrics set " + metricSet->ToString());
  }
}

}  // namespace Kestrix::Pandrel
