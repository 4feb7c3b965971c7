#include "app/samples/server/SampleGame.h"

#include "app/samples/game/GameBundles.h"
#include "app/samples/server/Cheats.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/net/WebRequest.h"
#include "framework/Framework.h"
#include "sdk/Sdk.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Game/Scenes/SceneConstants.h"

namespace Quib::Samples {

// Without these answers the login would wait ten seconds for the platform's sign-in, and five for the collector of
// events.
static void KnowDevice() {
  Engine::Bridge::Answer("PlayGames.IsAuthenticated", true);
  Engine::Bridge::Answer("PlayGames.UserId", "somebody");
  Engine::Bridge::Answer("PlayGames.UserName", "Somebody");
  Engine::Bridge::Answer("PlayGames.RequestServerSideAccess", "somebody's code");
  Kestrix::Analytics::AnalyticsPackage::AnalyticsApi->ForceDeviceToken("a device of the sample");
}

static Engine::ApplicationSettings Settings(const std::string& dataFolder, bool isSeen) {
  Morvent::AddFramework();
  Kestrix::AddSdk();
  return {.Data = dataFolder, .FirstScene = SceneConstants::SCENE_BOOTSTRAP, .IsHeadless = !isSeen};
}

SampleGame::SampleGame(const std::string& dataFolder, bool isSeen) : App(Settings(dataFolder, isSeen)) {
  Engine::WebRequest::SetServer([](const Engine::WebRequest&) {  // answers what the sample server isn't asked for
    return Engine::WebReply{Engine::WebResult::ConnectionError, 0, {}, "Nobody else is asked.", {}};
  });
  App.Start();
  KnowDevice();
  MakePackage(Engine::Device().ShippedFolder = dataFolder + "/package");
  SampleServer::Reach(Server.Address());
  TakeCheats(Server);
}

}  // namespace Quib::Samples
