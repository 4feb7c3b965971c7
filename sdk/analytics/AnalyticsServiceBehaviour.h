#pragma once

#include "engine/device/Device.h"
#include "sdk/analytics/AnalyticsEventInternalApi.h"
#include "sdk/analytics/AutomaticFlushService.h"
#include "sdk/analytics/RegisterService.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix::Analytics {

// Starts the regular sending of events. They are also sent when the network becomes available and after a pause. When
// the game is paused, they are stored in files, since the system may then end it.
class AnalyticsServiceBehaviour : public AbstractServiceBehaviour {
 public:
  AnalyticsServiceBehaviour(BatchBuilderService& batchBuilder, BatchSenderService& sender,
                            EventBatchRepository& repository, RegisterService& registration,
                            AutomaticFlushService& automaticFlush, AnalyticsEventInternalApi& events,
                            const StandardPropertiesRepository& properties);
  int32_t Priority() const override { return 20000; }
  void Start() override;
  void OnApplicationPause(bool isPaused) override;
  void OnApplicationQuit() override { _batchBuilder.Store(); }

 private:
  void HandleReachability(const Engine::Reachability& reachability);
  void HandleNetworkType(const std::string& type);
  Engine::Routine SendOnceRegistered();
  void FlushAndResend();

  BatchBuilderService& _batchBuilder;
  BatchSenderService& _sender;
  EventBatchRepository& _repository;
  RegisterService& _registration;
  AutomaticFlushService& _automaticFlush;
  AnalyticsEventInternalApi& _events;
  const StandardPropertiesRepository& _properties;
  Engine::RoutineHandle _sendOnceRegistered;
};

}  // namespace Kestrix::Analytics
