#pragma once

#include "sdk/core/ConfigAsset.h"
#include "sdk/core/Providers.h"
#include "sdk/messaging/InAppMessagingPackage.h"

namespace Kestrix::Messaging {

// Which messaging service this build asks; what it leaves open is in PublisherConfig.
struct MessagingConfig : ConfigAsset<MessagingConfig> {
  std::string MessagingServerHost() const;
  std::string MessagingServerToken() const;
  void Load(const std::string& appConfig, const Engine::Any& appConfigJson) override;

 private:
  std::string _messagingServerHost, _messagingServerToken;
  DESCRIBED(MessagingConfig)
};

// Asks the publisher's messaging service for all that is meant for this player. Every answer is the complete set.
class InAppMessageServerRetriever : public Engine::Object {
 public:
  // The callback never comes when nobody is signed in or the service gives no answer.
  void GetIamInfo(IInAppMessageApi::Answer callback);
  void GetInAppMessages(IInAppMessageApi::Answer callback);  // the same, by another path of the service

 private:
  Engine::Routine Request(std::string path, IInAppMessageApi::Answer callback);
  Engine::Bytes SerializeAttributes(const std::string& userId);

  // What the game has told of a player once stays, though it may not tell it each time.
  Engine::ValueMap _requestAttributes;
  std::string _userId;  // whose they are
};

}  // namespace Kestrix::Messaging
