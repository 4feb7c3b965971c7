#pragma once

#include "sdk/core/Providers.h"
#include "sdk/core/ServiceBehaviours.h"
#include "sdk/customersupport/CustomerSupportService.h"

namespace Kestrix::CustomerSupport {

// Tells the vendor who plays and which push token reaches the player. Opening a notification of the support staff leads
// to the conversation.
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
  Watched<std::string>& _userId = KestrixServiceFactory::GetService<UserIdProvider>().UserId;
  std::string _loggedInUserId;
};

}  // namespace Kestrix::CustomerSupport
