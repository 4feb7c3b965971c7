#include "sdk/qa/Unused/MetricsRecorder.h"

namespace Kestrix::Pandrel {

DESCRIBE(MetricsRecorder, Engine::Component);

}  // namespace Kestrix::Pandrel
