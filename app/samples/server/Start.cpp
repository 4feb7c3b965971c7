// What a client asks on its way to the home screen, beside who is playing.

#include "app/samples/game/GameBundles.h"
#include "app/samples/server/Answer.h"
#include "app/samples/server/RealtimeService.h"
#include "app/samples/server/SampleServer.h"
#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "protocol/geolocation.h"
#include "protocol/home_screen.h"
#include "protocol/player_accounts.h"
#include "protocol/profile_requests.h"
#include "protocol/values.h"

namespace Quib::Samples {

using namespace Client;

// ---- Content

static const char* const _contentVersion = "1";

static void TellVersion(std::string& told) { told = "sample"; }
static const Answer _version("/version", &TellVersion, Answer::Anybody);

static void TellContentVersions(TGetGameContentVersionConfigResponse& told) { told = Versions(_contentVersion); }
static const Answer _contentVersions("/content/getGameContentVersionConfig", &TellContentVersions, Answer::Anybody);

void PublishContent(ContentHost& host) {
  host.PublishTexts(_contentVersion, Engine::Files::ReadText("Assets/Samples/game/texts.csv"));
  PublishBundles(host, _contentVersion);  // without them no game comes home
}

// ---- Terms, consent, time, popups

static const Answer _terms("/tos/version", TTermsOfServiceResponse::Own, "terms", Answer::Anybody);

static void AcceptTerms() {}
static const Answer _acceptTerms("/player/v1/setTermsOfServiceAcceptedInfo", &AcceptTerms);
static const Answer _declareAge("/player/setDeclaredAge", &AcceptTerms);

static void IsFromEU(TGeolocationIsFromEUResponse& told) { told.IsFromEU = true; }
static const Answer _region("/geolocation/isFromEU", &IsFromEU, Answer::Anybody);

static void TellTime(TLong& told, Visit& visit) { told.Value = visit.Time; }
static const Answer _time("/servertime/getServerTime", &TellTime);

static void TakeNotificationSetting() {}
static const Answer _notifications("/notification/update", &TakeNotificationSetting);

static const Answer _popups("/popupManager/getConfig", TGetPopUpManagerConfigResponse::Own, "popups");

// ---- The realtime service

// A personal channel belongs to its player alone.
static bool MayListen(const ServerPlayer& player, const std::string& channel) {
  return !channel.starts_with("private-player-") || channel == "private-player-" + player.Id;
}

static void LetIntoChannel(const std::string& asked, std::string& told, Visit& visit) {
  const Engine::Any wish = Engine::Json::Parse(asked);
  const std::string channel = wish["channelName"].ToText();
  if (!MayListen(visit.Player(), channel)) throw Engine::ArgumentError("Nobody else may listen to " + channel);
  const bool isPresence = channel.starts_with("presence-");
  Engine::ValueMap admission{
      {"auth", visit.Channel.Admission(wish["socketId"].ToText(), channel, isPresence ? visit.Player().Id : "")}};
  if (isPresence) admission["channel_data"] = Engine::Json::Write(Engine::ValueMap{{"user_id", visit.Player().Id}});
  told = Engine::Json::Write(admission);
}
static const Answer _letIn("/pusher/auth", &LetIntoChannel);

}  // namespace Quib::Samples
