// The calls between the start of the client and the home screen, except for the login.

#include <filesystem>
#include <set>

#include "app/samples/game/GameBundles.h"
#include "app/samples/server/Accounts.h"
#include "app/samples/server/Endpoint.h"
#include "app/samples/server/SampleServer.h"
#include "protocol/geolocation.h"
#include "protocol/home_screen.h"
#include "protocol/player_accounts.h"
#include "protocol/profile_requests.h"
#include "protocol/values.h"

namespace Quib::Samples {

using namespace Client;

// ---- Content

// Returns a checksum over all content for clients. When a file has changed, clients load the content again.
const std::string& ContentVersion() {
  static const std::string version = [] {
    std::set<std::string> files;  // sorted, so that the checksum is the same on each machine
    for (const auto& entry : std::filesystem::recursive_directory_iterator("Assets/Samples")) {
      if (entry.is_regular_file()) files.insert(entry.path().string());
    }
    uint32_t sum = 0;
    for (const auto& [name, bundle] : AssetBundles()) sum = Engine::Crc32(bundle, sum);
    for (const auto& file : files) sum = Engine::Crc32(Engine::Files::ReadBytes(file), sum);
    return std::to_string(sum);
  }();
  return version;
}

static void GetVersion(std::string& response) { response = "sample"; }
static const Endpoint _version("/version", &GetVersion, Endpoint::Anybody);

static void GetContentVersions(TGetGameContentVersionConfigResponse& response, ServerCall& call) {
  response = Versions(ContentVersion());
  response.GameContentInfo->CdnPath = call.ContentHost;
  response.GameContentInfo->GameContentVersion[TEGameContentType::BATTLE_HISTORY_CDN_PATH] = "https://cdn/battles";
}
static const Endpoint _contentVersions("/content/getGameContentVersionConfig", &GetContentVersions, Endpoint::Anybody);

void PublishContent(ContentHost& host) {
  host.PublishTexts(ContentVersion(), AllTexts());
  PublishBundles(host, ContentVersion());  // the game can't start without them
}

// ---- Terms, consent, time, popups

static const Endpoint _terms("/tos/version", TTermsOfServiceResponse::Own, "terms", Endpoint::Anybody);

static void AcceptTerms() {}
static const Endpoint _acceptTerms("/player/v1/setTermsOfServiceAcceptedInfo", &AcceptTerms);
static const Endpoint _declareAge("/player/setDeclaredAge", &AcceptTerms);

static void IsFromEU(TGeolocationIsFromEUResponse& response, ServerCall& call) {
  response.IsFromEU = call.World.Of<Residence>().IsInEU;
}
static const Endpoint _region("/geolocation/isFromEU", &IsFromEU, Endpoint::Anybody);

static void GetTime(TLong& response, ServerCall& call) { response.Value = call.Time; }
static const Endpoint _time("/servertime/getServerTime", &GetTime);

static void AcceptNotificationSetting() {}
static const Endpoint _notifications("/notification/update", &AcceptNotificationSetting);

static void AcceptAnalyticsToken() {}
static const Endpoint _analyticsToken("/halvortoken/registerToken", &AcceptAnalyticsToken);

static const Endpoint _popups("/popupManager/getConfig", TGetPopUpManagerConfigResponse::Own, "popups");

}  // namespace Quib::Samples
