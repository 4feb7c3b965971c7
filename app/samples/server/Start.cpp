// The calls between the start of the client and the home screen, except for the login.

#include <filesystem>
#include <set>

#include "app/samples/game/GameBundles.h"
#include "app/samples/server/Accounts.h"
#include "app/samples/server/Answer.h"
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

static void TellVersion(std::string& told) { told = "sample"; }
static const Answer _version("/version", &TellVersion, Answer::Anybody);

static void TellContentVersions(TGetGameContentVersionConfigResponse& told, Visit& visit) {
  told = Versions(ContentVersion());
  told.GameContentInfo->CdnPath = visit.ContentHost;
  told.GameContentInfo->GameContentVersion[TEGameContentType::BATTLE_HISTORY_CDN_PATH] = "https://cdn/battles";
}
static const Answer _contentVersions("/content/getGameContentVersionConfig", &TellContentVersions, Answer::Anybody);

void PublishContent(ContentHost& host) {
  host.PublishTexts(ContentVersion(), AllTexts());
  PublishBundles(host, ContentVersion());  // the game can't start without them
}

// ---- Terms, consent, time, popups

static const Answer _terms("/tos/version", TTermsOfServiceResponse::Own, "terms", Answer::Anybody);

static void AcceptTerms() {}
static const Answer _acceptTerms("/player/v1/setTermsOfServiceAcceptedInfo", &AcceptTerms);
static const Answer _declareAge("/player/setDeclaredAge", &AcceptTerms);

static void IsFromEU(TGeolocationIsFromEUResponse& told, Visit& visit) {
  told.IsFromEU = visit.World.Of<Residence>().IsInEU;
}
static const Answer _region("/geolocation/isFromEU", &IsFromEU, Answer::Anybody);

static void TellTime(TLong& told, Visit& visit) { told.Value = visit.Time; }
static const Answer _time("/servertime/getServerTime", &TellTime);

static void TakeNotificationSetting() {}
static const Answer _notifications("/notification/update", &TakeNotificationSetting);

static void TakeAnalyticsToken() {}
static const Answer _analyticsToken("/halvortoken/registerToken", &TakeAnalyticsToken);

static const Answer _popups("/popupManager/getConfig", TGetPopUpManagerConfigResponse::Own, "popups");

}  // namespace Quib::Samples
