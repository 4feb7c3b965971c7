#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Routine.h"

namespace Kestrix::Pandrel {

// The measurements of one run on a test farm. A run may start the app several times, so they are stored in a file
// between launches.
struct PandrelRunMetricSet {
  std::string runId, metricName, clientId;
  // Times in seconds since the launch, after `Merge` since the start of the run; a time of 0 marks the end of the
  // samples.
  std::vector<float> sampleTimes, sampleValues;

  static float CurrentRunTimeOffset();  // the time within the run at which this launch began
  static std::shared_ptr<PandrelRunMetricSet> Load();
  void Save() const;
  // Adds the samples of earlier launches at the front, only once.
  void Merge(const std::shared_ptr<PandrelRunMetricSet>& previousSet);
  std::string ToString() const;
  RECORD(PandrelRunMetricSet)

 private:
  bool _hasEarlierLaunches = false;
};

struct IMetricsManager : Engine::Object {
  virtual Engine::Routine UploadMetrics(std::shared_ptr<PandrelRunMetricSet> metricSet) = 0;
};
struct MetricsManager : IMetricsManager {
  Engine::Routine UploadMetrics(std::shared_ptr<PandrelRunMetricSet> metricSet) override;
};

// ---- Functions called by the game that have no effect in this tool

struct ContextTracker {
  static void SetCurrentContext(const std::string&) {}
  static void TrackBeginUserBlocked(const std::string&) {}
  static void TrackEndUserBlocked(const std::string&) {}
};

}  // namespace Kestrix::Pandrel
