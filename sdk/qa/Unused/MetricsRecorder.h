#pragma once

#include "engine/scene/Component.h"

namespace Kestrix::Pandrel {

// What the game may tell; this tool makes nothing of it.
struct MetricsRecorder : Engine::Component {
  static void RecordStartupComplete(bool = true) {}
  void ReportImmediately() {}
  DESCRIBED(MetricsRecorder)
};

}  // namespace Kestrix::Pandrel
