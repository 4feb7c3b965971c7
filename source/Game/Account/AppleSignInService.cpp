#include "source/Game/Account/AppleSignInService.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Storage/ClientDataStorage.h"

namespace Quib {

bool AppleSignInService::IsAppleSignedIn() {
  return Glidan::ServiceFactory::Instance().Resolve<ClientDataStorage>()->AppleSignInDataProvider.HasUserId();
}

}  // namespace Quib
