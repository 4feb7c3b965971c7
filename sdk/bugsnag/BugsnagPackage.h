#pragma once

namespace Kestrix::Bugsnag {

// Sends error reports from a certain percentage of the devices.
struct BugsnagPackage {
  static void Init();
  static bool IsErrorReporterServiceRegistered();  // true if this device was selected to send reports
};

}  // namespace Kestrix::Bugsnag
