#include "app/samples/server/SampleGame.h"

#include "app/samples/server/Cheats.h"
#include "engine/device/Bridge.h"
#include "engine/net/WebRequest.h"
#include "sdk/analytics/AnalyticsPackage.h"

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

SampleGame::SampleGame(const std::string& dataFolder, bool isSeen)
    : Client({.Player = dataFolder, .IsHeadless = !isSeen}) {
  Engine::WebRequest::SetServer([](const Engine::WebRequest&) {  // answers what the sample server isn't asked for
    return Engine::WebReply{Engine::WebResult::ConnectionError, 0, {}, "Nobody else is asked.", {}};
  });
  KnowDevice();
  SampleServer::Reach(Server.Address());
  TakeCheats(Server);
}

}  // namespace Quib::Samples
