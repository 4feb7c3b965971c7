#pragma once

#include "sdk/core/ConfigAsset.h"

namespace Kestrix::ErrorReporter {

struct ErrorReporterConfig : ConfigAsset<ErrorReporterConfig> {
  std::string EnvironmentOverride;  // the release stage in reports, instead of "production" or "development"
  std::string DocumentationUrl;     // the publisher's pages for developers
  DESCRIBED(ErrorReporterConfig)
};

}  // namespace Kestrix::ErrorReporter
