#include "source/Common/Native/Unused/MorventNative.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(MorventNotificationConfig, void, Id, DelayMillis, Title, Message, Ticker, EnableSound, EnableVibrate,
         EnableLights, IconLarge, IconSmall, BackgroundColor, ExecuteMode, DeepLink);
DESCRIBE(MorventNative, Engine::Object, OnPermissionRequestComplete, OnDeviceTokenRequestComplete);

static constexpr int32_t _maxNotificationIds = 100;
static std::vector<Engine::Ref<BaseMorventNative>> _listeners;  // main thread

Engine::OrderedMap<std::string, std::string> MorventNotificationConfig::ToDictionary() const {
  Engine::OrderedMap<std::string, std::string> texts;
  for (const Engine::Field* field : OwnType.Fields()) {
    texts.Add(std::string(field->Name), field->Get(const_cast<MorventNotificationConfig*>(this)).ToText());
  }
  return texts;
}

// ---- Listeners

void MorventNative::AddListener(Engine::Ref<BaseMorventNative> listener) { _listeners.push_back(std::move(listener)); }

void MorventNative::RemoveListener(const Engine::Ref<BaseMorventNative>& listener) {
  auto found = std::find(_listeners.begin(), _listeners.end(), listener);
  if (found != _listeners.end()) _listeners.erase(found);
}

template <auto Operation, class T>
static void NotifyListeners(const T& result) {
  Engine::RunOnMainThread([result] {
    auto listeners = _listeners;  // copied, because listeners may remove themselves
    for (auto listener = listeners.rbegin(); listener != listeners.rend(); ++listener) {
      if (*listener) (listener->Get()->*Operation)(result);
    }
  });
}

void MorventNative::OnPermissionRequestComplete(bool status) {
  NotifyListeners<&BaseMorventNative::OnPermissionRequestComplete>(status);
}
void MorventNative::OnDeviceTokenRequestComplete(const std::string& token) {
  NotifyListeners<&BaseMorventNative::OnDeviceTokenRequestComplete>(token);
}
void MorventNative::OnUserInfoRequestSuccess(const MorventUserInfo& userInfo) {
  NotifyListeners<&BaseMorventNative::OnUserInfoRequestSuccess>(userInfo);
}
void MorventNative::OnLocalNotificationReceived(const std::string& notification) {
  NotifyListeners<&BaseMorventNative::OnLocalNotificationReceived>(notification);
}
void MorventNative::OnRemoteNotificationReceived(const std::string& notification) {
  NotifyListeners<&BaseMorventNative::OnRemoteNotificationReceived>(notification);
}
void MorventNative::OnNativeError(const std::string& error) {
  NotifyListeners<&BaseMorventNative::OnNativeError>(error);
}

// ---- The plugin's classes

template <class F>
static void Guarded(F call) {
  try {
    call();
  } catch (const std::exception& error) {
    QuibDebug::LogErrorFormat("[MorventPlugin] MorventNativeAndroid: {0}", error.what());
  }
}

// What the plugin calls back.
static MorventNative& Receiver() {
  static MorventNative receiver;
  Engine::Bridge::Listen("com.morvent.engine.INativeListener", receiver);
  return receiver;
}

template <class... A>
static void CallNotifications(const std::string& operation, const A&... arguments) {
  Guarded([&] {
    Engine::JavaObject::New("com.morvent.engine.notification.NotificationFacade").Call<void>(operation, arguments...);
  });
}

void MorventNative::RequestPermission() {
  Guarded([] {
    Engine::JavaObject::Class("com.morvent.engine.permission.PermissionRequester")
        .Call<void>("requestPermission", Engine::Any(Receiver()));
  });
}

void MorventNative::RequestDeviceToken() { CallNotifications("requestDeviceToken", Engine::Any(Receiver())); }

void MorventNative::ScheduleNotification(const MorventNotificationConfig& config) {
  CancelNotification(config.Id);
  CallNotifications("scheduleNotification", config.Id, config.DelayMillis, config.Title, config.Message, config.Ticker,
                    int32_t(config.EnableSound), int32_t(config.EnableVibrate), int32_t(config.EnableLights),
                    config.IconLarge, config.IconSmall, config.BackgroundColor, config.ExecuteMode, config.DeepLink);
}

void MorventNative::ScheduleNotification(int32_t id, int64_t delay, const std::string& title,
                                         const std::string& message, const std::string& deepLink) {
  ScheduleNotification({.Id = id,
                        .DelayMillis = delay,
                        .Title = title,
                        .Message = message,
                        .Ticker = message,
                        .EnableSound = true,
                        .EnableVibrate = true,
                        .EnableLights = true,
                        .IconLarge = "app_icon",
                        .IconSmall = "notification_icon",
                        .ExecuteMode = 1,
                        .DeepLink = deepLink});
}

void MorventNative::CancelNotification(int32_t id) { CallNotifications("cancelNotification", id); }
void MorventNative::CancelNotifications() { CallNotifications("cancelAll", _maxNotificationIds); }
void MorventNative::DismissNotifications() { CallNotifications("dismissAll"); }

// Without the plugin, returns a large number, so that the player needn't free any space.
static float ReadDiskSpace(const std::string& operation) {
  static constexpr float plenty = 1 << 30;
  float bytes = 0;
  Guarded([&] {
    auto disk = Engine::JavaObject::New("com.morvent.engine.MorventDiskUtils");
    bytes = float(Engine::Bridge::Call(disk.Name() + "." + operation, {}, plenty).ToNumber());
  });
  return bytes;
}

float MorventNative::TotalDiskSpaceInBytes() { return ReadDiskSpace("totalDiskSpaceInBytes"); }
float MorventNative::FreeDiskSpaceInBytes() { return ReadDiskSpace("freeDiskSpaceInBytes"); }
float MorventNative::UsedDiskSpaceInBytes() { return ReadDiskSpace("usedDiskSpaceInBytes"); }

}  // namespace Quib
