#include "sdk/customersupport/CustomerSupportServiceBehaviour.h"

#include "sdk/core/CommonConfig.h"
#include "sdk/core/Packages.h"
#include "sdk/notification/NotificationPackage.h"

namespace Kestrix::CustomerSupport {

using Notification::NotificationPackage;

static const Packages::Entry<CustomerSupportPackage> _entry(150, "com.brisomi.sdk.customersupport", "customersupport",
                                                            "2.4.0");

struct StubCustomerSupportService : Engine::Object, ICustomerSupportService {};

void CustomerSupportPackage::Init() {
  auto service = KestrixServiceFactory::GetServiceIfExists<ICustomerSupportService>();
  if (!service) service = KestrixServiceFactory::Make<StubCustomerSupportService>();
  CustomerSupportApi = service;
  ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<CustomerSupportServiceBehaviour>(*service));
}

void CustomerSupportServiceBehaviour::Start() {
  _service.AddCustomMetadata("api_key", CommonConfig::GetApiKey());

  if (auto notifications = NotificationPackage::NotificationApi) {
    std::string token = notifications->GetPushToken();
    if (!token.empty()) HandlePushToken(token);
    notifications->OnPushTokenReceived().Add(Engine::Bind<&CustomerSupportServiceBehaviour::HandlePushToken>(this));
    notifications->OnNotificationOpen().Add(
        Engine::Bind<&CustomerSupportServiceBehaviour::HandleNotificationOpen>(this));
  }

  TriggerLoginForUserId(_userId.Get());
  _userId.Changed().Add(Engine::Bind<&CustomerSupportServiceBehaviour::TriggerLoginForUserId>(this));
}

void CustomerSupportServiceBehaviour::TriggerLoginForUserId(const std::string& userId) {
  if (userId == _loggedInUserId) return;
  if (!_loggedInUserId.empty()) _service.LogOut();
  _loggedInUserId = userId;
  if (userId.empty()) return;
  _service.Login(userId);
  _service.AddCustomMetadata("user_id", userId);
}

void CustomerSupportServiceBehaviour::HandleNotificationOpen(bool isRemote, const Engine::ValueMap& data) {
  std::string origin = _service.GetPushOrigin();
  if (isRemote && !origin.empty() && Engine::Any(data)["origin"] == Engine::Any(origin)) {
    _service.StartSupportConversation();
  }
}

}  // namespace Kestrix::CustomerSupport
