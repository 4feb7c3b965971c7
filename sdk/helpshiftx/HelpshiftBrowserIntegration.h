#pragma once

#include "sdk/customersupport/CustomerSupportService.h"
#include "sdk/helpshiftx/HelpshiftApi.h"
#include "sdk/helpshiftx/HelpshiftAuthHandler.h"

namespace Kestrix::HelpshiftX {

// For a game that runs in a browser: help opens in a separate page; other functions aren't available.
class HelpshiftBrowserIntegration : public Engine::Object,
                                    public CustomerSupport::ICustomerSupportService,
                                    public IHelpshiftCustomerSupportExtension {
 public:
  void Login(const std::string& userId) override { _auth.Login(userId); }
  void LogOut() override { _auth.Logout(); }
  void SetOnAuthTokenRequested(TokenProvider provider) override { _auth.SetOnAuthTokenRequested(std::move(provider)); }
  void SetLanguage(const std::string& languageCode) override { _language = languageCode; }

  void ShowHelp() override { Show("", ""); }
  void ShowFAQ(const std::string& faqId) override { Show("faq", faqId); }
  void ShowFAQSection(const std::string& sectionId) override { Show("section", sectionId); }

  void SetContactUsVisibility(std::optional<bool> isVisible) override;
  void SetEnableContactUs(std::optional<EnableContactUs> enableContactUs) override {
    _enableContactUs = enableContactUs;
  }
  Engine::ValueMap GetFAQConfig() const;  // for a page that includes Helpshift's own script

 protected:
  CustomerSupport::ICustomerSupportExtension* Extension() override { return this; }

 private:
  void Show(const std::string& kind, const std::string& id);
  std::string KestrixUrl(const std::string& kind, const std::string& id) const;
  std::string HelpshiftUrl(const std::string& kind, const std::string& id) const;

  const HelpshiftConfig& _config = HelpshiftConfig::GetConfig();
  HelpshiftAuthHandler _auth{_config};
  std::string _language = "en";
  std::optional<EnableContactUs> _enableContactUs;
};

}  // namespace Kestrix::HelpshiftX
