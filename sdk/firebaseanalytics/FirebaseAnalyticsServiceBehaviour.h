#pragma once

#include "sdk/core/ObservableValue.h"
#include "sdk/core/ServiceBehaviours.h"
#include "sdk/firebaseanalytics/FirebaseAnalyticsPackage.h"

namespace Kestrix::Firebase {

// Lets Firebase collect data only with the player's consent, and reports Firebase's id of this installation to the
// publisher.
class FirebaseAnalyticsServiceBehaviour : public AbstractServiceBehaviour, public IFirebaseAnalyticsApi {
 public:
  FirebaseAnalyticsServiceBehaviour();
  int32_t Priority() const override { return 500; }
  void Start() override;
  void OnStartupComplete() override;

 private:
  void HandleAppInstanceId(Engine::Any response);

  ObservableValue<std::string> _appInstanceId;
};

}  // namespace Kestrix::Firebase
