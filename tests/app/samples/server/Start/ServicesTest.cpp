// Services and facades during a start.
#include "client/QuibPlatformFacade.h"
#include "framework/Messaging/MessageRouter.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/SegmentationService.h"
#include "source/Game/Services/TutorialFinishedMessage.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

// Adds a slow service, two facades, a step and a condition to the start of the game, and checks
// when each has its turn. They are registered by static objects, so they are there before the
// first test runs and are not tied to one test. The service and LateFacade append words to
// _reported, whose final text shows both the order and the number of the calls. A test that
// compares this text has to clear it before it starts the game. Other tests here watch the reports
// to the analytics, the mode of the request queue and the token sent to the server.
std::string _reported;

// A service that needs three seconds to get ready.
class SlowService : public IClientSubService {
 public:
  // Static because the game creates the service, so a test has no object to set it on. The value
  // stays for later starts in the same process.
  static inline bool FailsLater = false;
  using IClientSubService::IClientSubService;
  // Returns before the service is ready; the routine sets the status later. The second wording
  // appears if downloads aren't paused at this moment, and makes the comparison in the test fail.
  void Initialize() override {
    _reported += AssetBundleQueueManager::Instance().IsPaused() ? "begins " : "begins beside downloads ";
    Engine::Routines::Start(GetReady());
  }
  // Records its word before it throws, so the test sees the call even when it fails.
  void AfterInitialize() override {
    _reported += "all are ready ";
    if (FailsLater) throw Engine::Error("Nothing to do");
  }

 private:
  Engine::Routine GetReady() {
    co_await Engine::Seconds(3);
    // Written before the status changes, so "ready" stands before anything that waits for the
    // status.
    _reported += "ready ";
    Status = EStatus::Ready;
  }
};
const ClientServices::Entry<SlowService> _slowService(1000);

class EarlyFacade : public Engine::Object {};
struct LateFacade : Engine::Object {
  // Adds a word for each object made, so a facade created twice would show up twice in _reported.
  LateFacade(Engine::Ref<SlowService> service, Engine::Ref<EarlyFacade> early) : Service(service), Early(early) {
    _reported += "facade ";
  }
  Engine::Ref<SlowService> Service;
  Engine::Ref<EarlyFacade> Early;
};
const InitializeInventoryFacade::Entry<LateFacade> _lateFacade(1001);
const InitializeInventoryFacade::Entry<EarlyFacade> _earlyFacade(1000);

double _facadesMadeAt = 0;
const InitializeInventoryFacade::Step _step(1002, [] { _facadesMadeAt = Engine::Time::Now(); });
// Holds back the start until more than two seconds after the step: if the step ran at 10, the
// condition is met after 12. The test compares the time at home with the same limit.
const InitializeInventoryFacade::Condition _condition([] { return Engine::Time::Now() > _facadesMadeAt + 2; });

struct ServicesTest : StartedGame {};

// Stands in for the analytics and keeps the results of one event. Successes grows with each such
// event, while Reported tells just about the latest.
struct RecordedStarts : Kestrix::Analytics::SilentEventApi {
  using SilentEventApi::TrackCustomEvent;
  void TrackCustomEvent(const std::string& name, const Kestrix::Analytics::Parameters& values,
                        Kestrix::Analytics::EventPriority) override {
    if (name != "client_services_initialization_parallel") return;
    // The results of find are used without a check, so the event must carry all three values, each
    // of them a bool.
    Successes.push_back(*values.find("success")->second.As<bool>());
    Reported = *values.find("store_service_success")->second.As<bool>() &&
               *values.find("crate_delivery_service_success")->second.As<bool>();
  }
  std::vector<bool> Successes;
  bool Reported = false;
};

TEST_F(ServicesTest, AStartWithoutAFailureIsReportedAsASuccess) {
  RecordedStarts publisher;
  Start();
  // Set before GoHome, so that the events sent on the way home reach this object.
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = publisher;
  ASSERT_TRUE(GoHome());
  // The result isn't checked here, because the comparison below fails too if an event is missing,
  // and shows which values came.
  App->FramesUntil([&] { return publisher.Successes.size() == 2; });
  EXPECT_EQ(publisher.Successes, std::vector({true, true}));
  EXPECT_TRUE(publisher.Reported);
}

TEST_F(ServicesTest, FacadesAreCreatedOnceAllServicesAreReady) {
  _reported.clear();               // an earlier test may have started the game
  SlowService::FailsLater = true;  // the downloads continue nevertheless
  Start();
  App->FramesUntil([] { return Shows("TERMS_OF_SERVICE_POPUP"); });
  // Asks for the facade while the start still waits at the terms of service. LateFacade must later
  // receive this same object and not a second one.
  auto early = Locator().Resolve<EarlyFacade>();
  auto time = Locator().Resolve<GlobalTimeFacade>();
  EXPECT_EQ(time->ServerTime(), -1);
  ASSERT_TRUE(GoHome());
  // "facade" comes after "ready", so the facade waited for the service. "all are ready" comes
  // last, and the player is home although that call threw an error.
  EXPECT_EQ(_reported, "begins ready facade all are ready ");
  auto facade = Locator().Resolve<LateFacade>(true);
  EXPECT_TRUE(facade->Service);
  EXPECT_EQ(facade->Early, early);  // the facade that already existed
  EXPECT_GT(time->ServerTime(), 1'000'000'000'000);
  EXPECT_GT(Engine::Time::Now(), _facadesMadeAt + 2);
  EXPECT_FALSE(AssetBundleQueueManager::Instance().IsPaused());
}

TEST_F(ServicesTest, CallsAreSequentialUntilTheServerAllowsParallelOnes) {
  Start();
  ASSERT_TRUE(GoHome());
  auto mode = [] { return Client::QuibPlatformFacade::Instance().RequestQueueMode(); };
  auto finish = [](ETutorialStepType type) { Morvent::MessageRouter::RaiseMessage(TutorialFinishedMessage{type}); };
  EXPECT_EQ(mode(), Client::ERequestQueueMode::Restricted);
  // The permission alone isn't enough: after the end of a contextual tutorial the mode is still
  // Restricted, and it changes to Ordered with the end of the basics.
  Locator().Resolve<SegmentationService>()->ApplyVariables({{"CLIENT_ENABLE_REQUEST_QUEUE", "false"}});
  finish(ETutorialStepType::Contextual);
  EXPECT_EQ(mode(), Client::ERequestQueueMode::Restricted);
  finish(ETutorialStepType::Basics);
  EXPECT_EQ(mode(), Client::ERequestQueueMode::Ordered);
}

TEST_F(ServicesTest, TheAnalyticsTokenIsSentToTheServerOnce) {
  static constexpr const char* path = "/halvortoken/registerToken";
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Server.Count(path), 0);  // the analytics have no token yet
  Kestrix::Analytics::AnalyticsPackage::AnalyticsApi->ForceDeviceToken("a token");
  ASSERT_TRUE(App->FramesUntil([this] { return Server.Count(path) > 0; }));
  // Lets the first call finish before the game plays on, so that a second one would be a true
  // repetition and show in the count.
  ASSERT_TRUE(WaitForResponses());
  Play(1);
  EXPECT_EQ(Server.Count(path), 1);
}

}  // namespace
}  // namespace Quib
