#pragma once

#include "sdk/core/Providers.h"
#include "sdk/core/ServiceBehaviours.h"
#include "sdk/customersupport/CustomerSupportService.h"

namespace Kestrix::CustomerSupport {

// Passes the player's id and push token to the vendor. When the player opens a notification from the support staff, the
// conversation is shown.
class CustomerSupportServiceBehaviour : public AbstractServiceBehaviour {
 public:
  explicit CustomerSupportServiceBehaviour(ICustomerSupportService& service) : _service(service) {}
  int32_t Priority() const override { return 150; }
  void Start() override;

 private:
  void HandlePushToken(const std::string& token) { _service.RegisterPushToken(token); }
  void HandleNotificationOpen(bool isRemote, const Engine::ValueMap& data);
  void TriggerLoginForUserId(const std::string& userId);

  ICustomerSupportService& _service;
  ObservableValue<std::string>& _userId = KestrixServiceFactory::GetService<UserIdProvider>().UserId;
  std::string _loggedInUserId;
};

}  // namespace Kestrix::CustomerSupport
