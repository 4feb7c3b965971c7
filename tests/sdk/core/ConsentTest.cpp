/*
 * Checks how the player's consent is stored, reported and combined from its sources: the game, a
 * consent platform and the privacy service. The fixture restarts the SDK within a test to see what
 * survives, and records the reported changes as text such as "GDPR+" or "GDPR-". Most data sharing
 * tests set the server's answer, sign a player in and then call IsShared with the number of
 * requests expected so far. That number runs on through restarts and changes of player, so moving
 * or adding a request shifts the later ones.
 */
#include "engine/device/Device.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/ConsentApi.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/Providers.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix {
namespace {

using enum PlayerConsentStatus;

struct ConsentTest : StartedSdk {
  static IConsentApi& Api() { return *CorePackage::ConsentApi; }
  static IDataSharingConsentProvider& DataSharing() { return Get<IDataSharingConsentProvider>(); }
  // Hides the inherited method so that each start also subscribes to the new application's consent
  // event. `Received` isn't cleared, so it collects across starts unless a test empties it.
  void Start() {
    StartedSdk::Start();
    Api().OnConsentStatusChanged().Add(
        [this](const Consent& consent) { Received += ConsentName(consent.Data) + (consent.IsGranted ? "+" : "-"); });
  }
  // Returns whether the player's data may be shared, after `requests` requests to the privacy service.
  bool IsShared(int32_t requests) {
    // The count has to match exactly, so a surplus request fails here as well as a missing one.
    EXPECT_TRUE(App->FramesUntil([&] { return int32_t(Server.RequestsFor("/consent/").size()) == requests; }));
    // A counted request has only reached the server. Its response must still be received and then
    // applied in a frame before the status is read.
    App->FramesUntil([] { return Engine::PendingWork::Count() == 0; });
    App->Frames(2);
    return Api().IsGranted(PlayerConsentData::DataSharing);
  }
  std::string Received;
};

TEST_F(ConsentTest, ConsentIsStoredAndReportedWhenItChanges) {
  Start();
  for (auto data : Engine::EnumValues<PlayerConsentData>()) {
    EXPECT_EQ(Api().GetStatus(data), data == PlayerConsentData::DataSharing ? Granted : Unknown);
  }
  // The second true changes nothing and isn't reported, hence "GDPR+GDPR-" for three calls.
  for (bool isGranted : {true, true, false}) Api().SetGdprGranted(isGranted);
  Api().SetCoppaGranted(true);
  EXPECT_EQ(std::exchange(Received, ""), "GDPR+GDPR-COPPA+");

  Start();
  EXPECT_EQ(Api().GetStatus(PlayerConsentData::Gdpr), Revoked);
  // The first choice after a start is reported even if it equals the stored one; the repetition
  // isn't. Two calls therefore give one "GDPR-".
  Api().SetGdprGranted(false);
  Api().SetGdprGranted(false);
  EXPECT_EQ(Received, "GDPR-");
  // 7 is no known status, so the stored value has to be read as Unknown.
  Get<IBrisomiPlayerPrefs>().SetInt("Brisomi.PlayerProfile.GdprConsent", 7);
  Start();
  EXPECT_EQ(Api().GetStatus(PlayerConsentData::Gdpr), Unknown);

  // Starts with a value that the dialog won't give, so a callback that is never called would be
  // noticed. Without a consent platform it is called at once with Unknown.
  auto closed = Granted;
  Api().ShowGdprConsentDialog([&](PlayerConsentStatus status) { closed = status; });
  EXPECT_EQ(closed, Unknown);
  EXPECT_FALSE(Api().ShouldShowGdprPreferencesDialog());
}

// A consent platform whose dialogs close immediately. Its decisions reach the SDK when a test
// raises `Updated`.
struct Platform : Engine::Object, IConsentManagementPlatformService {
  bool IsConsentManagementPlatformInitialized() const override { return true; }
  bool ShouldShowGdprConsentDialog() const override { return true; }
  bool ShouldShowGdprPreferencesDialog() const override { return false; }
  void ShowGdprConsentDialog(StatusHandler onClosed) override { onClosed(Revoked); }
  void ShowGdprPreferencesDialog(StatusHandler onClosed) override { onClosed(Granted); }
  Engine::Event<>& OnInitializationCompleted() override { return Initialized; }
  Engine::Event<const CmpConsentData&>& OnConsentUpdated() override { return Updated; }
  Engine::Event<> Initialized;
  Engine::Event<const CmpConsentData&> Updated;
};

TEST_F(ConsentTest, AConsentPlatformOverridesTheGame) {
  Start();
  Platform platform;
  ProvidersApi::SetupProvider<IConsentManagementPlatformService>(platform, true);
  // Comes after the provider is set up, since the callback is attached to the platform's event.
  Get<ConsentApi>().RegisterCmpConsentUpdatedCallback();
  Api().SetGdprGranted(true);  // accepted, since the platform hasn't decided yet
  platform.Updated.Raise({false, "CPx"});
  // Ignored now that the platform has decided: the status stays Revoked and nothing is added to
  // `Received`.
  Api().SetGdprGranted(true);
  EXPECT_EQ(Api().GetStatus(PlayerConsentData::Gdpr), Revoked);
  EXPECT_EQ(Get<ConsentApi>().ConsentString(PlayerConsentData::Gdpr), "CPx");
  // The decision is the same but the consent string is new, and that is reported again. This gives
  // the second "GDPR-".
  platform.Updated.Raise({false, "CPy"});
  EXPECT_EQ(Received, "GDPR+GDPR-GDPR-");
  bool hasClosed = false;
  Api().ShowGdprPreferencesDialog([&] { hasClosed = true; });
  EXPECT_TRUE(hasClosed && Api().ShouldShowGdprConsentDialog() && Api().IsConsentManagementPlatformInitialized());
}

TEST_F(ConsentTest, TheServiceDecidesWhetherDataMayBeShared) {
  // Upper and lower case are equal, but spaces count: "TRUE" grants consent and " true" doesn't.
  // An error object is no consent either.
  const std::pair<const char*, bool> responses[] = {{"false", false}, {" true", false}, {R"({"error": "x"})", false},
                                                    {"TRUE", true},   {"", true},       {"False", false}};
  Start();
  int32_t requests = 0;
  for (auto [response, expected] : responses) {
    Server.SetDataSharingConsent(response);
    // A new player for each response makes the SDK ask again. The slash in the id must be encoded,
    // or it would split the path of the request.
    CorePackage::CoreApi->SetProfileUserId("Ann/" + std::to_string(++requests));
    EXPECT_EQ(IsShared(requests), expected) << response;
  }
  EXPECT_EQ(Server.RequestsFor("/consent/")[0].Target, "/consent/v1/apps/test-key/user/Ann%2F1/data_sharing_consent");
  CorePackage::CoreApi->RemoveProfileUserId();
  EXPECT_THROW(CorePackage::DataSharingConsentApi->OverrideDataSharingConsentUrl(""), Engine::ArgumentError);
  // Gives an unwanted request time to arrive. Without a player there must be none.
  App->Frames(5);
  EXPECT_EQ(int32_t(Server.RequestsFor("/consent/").size()), requests);
}

TEST_F(ConsentTest, ThePlayersConsentOverridesTheServiceForFiveMinutes) {
  Start();
  std::string local;
  DataSharing().OnConsentGrantedChangedLocally().Add([&](bool isGranted) { local += isGranted ? "+" : "-"; });
  Server.SetDataSharingConsent("false");
  CorePackage::CoreApi->SetProfileUserId("Ann");
  // During a request to the service: the player's choice takes precedence over its response.
  Api().SetDataSharingGranted(true);
  EXPECT_TRUE(IsShared(1));
  DataSharing().SetConsentGranted(true);
  // One frame of 299 seconds stays just within the 300 seconds in which the player's choice holds,
  // so the refresh sends nothing and the count remains 1.
  App->Frames(1, 299);
  DataSharing().TryTriggerRefresh();
  EXPECT_TRUE(IsShared(1));
  // Two more seconds make 301. Regaining the focus now leads to the second request, and the
  // service's "false" applies.
  App->Frames(1, 2);
  Engine::Application::SetFocus(false);
  Engine::Application::SetFocus(true);
  EXPECT_FALSE(IsShared(2));
  // Neither the repeated choice nor the service's later answer counts as a local change.
  EXPECT_EQ(local, "+");
}

// The service receives the choice late, or never if the event collector can't be reached.
TEST_F(ConsentTest, ThePlayersRefusalHoldsUntilTheServiceConfirmsIt) {
  Start();
  Server.SetDataSharingConsent("true");
  Api().SetDataSharingGranted(false);
  CorePackage::CoreApi->SetProfileUserId("Ann");
  Start();
  // The service still says "true", but the stored refusal outlasts the restart.
  EXPECT_FALSE(IsShared(1));
  CorePackage::CoreApi->SetProfileUserId("Bob");
  EXPECT_TRUE(IsShared(2));
  // The refusal belongs to Ann: Bob's granted consent in between neither used nor removed it.
  CorePackage::CoreApi->SetProfileUserId("Ann");
  EXPECT_FALSE(IsShared(3));
  // This answer agrees with the refusal and so confirms it. From then on the service decides
  // again, which is why its next "true" is accepted.
  Server.SetDataSharingConsent("false");
  Start();
  EXPECT_FALSE(IsShared(4));
  Server.SetDataSharingConsent("true");  // the player has changed this on another device
  Start();
  EXPECT_TRUE(IsShared(5));
  // The later choice replaces the refusal before the service has confirmed it, so nothing is held
  // back after the restart.
  for (bool isGranted : {false, true}) Api().SetDataSharingGranted(isGranted);
  Start();
  EXPECT_TRUE(IsShared(6));
}

TEST_F(ConsentTest, AStalledConsentRequestIsRepeated) {
  Start();
  // Lets the stalled request be given up after a tenth of a second. The consent granted by default
  // stays meanwhile.
  PublisherConfig::GetConfig().StallSeconds = 0.1f;
  Server.Serve("/consent/", LoopbackServer::Page{.Body = "true", .Then = LoopbackServer::Fault::Stalls, .Sent = 2});
  CorePackage::CoreApi->SetProfileUserId("Ann");
  EXPECT_TRUE(IsShared(1));
  // Restored before the next request, which would otherwise fail on a brief delay.
  PublisherConfig::GetConfig().StallSeconds = 30;
  Server.SetDataSharingConsent("false");
  CorePackage::CoreApi->SetProfileUserId("Bob");
  EXPECT_FALSE(IsShared(2));
}

TEST_F(ConsentTest, TheChoiceOfThePreviousPlayerDoesNotApply) {
  Start();
  Server.SetDataSharingConsent("true");
  Api().SetDataSharingGranted(false);
  CorePackage::CoreApi->SetProfileUserId("Ann");  // Ann made the choice before signing in, so it is hers
  // IsShared(0) finds its count at once, so these frames are needed for a wrongly sent request to
  // show up.
  App->Frames(5);
  EXPECT_FALSE(IsShared(0));
  CorePackage::CoreApi->SetProfileUserId("Bob");
  EXPECT_TRUE(IsShared(1));
}

TEST_F(ConsentTest, AResponseForThePreviousPlayerIsIgnored) {
  Start();
  Server.Serve("/consent/", [](const LoopbackServer::Request& request) {
    return LoopbackServer::Page{request.Target.find("/Ann/") == std::string::npos ? "true" : "false"};
  });
  CorePackage::CoreApi->SetProfileUserId("Ann");
  CorePackage::CoreApi->SetProfileUserId("Bob");
  EXPECT_TRUE(IsShared(2));
  // The "false" for Ann would have left a "share_data-" here, even if Bob's response had come
  // later.
  EXPECT_EQ(Received, "share_data+");
}

}  // namespace
}  // namespace Kestrix
