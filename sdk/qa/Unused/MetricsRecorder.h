#pragma once

#include "engine/scene/Component.h"

namespace Kestrix::Pandrel {

// Called by the game; has no effect in this tool.
struct MetricsRecorder : Engine::Component {
  static void RecordStartupComplete(bool = true) {}
  void ReportImmediately() {}
  DESCRIBED(MetricsRecorder)
};

}  // namespace Kestrix::Pandrel
