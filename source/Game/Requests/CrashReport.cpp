#include "source/Common/Errors/ServiceErrorNotifier.h"
#include "source/Game/Analytics/AnalyticsManager.h"

namespace Quib {

void ServiceErrorNotifier::TrackCrash(const BaseServiceError& error, bool isHandled) {
  AnalyticsManager::Instance().TrackClientCrash(
      isHandled ? EClientCrashErrorType::ServiceError : EClientCrashErrorType::UnhandledException, &error);
}

}  // namespace Quib
