#include "sdk/identity/AndroidAuthorizer.h"

#include "engine/core/Text.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/net/WebRequest.h"
#include "sdk/identity/KestrixId.h"

namespace Kestrix::Identity {

using Engine::JavaObject;
using Engine::Severity;

static std::string Scheme() { return KestrixIdConfig::Current()._mobileAuthUrlScheme; }

std::string DeepLinkAuthorizer::GetLoginRedirectUri() { return Scheme() + "://loggedin/"; }
std::string DeepLinkAuthorizer::GetLogoutRedirectUrl() { return Scheme() + "://loggedout/"; }

Engine::Routine DeepLinkAuthorizer::PrepareToPresentLoginUrl() {
  if (_activeAuthorizer && _activeAuthorizer != this) _activeAuthorizer->Reset();
  _activeAuthorizer = this;
  // The system may have ended the app while the browser was open. The link that restarts it then belongs to no login.
  Engine::Callback<void(const std::string&)> forget = Engine::Bind(this, [](const std::string&) {});
  {
    Engine::LinkOpened().Add(forget);
    Engine::Finally end([forget] { Engine::LinkOpened().Remove(forget); });
    co_await Engine::NextFrame();
  }
  Engine::LinkOpened().Add(Engine::Bind<&DeepLinkAuthorizer::HandleDeepLinkActivated>(this));
}
void DeepLinkAuthorizer::Reset() {
  OidcAuthorizer::Reset();
  Engine::LinkOpened().Remove(Engine::Bind<&DeepLinkAuthorizer::HandleDeepLinkActivated>(this));
}

void DeepLinkAuthorizer::HandleDeepLinkActivated(const std::string& url) {
  const std::string shown = HttpParser::WithoutQuery(url);
  KestrixIdLog::Write(Severity::Info, "Considering deeplink url [" + shown + "]...");
  auto address = Engine::Address::Parse(url);
  bool isOurs = address && Engine::CompareText(address->Scheme, Scheme(), true) == 0 && address->Host == "loggedin";
  if (!isOurs) return;
  KestrixIdLog::Write(Severity::Info, "Servicing deeplink url [" + shown + "]");
  try {
    auto query = HttpParser::ParseQueryString("?" + address->Query);
    Reset();
    HandleLoginRequest(query);
  } catch (const std::exception& error) {
    KestrixIdLog::Write(Severity::Error, "Failed to parse deep link query string " + shown + ": " + error.what());
  }
}

bool AndroidAuthorizer::PresentUrlToUser(const std::string& url) {
  KestrixIdLog::Verbose("Presenting custom tab for [" + HttpParser::WithoutQuery(url) + "]");
  try {
    auto tab = JavaObject::New("androidx.browser.customtabs.CustomTabsIntent$Builder").Call<JavaObject>("build");
    auto uri = JavaObject::Class("android.net.Uri").Call<JavaObject>("parse", url);
    tab.Call<void>("launchUrl", JavaObject::Activity(), uri);
    return true;
  } catch (const std::exception& error) {
    std::string why = error.what();  // the device's message may contain the address, and the address a token
    if (size_t at = why.find(url); at != std::string::npos) why.replace(at, url.size(), HttpParser::WithoutQuery(url));
    KestrixIdLog::Write(Severity::Error, "Failed to present browser custom tab to user: " + why);
    HandleNativeAuthError({1, why});
    return false;
  }
}

}  // namespace Kestrix::Identity
