#pragma once

#include "sdk/core/ServiceBehaviours.h"
#include "sdk/notification/NotificationService.h"
#include "sdk/notification/PushProviders.h"

namespace Kestrix::Notification {

class NotificationApi : public Engine::Object, public INotificationApi {
 public:
  NotificationApi();
  void UpdatePushNotificationStatus();  // needed because the player may change it in the device's settings

  bool IsPushNotificationEnabled() const override;
  void GetPushNotificationsEnabledAsync(Engine::Callback<void(bool)> callback) override;
  Engine::Event<bool>& OnPushNotificationStatusChanged() override { return _onStatusChanged; }
  void TryToApproveNotifications(bool nonIntrusive) override;

  void ScheduleLocalNotification(const BrisomiLocalNotification& notification) override;
  void ClearLocalNotifications() override;

  std::string GetPushToken() const override { return _token.PushToken.Get(); }
  Engine::Event<const std::string&>& OnPushTokenReceived() override { return _token.PushToken.Changed(); }
  Engine::Event<const std::string&>& OnPushTokenRetrieveError() override { return _token.OnPushTokenError; }

  Engine::Event<bool, const Payload&>& OnNotificationReceived() override { return _service.OnNotificationReceived; }
  Engine::Event<bool, const Payload&>& OnNotificationOpen() override { return _service.OnNotificationOpen; }
  void SetReadyForNotificationCallbacks() override { _service.SetReadyForNotificationCallbacks(); }

 private:
  PushTokenProvider& _token = KestrixServiceFactory::GetService<PushTokenProvider>();
  PushNotificationStatusProvider& _status = KestrixServiceFactory::GetService<PushNotificationStatusProvider>();
  NotificationService& _service = KestrixServiceFactory::GetService<NotificationService>();
  Engine::Event<bool> _onStatusChanged;
};

struct NotificationServiceBehaviour : AbstractServiceBehaviour {
  explicit NotificationServiceBehaviour(NotificationApi& api) : _api(api) {}
  int32_t Priority() const override { return 11000; }
  void Start() override { _api.UpdatePushNotificationStatus(); }
  void OnApplicationFocus(bool hasFocus) override {
    if (hasFocus) _api.UpdatePushNotificationStatus();
  }

 private:
  NotificationApi& _api;
};

}  // namespace Kestrix::Notification
