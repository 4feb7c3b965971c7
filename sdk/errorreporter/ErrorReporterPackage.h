#pragma once

#include <string>

#include "engine/core/Object.h"

namespace Kestrix::ErrorReporter {

// What reports of crashes and errors tell beside the failure itself.
struct IErrorReporterApi {
  virtual ~IErrorReporterApi() = default;
  virtual void Log(const std::string& message, const std::string& breadcrumb = "Breadcrumb") = 0;  // what came before
  virtual void SetCustomData(const std::string& category, const std::string& attributeName,
                             const std::string& attributeValue) = 0;
};

struct ErrorReporterPackage {
  static inline Engine::Ref<IErrorReporterApi> ErrorReporterApi;  // none until the package has started
};

}  // namespace Kestrix::ErrorReporter
