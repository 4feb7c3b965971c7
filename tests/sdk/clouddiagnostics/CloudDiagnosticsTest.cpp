/*
 * Starts the SDK against a local server and reads the recorded bridge calls to see what the crash
 * reporter was told. One test changes the configuration between starts, the other the player. What
 * the SDK stored in one start carries over to the next, so the order of the expectations matters.
 */
#include "engine/device/Bridge.h"
#include "engine/files/Preferences.h"
#include "sdk/core/CorePackage.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::EngineCloudDiagnostics {
namespace {

using Engine::Bridge;

struct CloudDiagnosticsTest : StartedSdk {
  // Returns whether crashes are recorded after this configuration has arrived.
  bool IsCapturingAfter(const std::string& percentage) {
    Server.SetConfiguration(R"({"error_reporter": {"engine_cloud_diagnostics": )" + percentage + "}}");
    // Without this, the next start could take the stored configuration as recent and not ask the
    // server again.
    Engine::Preferences::Plain().Remove("KX.Config.LastDownload");
    Start();
    EXPECT_TRUE(App->FramesUntil([] { return Engine::PendingWork::Count() == 0; }));
    return Bridge::Calls("CrashReports.SetCaptureExceptions").back().Arguments[0].ToBool();
  }
};

TEST_F(CloudDiagnosticsTest, ThePublisherChoosesTheShareOfDevicesThatReportCrashes) {
  EXPECT_TRUE(IsCapturingAfter("{}"));
  EXPECT_FALSE(IsCapturingAfter(R"({"engine_cloud_diagnostics_report_percentage": 0})"));
  // Without the setting the earlier answer stays: false after the share of 0, though the same
  // configuration gave true at first.
  EXPECT_FALSE(IsCapturingAfter("{}"));
  EXPECT_TRUE(IsCapturingAfter(R"({"engine_cloud_diagnostics_report_percentage": 100})"));
}

TEST_F(CloudDiagnosticsTest, ACrashIsReportedForTheCurrentPlayer) {
  Start();
  for (const char* user : {"7", "8"}) CorePackage::CoreApi->SetProfileUserId(user);
  const std::vector<Engine::Any> player{"user.id", "8"};
  EXPECT_EQ(Bridge::Calls("CrashReports.SetUserMetadata").back().Arguments, player);
  // The configuration never arrives completely, so the second start has to take the player from
  // what was stored.
  Server.Serve("/config/", LoopbackServer::Page{.Body = "{}", .Then = LoopbackServer::Fault::Stalls});
  Start();
  EXPECT_EQ(Bridge::Calls("CrashReports.SetUserMetadata").back().Arguments, player);
  EXPECT_EQ(Bridge::Calls("CrashReports.SetCaptureExceptions").size(), 1u);  // as set by the last configuration
}

}  // namespace
}  // namespace Kestrix::EngineCloudDiagnostics
