#pragma once

#include "sdk/messaging/InAppMessagingPackage.h"

namespace Kestrix::Messaging {

// Takes what the service answers into the caches and onto the disk. Where the answer comes from is not its business.
class InAppMessageRetriever : public Engine::Object {
 public:
  void FetchInAppMessages();  // without a source: nothing
  void SetSource(Engine::Callback<void(IInAppMessageApi::Answer)> source) { _source = std::move(source); }
  void SetReceiver(Engine::Callback<void(const std::vector<IInAppMessageApi::MessageRef>&)> receiver) {
    _receiver = std::move(receiver);
  }

 private:
  Engine::Callback<void(IInAppMessageApi::Answer)> _source;
  Engine::Callback<void(const std::vector<IInAppMessageApi::MessageRef>&)> _receiver;  // on the main thread
};

}  // namespace Kestrix::Messaging
