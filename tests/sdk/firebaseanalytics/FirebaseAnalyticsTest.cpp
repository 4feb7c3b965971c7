#include "engine/core/Json.h"
#include "engine/device/Bridge.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/CorePackage.h"
#include "sdk/firebaseanalytics/FirebaseAnalyticsPackage.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Firebase {
namespace {

using Engine::Bridge;

struct FirebaseAnalyticsTest : StartedSdk {
  // Returns what is reported to the publisher if Firebase is available and returns this id.
  std::string TrackedWith(const Engine::Any& appInstanceId) {
    Bridge::SetResponse("Firebase.GetAnalyticsInstanceId", appInstanceId);
    Analytics::AnalyticsPackage::AnalyticsEventApi = Events;
    FirebaseAnalyticsPackage::FirebaseAnalyticsApi->OnStartupComplete();
    App->Frames(2);
    return Events.TakeTracked();
  }
  Analytics::RecordingEventApi Events;
};

TEST_F(FirebaseAnalyticsTest, ANewIdIsReportedOnce) {
  Start();
  EXPECT_EQ(TrackedWith({}), "");
  EXPECT_EQ(TrackedWith("id-1"), R"(firebase_app_instance_id{"user_pseudo_id":"id-1"};)");
  EXPECT_EQ(TrackedWith("id-1"), "");
  Start();
  EXPECT_EQ(TrackedWith("id-1"), "");
  EXPECT_EQ(TrackedWith("id-2"), R"(firebase_app_instance_id{"user_pseudo_id":"id-2"};)");
  EXPECT_EQ(LogText().find("id-2"), std::string::npos);
}

TEST_F(FirebaseAnalyticsTest, DataIsCollectedOnlyWithThePlayersConsent) {
  Start();
  for (bool isGranted : {false, true}) CorePackage::ConsentApi->SetDataSharingGranted(isGranted);
  std::string switched;
  for (const auto& call : Bridge::Calls("Firebase.SetAnalyticsCollectionEnabled")) {
    switched += call.Arguments[0].ToText() + " ";
  }
  EXPECT_EQ(switched, "True False True ");
}

}  // namespace
}  // namespace Kestrix::Firebase
