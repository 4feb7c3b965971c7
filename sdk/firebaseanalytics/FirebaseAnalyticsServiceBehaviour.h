#pragma once

#include "sdk/core/ServiceBehaviours.h"
#include "sdk/core/Watched.h"
#include "sdk/firebaseanalytics/FirebaseAnalyticsPackage.h"

namespace Kestrix::Firebase {

// Firebase gathers data only while the player lets it; the publisher learns what Firebase knows this installation by.
class FirebaseAnalyticsServiceBehaviour : public AbstractServiceBehaviour, public IFirebaseAnalyticsApi {
 public:
  FirebaseAnalyticsServiceBehaviour();
  int32_t Priority() const override { return 500; }
  void Start() override;
  void OnStartupComplete() override;

 private:
  void HandleAppInstanceId(Engine::Any answer);

  Watched<std::string> _appInstanceId;
};

}  // namespace Kestrix::Firebase
