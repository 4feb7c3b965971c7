#include "sdk/messaging/Unused/InAppMessageLoader.h"

#include "engine/core/Log.h"
#include "sdk/messaging/InAppMessageJson.h"

namespace Kestrix::Messaging {

InAppMessageBuilder& InAppMessageBuilder::AddTestInAppMessage(const std::string& id, int32_t priority,
                                                              const std::string& placement) {
  _message = std::make_shared<InAppMessage>();
  return AddId(id)
      .AddName("Name: " + id)
      .AddPriority(priority)
      .AddPlacements({placement})
      .AddTemplateId(id)
      .AddBundle("[bundle-url]")
      .AddType(InAppMessageType::TRIGGERED);
}

void InAppMessageLoader::AddInAppMessage(MessageRef message, bool isPrefetched) {
  if (isPrefetched) _prefetchedInAppMessagesIds->insert(message->Id);
  _inAppMessages.push_back(std::move(message));
}

std::string InAppMessageLoader::Document() const {
  auto list = [](const auto& items, auto write) {
    std::string text;
    for (const auto& item : items) text += (text.empty() ? "" : ",") + write(*item);
    return "[" + text + "]";
  };
  return R"({"messages":)" + list(_inAppMessages, &InAppMessageJsonSerializer::JsonString) + R"(,"placements":)" +
         list(_placements, &PlacementJsonSerializer::JsonString) + "}";
}

Engine::Routine InAppMessageLoader::LoadInAppMessages(IInAppMessageApi::ResponseCallback callback) {
  Engine::Log::Info("Start long process to get In App Messages");
  co_await Engine::Seconds(DelayInSeconds);
  Engine::Log::Info("Finished long process to get In App Messages");
  if (auto api = InAppMessagingPackage::InAppMessageApi) api->ChangePrefetchedMessages(_prefetchedInAppMessagesIds);
  callback(Document());
}

}  // namespace Kestrix::Messaging
