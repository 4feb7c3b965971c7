#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Routine.h"

namespace Kestrix::Pandrel {

// What was measured over one run on a test farm, which may start the app several times: a file keeps it from one launch
// to the next.
struct PandrelRunMetricSet {
  std::string runId, metricName, clientId;
  std::vector<float> sampleTimes, sampleValues;  // seconds since the run began; 0: from here on no sample was taken

  static float CurrentRunTimeOffset();  // when in the run this launch began
  static std::shared_ptr<PandrelRunMetricSet> Load();
  void Save() const;
  // The earlier launches come first, and only once.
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

// ---- What the game may tell; this tool makes nothing of it

struct ContextTracker {
  static void SetCurrentContext(const std::string&) {}
  static void TrackBeginUserBlocked(const std::string&) {}
  static void TrackEndUserBlocked(const std::string&) {}
};

}  // namespace Kestrix::Pandrel
