#pragma once

#include "sdk/core/ConfigAsset.h"
#include "sdk/core/Providers.h"
#include "sdk/messaging/InAppMessagingPackage.h"

namespace Kestrix::Messaging {

// The address of the messaging service for this build; missing values are taken from PublisherConfig.
struct MessagingConfig : ConfigAsset<MessagingConfig> {
  std::string MessagingServerHost() const;
  std::string MessagingServerToken() const;
  void Load(const std::string& appConfig, const Engine::Any& appConfigJson) override;

 private:
  std::string _messagingServerHost, _messagingServerToken;
  DESCRIBED(MessagingConfig)
};

// Requests all messages for this player from the publisher's messaging service. Every response contains the complete
// set.
class InAppMessageServerRetriever : public Engine::Object {
 public:
  // The callback isn't called if no one is signed in or the service doesn't respond.
  void GetIamInfo(IInAppMessageApi::ResponseCallback callback);
  void GetInAppMessages(IInAppMessageApi::ResponseCallback callback);  // the same, by another path of the service

 private:
  Engine::Routine Request(std::string path, IInAppMessageApi::ResponseCallback callback);
  Engine::Bytes SerializeAttributes(const std::string& userId);

  // Sent with each request. The game's attributes are kept, since it may not provide all of them each time.
  Engine::ValueMap _requestAttributes;
  std::string _userId;  // the player to whom they belong
};

}  // namespace Kestrix::Messaging
