#include "sdk/helpshiftx/HelpshiftBrowserIntegration.h"

#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "sdk/helpshiftx/HelpshiftService.h"

namespace Kestrix::HelpshiftX {

using Engine::EscapeUrl;

void HelpshiftBrowserIntegration::Show(const std::string& kind, const std::string& id) {
  Engine::OpenAddress(_config.HelpshiftProductName().empty() ? KestrixUrl(kind, id) : HelpshiftUrl(kind, id));
  Track("faq_opened");
  OnSessionStarted.Raise();
}

void HelpshiftBrowserIntegration::SetContactUsVisibility(std::optional<bool> isVisible) {
  SetEnableContactUs(ContactUsOf(isVisible));
}

Engine::ValueMap HelpshiftBrowserIntegration::GetFAQConfig() const {
  const auto user = _auth.LoggedIn();
  Engine::ValueMap config;
  if (!user.UserId.empty()) config["userId"] = user.UserId;
  if (!user.UserAuthToken.empty()) config["userAuthToken"] = user.UserAuthToken;
  if (!_language.empty()) config["language"] = _language;
  if (_enableContactUs) config["enableContactUs"] = ToConfigString(*_enableContactUs);
  return config;
}

std::string HelpshiftBrowserIntegration::KestrixUrl(const std::string& kind, const std::string& id) const {
  std::string url = "https://" + _config.KestrixSupportHost() +
                    "/customer-support/?userId=" + EscapeUrl(_auth.UserId()) +
                    "&appId=" + EscapeUrl(_config.HelpshiftWebAppId()) + "&lang=" + EscapeUrl(_language);
  return kind.empty() ? url : url + "&" + kind + "Id=" + EscapeUrl(id);
}
std::string HelpshiftBrowserIntegration::HelpshiftUrl(const std::string& kind, const std::string& id) const {
  const std::string& own = _config.HelpshiftDomain();
  std::string url = "https://" + (own.empty() ? _config.DefaultDomain() : own) + "/hc/" + EscapeUrl(_language) + "/" +
                    EscapeUrl(_config.HelpshiftProductName());
  return kind.empty() ? url : url + "/" + kind + "/" + EscapeUrl(id);
}

}  // namespace Kestrix::HelpshiftX
