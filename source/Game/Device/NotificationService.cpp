#include "source/Game/Device/NotificationService.h"

#include "client/QuibPlatformFacade.h"
#include "protocol/account.h"
#include "protocol/endpoints/engagement.h"

namespace Quib {

void NotificationService::SetPushNotificationInfo(bool enable, const std::string& token) {
  auto request = std::make_shared<Client::TNotificationUpdateRequest>();
  request->Enabled = enable;
  request->PushNotificationToken = token.empty() ? "NOT_USED" : token;
  Client::QuibPlatformFacade::Instance().MakeRequest(
      std::make_shared<Client::NotificationUpdate>(request, nullptr, nullptr));
}

}  // namespace Quib
