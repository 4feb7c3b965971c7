#pragma once

#include <memory>
#include <unordered_set>

#include "engine/core/Callback.h"
#include "sdk/analytics/AnalyticsEventApi.h"
#include "sdk/messaging/InAppMessage.h"

namespace Kestrix::Messaging {

// The place where the player saw a message; MessageAction adds the player's reaction. The members are named like those
// of the analytics events.
struct MessageView {
  std::string Id, PlacementId;
  Analytics::Vocabulary::UIScreenType ScreenType;
  Analytics::Text ScreenCategory, ScreenSubcategory, PreviousScreenId, PreviousScreenName, FlowName;
  std::optional<int32_t> FlowOrder;
  Analytics::Text ScreenContent;
};
struct MessageAction : MessageView {
  Analytics::Vocabulary::UIInteractionType InteractionType;
  Analytics::Text InteractionObject;
  std::optional<Analytics::Vocabulary::UIInteractionObjectCategory> InteractionObjectCategory;
};

struct IInAppMessageApi {
  using ResponseCallback = Engine::Callback<void(const std::string& response)>;

  virtual ~IInAppMessageApi() = default;
  // Shows the current message of the placement. A message of type TRIGGERED is passed to the game instead.
  virtual void TriggerInAppMessage(const std::string& placementId) = 0;
  virtual void ForceTriggerInAppMessage(const std::string& messageId) = 0;  // ignores rules and caps
  virtual Engine::Event<const std::string& /*placementId*/, MessageRef>& OnTriggeredNewInAppMessage() = 0;
  virtual Engine::Event<const std::string& /*placementId*/>& OnNothingToTrigger() = 0;

  virtual bool InAppMessageExists(const std::string& id) const = 0;
  virtual bool InAppMessageIsPrefetched(const std::string& id) const = 0;
  virtual bool InAppMessageIsActive(const std::string& id, const std::string& placementId = "") const = 0;
  virtual void ChangePrefetchedMessages(std::shared_ptr<const std::unordered_set<std::string>> ids) = 0;

  virtual void FetchInAppMessages() = 0;
  // There is only one source and one receiver; an empty callback removes it.
  virtual void OnInAppMessagesRawServerFetched(Engine::Callback<void(ResponseCallback)> source) = 0;
  virtual void OnInAppMessagesRetrieved(Engine::Callback<void(const std::vector<MessageRef>&)> receiver) = 0;

  // Called by the code that shows a message.
  virtual void HandleImpression(const MessageView& view) = 0;
  virtual void HandleAction(const MessageAction& action) = 0;
  virtual void Reset() = 0;
};

struct IInAppMessagePollerApi {
  virtual ~IInAppMessagePollerApi() = default;
  virtual void StopInAppMessagePoller() = 0;
  virtual void StartInAppMessagePoller() = 0;
  virtual void ChangePollerTimer(int32_t minutes) = 0;
};

// The game's texts for the tags in a message: {{player_name}}.
struct IInAppMessageResourceProvider {
  virtual ~IInAppMessageResourceProvider() = default;
  virtual std::optional<std::string> GetStringResourceForKey(const std::string& key) = 0;
};
struct IInAppExternalProvidersApi {
  virtual ~IInAppExternalProvidersApi() = default;
  virtual void RegisterInAppMessageResourceProvider(Engine::Ref<IInAppMessageResourceProvider> provider) = 0;
};

struct ISystemDialogApi;
struct IInAppMessageDebugApi;

struct InAppMessagingPackage {
  // None until the package has started.
  static inline Engine::Ref<IInAppMessageApi> InAppMessageApi;
  static inline Engine::Ref<IInAppMessagePollerApi> InAppMessagePollerApi;
  static inline Engine::Ref<IInAppExternalProvidersApi> ExternalProvidersApi;
  static inline Engine::Ref<ISystemDialogApi> SystemDialogApi;
  static inline Engine::Ref<IInAppMessageDebugApi> InAppMessageDebugApi;
  // Must be called before the packages start, otherwise no messages are downloaded.
  static void EnableServerConnection();
  static void Init();
};

}  // namespace Kestrix::Messaging
