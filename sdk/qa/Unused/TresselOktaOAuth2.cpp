#include "sdk/qa/Unused/TresselOktaOAuth2.h"

#include <cmath>
#include <deque>
#include <ranges>
#include <thread>

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/net/Unused/HttpListener.h"
#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/PandrelSettings.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "sdk/qa/Unused/AuthorizationUtils.h"

namespace Kestrix::Pandrel {

using Engine::Log;
using Engine::Preferences;

static constexpr const char *_timeFormat = "yyyy-MM-dd HH:mm:ss.fff",
                            *_request =
                                "/oauth2/auth?redirect_uri={0}&client_id={1}&nonce={2}&state={3}&response_type=token"
                                "&code_challenge={4}&code_challenge_method={5}&scope=openid",
                            *_jsonObject = "eyJ";  // the first characters of a JSON object in Base64

// The token is after the "#" in the page's address, which browsers don't send, so the page's script sends it.
static constexpr const char* _landingPage = R"(<!DOCTYPE html>
<html><head><meta charset="utf-8"><meta http-equiv="refresh" content="10;url={0}"><title>Signed in</title></head>
<body><p>You are now authorized. You can close this tab and return to the editor.</p>
<script>console.log("Authenticating..."); fetch("/", {{ method: "POST", body: window.location.href }});</script>
</body></html>
)";

// ---- Requests of the browser

class TresselOktaOAuth2::Listener {
 public:
  explicit Listener(int32_t port) : _listener(port), _thread([this](std::stop_token isStopped) { Serve(isStopped); }) {}
  int32_t Port() const { return _port; }
  bool HasCall() const {
    std::lock_guard lock(_lock);
    return !_calls.empty();
  }
  Engine::HttpCall Next() {
    std::lock_guard lock(_lock);
    Engine::HttpCall call = std::move(_calls.front());
    _calls.pop_front();
    return call;
  }
  void Stop() {  // a pending wait for a request then times out
    _thread.request_stop();
    _thread.join();
    _listener.reset();
  }

 private:
  void Serve(std::stop_token isStopped) {
    while (!isStopped.stop_requested()) {
      const auto call = _listener->Next(0.05);
      if (!call) continue;
      if (call->Path.find('.') != std::string::npos) {  // requests for the page's icon
        call->Answer({.Body = "", .Status = 404});
        continue;
      }
      std::lock_guard lock(_lock);
      _calls.push_back(*call);
    }
  }
  mutable std::mutex _lock;
  std::deque<Engine::HttpCall> _calls;
  std::optional<Engine::HttpListener> _listener;
  const int32_t _port = _listener->Port();
  std::jthread _thread;  // declared last: it ends before the members that it uses
};

static void Answer(const Engine::HttpCall& call, const std::string& body) {
  Engine::RunOnWorker([call, body] { call.Answer({.Body = body}); });
}

TresselOktaOAuth2::TresselOktaOAuth2() = default;
TresselOktaOAuth2::~TresselOktaOAuth2() = default;

// ---- Signing in

Engine::Routine TresselOktaOAuth2::LogIn() {
  if (_httpListener) std::exchange(_httpListener, nullptr)->Stop();
  const auto settings = PandrelSettings::Instance();
  const auto listener = _httpListener = std::make_shared<Listener>(settings->_tresselRedirectPort);
  Log::Info("Listening...");
  const std::string state = AuthorizationUtils::RandomDataBase64Url(32);
  const std::string redirect = Engine::Format("http://localhost:{0}/", listener->Port());
  Engine::OpenAddress(settings->_tresselUrl + Engine::Format(_request, Engine::EscapeUrl(redirect),
                                                             settings->_tresselClientId, AuthorizationUtils::Nonce(),
                                                             state, AuthorizationUtils::CodeChallenge(), "S256"));

  co_await WaitUntilWithTimeout([listener] { return listener->HasCall(); }, TimeOutToWaitTasks).AsWait();
  if (!listener->HasCall()) throw Engine::Error("Timeout interval elapsed to get context");
  const Engine::HttpCall call = listener->Next();
  const auto query = AuthorizationUtils::ParseQueryString(call.Query);
  if (const auto error = query.find("error"); error != query.end()) {
    Answer(call, "This sign-in has failed.");
    throw Engine::Error("OAuth authorization error: " + error->second);
  }
  Answer(call, Engine::Format(_landingPage, settings->_tresselSignInSite));
  Engine::Routines::Start(AwaitToken(listener, state));
}

Engine::Routine TresselOktaOAuth2::AwaitToken(std::shared_ptr<Listener> listener, std::string state) {
  co_await WaitUntilWithTimeout([listener] { return listener->HasCall(); }, TimeOutToWaitTasks).AsWait();
  if (!listener->HasCall()) throw Engine::Error("Timeout interval elapsed to get response reading the new state");
  const Engine::HttpCall call = listener->Next();
  StoreToken(call.Body, state);
  Answer(call, "");
}

// Returns what is wrong with the token, or "" if it looks valid.
static std::string FaultOf(const std::string& token) {
  std::vector<std::string> parts;
  for (const auto part : std::views::split(token, '.')) parts.emplace_back(part.begin(), part.end());
  if (parts.size() != 3) {
    return "Access Token has different parts number than expected: " + std::to_string(parts.size());
  }
  const bool areObjects = parts[0].starts_with(_jsonObject) && parts[1].starts_with(_jsonObject);
  return areObjects ? "" : "Parts startings is not the expected one";
}

void TresselOktaOAuth2::StoreToken(const std::string& body, const std::string& state) {
  if (body.empty()) return Log::Warning("No client data was sent with the request");
  if (body.find("state=" + state) == std::string::npos) return Log::Warning("States are different");
  Log::Info("States are equal");
  auto members = AuthorizationUtils::ParseQueryString(body);
  if (!members.contains("access_token")) return;
  constexpr double maxSeconds = 1e9;  // about 30 years; much later dates couldn't be represented
  const auto seconds = GlimmetUtilities::ParseNumber<double>(members["expires_in"]);
  if (!seconds || std::abs(*seconds) > maxSeconds) return Log::Warning("Error parsing token seconds");
  const std::string& token = members["access_token"];
  if (const std::string fault = FaultOf(token); !fault.empty()) return Log::Warning(fault);
  Log::Info("Correct Access Token");
  _accessTokenToBeSaved = token;
  _expirationTimeToBeSaved = (Engine::Time::Utc().ToLocal() + Engine::TimeSpan::Seconds(*seconds)).Text(_timeFormat);
  _isSaved = false;
}

// ---- Stored tokens

void TresselOktaOAuth2::Update() {
  if (!IsLoggedInSuccessful() || std::exchange(_isSaved, true)) return;
  Preferences::Protected().SetText(TresselAccessTokenString, _accessTokenToBeSaved);
  Preferences::Plain().SetText(TresselExpirationTimeString, _expirationTimeToBeSaved);
  Preferences::Save();
}

std::string TresselOktaOAuth2::AccessToken() {
  if (_accessTokenToBeSaved.empty()) _accessTokenToBeSaved = ProtectedPlayerPrefs().GetString(TresselAccessTokenString);
  return _accessTokenToBeSaved;
}
bool TresselOktaOAuth2::AccessTokenHasExpired() {
  std::string& held = _expirationTimeToBeSaved;
  if (held.empty()) held = Preferences::Plain().GetText(TresselExpirationTimeString).value_or("");
  if (held.empty()) return false;
  const auto end = Engine::DateTime::Parse(held, _timeFormat);
  return !end || *end <= Engine::Time::Utc().ToLocal();
}

bool TresselOktaOAuth2::IsLoggedIn() { return !AccessToken().empty() && !AccessTokenHasExpired(); }
bool TresselOktaOAuth2::IsLoggedInSuccessful() {
  return !_accessTokenToBeSaved.empty() && !_expirationTimeToBeSaved.empty();
}
std::string TresselOktaOAuth2::GetAccessToken() { return IsLoggedIn() ? "Bearer " + AccessToken() : ""; }

void TresselOktaOAuth2::LogOut() {
  Preferences::Plain().Remove(TresselAccessTokenString);  // stored there by an older version
  Preferences::Protected().Remove(TresselAccessTokenString);
  Preferences::Plain().Remove(TresselExpirationTimeString);
  Preferences::Save();
  _accessTokenToBeSaved = _expirationTimeToBeSaved = "";
}

}  // namespace Kestrix::Pandrel
