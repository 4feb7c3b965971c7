#include "sdk/errorreporter/ErrorReporterPackage.h"

#include "sdk/core/Packages.h"
#include "sdk/errorreporter/ErrorReporterApi.h"
#include "sdk/errorreporter/ForcedCrashManager.h"

namespace Kestrix::ErrorReporter {

static const Packages::Entry<ErrorReporterPackage> _entry(2, "com.brisomi.sdk.errorreporter", "errorreporter", "1.1.0");

void ErrorReporterPackage::Init() {
  auto& registry = KestrixServiceFactory::Make<Kestrix::ErrorReporter::ErrorReporterServiceRegistry>();
  ErrorReporterServiceRegistry = registry;
  auto& api = KestrixServiceFactory::Make<Kestrix::ErrorReporter::ErrorReporterApi>(registry);
  ErrorReporterApi = api;
  ErrorReporterExperimentsApi = api;
  ForcedCrashManager = KestrixServiceFactory::Make<EngineForcedCrashManager>();
  ServiceBehaviourRegister::Add(api);
}

}  // namespace Kestrix::ErrorReporter
