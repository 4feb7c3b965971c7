#pragma once

#include <mutex>
#include <set>

#include "sdk/customersupport/CustomerSupportService.h"
#include "sdk/helpshiftx/HelpshiftApi.h"
#include "sdk/helpshiftx/HelpshiftAuthHandler.h"

namespace Kestrix::HelpshiftX {

// Shows Helpshift's pages in the game. Its library is called through the Bridge, and may request the ticket data on any
// thread.
class HelpshiftService : public Engine::Object,
                         public CustomerSupport::ICustomerSupportService,
                         public IHelpshiftCustomerSupportExtension {
 public:
  HelpshiftService();  // initialises the library

  void Login(const std::string& userId) override { _auth.Login(userId); }
  void LogOut() override { _auth.Logout(); }
  void SetOnAuthTokenRequested(TokenProvider provider) override { _auth.SetOnAuthTokenRequested(std::move(provider)); }
  void AddUserInfo(const std::string& userName, const std::string& userEmail) override;

  void ShowHelp() override;
  void ShowFAQ(const std::string& faqId) override;
  void ShowFAQSection(const std::string& sectionId) override;
  void StartSupportConversation(const std::string& initialMessage) override;
  void StartProactiveSupport(const std::string& supportLink) override;

  void AddCustomMetadata(const std::string& key, const std::string& value) override;
  void RemoveCustomMetadata(const std::string& key) override;
  void AddTag(const std::string& tag) override;
  void RemoveTag(const std::string& tag) override;
  void AddCustomField(const std::string& fieldName, const std::string& fieldType,
                      const std::string& fieldValue) override;
  void RemoveCustomField(const std::string& fieldName) override;
  void LeaveBreadcrumb(const std::string& breadcrumb) override;
  void ClearBreadcrumbs() override;

  int32_t GetPendingNotificationsCount(Engine::Callback<void(int32_t)> callback) override;
  void SetLanguage(const std::string& languageCode) override;
  void SetContactUsVisibility(std::optional<bool> isVisible) override;
  void SetEnableContactUs(std::optional<EnableContactUs> enableContactUs) override;
  void RegisterPushToken(const std::string& token) override;
  std::string GetPushOrigin() const override { return "helpshift"; }

 protected:
  CustomerSupport::ICustomerSupportExtension* Extension() override { return this; }

 private:
  struct TicketData {
    Engine::ValueMap CustomMetadata, CustomFields;
    std::set<std::string> Tags;
    std::optional<HelpshiftX::EnableContactUs> EnableContactUs;
  };

  // Called by the library.
  Engine::ValueMap GetLocalApiConfig() const;
  void HandleHelpshiftEvent(const std::string& eventName, const Engine::ValueMap& eventData);

  void HandleEvent(const std::string& name, const Engine::Any& data);
  void HandleLogin(const HelpshiftAuthHandler::UserAuthData& user);
  void HandleLogout();

  const HelpshiftConfig& _config = HelpshiftConfig::GetConfig();
  HelpshiftAuthHandler _auth{_config};
  int32_t _unreadMessageCount = 0;
  Engine::Callback<void(int32_t)> _onMessageCountChange;

  mutable std::mutex _lock;  // protects the ticket data
  TicketData _tickets;
  DESCRIBED(HelpshiftService)
};

const char* ToConfigString(EnableContactUs value);
std::optional<EnableContactUs> ContactUsOf(std::optional<bool> isVisible);

// One "helpshift" event for the publisher's analytics.
void Track(const std::string& what, const Engine::Any& value = true);

}  // namespace Kestrix::HelpshiftX
