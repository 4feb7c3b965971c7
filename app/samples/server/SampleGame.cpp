#include "app/samples/server/SampleGame.h"

#include "app/samples/server/Cheats.h"
#include "engine/core/Error.h"
#include "engine/device/Bridge.h"
#include "engine/net/WebRequest.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/qa/PandrelCheatCommandInterop.h"

namespace Quib::Samples {

// Sets answers of the device. Without them the login would wait for the platform's sign-in and for the collector of
// events.
static void KnowDevice() {
  Engine::Bridge::SetResponse("PlayGames.IsAuthenticated", true);
  Engine::Bridge::SetResponse("PlayGames.UserId", "somebody");
  Engine::Bridge::SetResponse("PlayGames.UserName", "Somebody");
  Engine::Bridge::SetResponse("PlayGames.RequestServerSideAccess", "somebody's code");
  Kestrix::Analytics::AnalyticsPackage::AnalyticsApi->ForceDeviceToken("a device of the sample");
}

// Adds the cheats "payment Declines", which sets how the next payment ends, and "payment allowed", which completes the
// payments that wait for consent.
static void HandlePaymentCheats(AppStore& store) {
  Kestrix::Pandrel::CustomCommandRegistry::RegisterCommand("payment", [&store](const std::vector<std::string>& words) {
    const std::string word = words.empty() ? "" : words[0];
    if (word == "allowed") return store.Allow();
    const auto whim = Engine::EnumValue<AppStore::Whim>(word);
    if (!whim) throw Engine::ArgumentError("Unknown payment result: " + word);
    store.NextPurchase = *whim;
  });
}

SampleGame::SampleGame(const std::string& dataFolder, bool isSeen)
    : Client({.Player = dataFolder, .IsHeadless = !isSeen}), Store(dataFolder + "/app_store.txt") {
  Engine::WebRequest::SetServer([](const Engine::WebRequest&) {  // requests to all other servers fail
    return Engine::WebReply{Engine::WebResult::ConnectionError, 0, {}, "The sample game reaches no other server.", {}};
  });
  KnowDevice();
  SampleServer::ConnectTo(Server.Address());
  HandleCheats(Server);
  HandlePaymentCheats(Store);
}

}  // namespace Quib::Samples
