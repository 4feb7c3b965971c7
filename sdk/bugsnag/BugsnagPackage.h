#pragma once

namespace Kestrix::Bugsnag {

// Reports on a share of the devices.
struct BugsnagPackage {
  static void Init();
  static bool IsErrorReporterServiceRegistered();  // whether this device reports
};

}  // namespace Kestrix::Bugsnag
