#include "sdk/messaging/InAppMessagingService.h"

#include "sdk/analytics/AnalyticsPackage.h"

namespace Kestrix::Messaging {

InAppMessagingService::InAppMessagingService() {
  auto& user = KestrixServiceFactory::GetService<UserIdProvider>().UserId;
  _userId = user.Get();
  user.Changed().Add(Engine::Bind<&InAppMessagingService::HandleUserId>(this));
  KestrixServiceFactory::GetService<GameLocaleProvider>().GameLocale.Changed().Add(
      Engine::Bind(this, [this](const std::string&) { ForceFetchInAppMessages(); }));
}

// ---- New messages

void InAppMessagingService::Start() {
  _retriever.Restore();
  ForceFetchInAppMessages();
}

void InAppMessagingService::Poll() {
  if (_isPollerActionRunning) ForceFetchInAppMessages();
}

void InAppMessagingService::HandleUserId(const std::string& userId) {
  if (std::exchange(_userId, userId) == userId) return;
  _retriever.Restore();
  ForceFetchInAppMessages();
}

// ---- Events of shown messages

bool InAppMessagingService::AddImpression(const std::string& messageId, const std::string& placementId) {
  MessageRef message = _messages.GetById(messageId);
  if (!message) return false;
  _frequency.AddImpression(*message);
  KestrixServiceFactory::GetService<InAppMessageFileStorage>().StoreStats(messageId, *message);
  if (PlacementRef placement = _placements.GetById(placementId)) {
    _frequency.AddImpression(*placement);
    KestrixServiceFactory::GetService<PlacementFileStorage>().StoreStats(placementId, *placement);
  }
  return true;
}

static void Track(const InAppMessage& message, const MessageAction& action) {
  auto events = Analytics::AnalyticsPackage::AnalyticsEventApi;
  if (!events) return;
  events->TrackUI({.ScreenId = message.Id,
                   .ScreenName = message.Name,
                   .ScreenType = action.ScreenType,
                   .ScreenCategory = action.ScreenCategory,
                   .ScreenSubcategory = action.ScreenSubcategory,
                   .InteractionType = action.InteractionType,
                   .InteractionObject = action.InteractionObject,
                   .PreviousScreenId = action.PreviousScreenId,
                   .PreviousScreenName = action.PreviousScreenName,
                   .PreviousScreenCategory = action.PlacementId,  // analysts expect it in this field
                   .InteractionObjectCategory = action.InteractionObjectCategory,
                   .FlowName = action.FlowName,
                   .FlowOrder = action.FlowOrder,
                   .ScreenContent = action.ScreenContent,
                   .ScreenSection = {}});
}

void InAppMessagingService::HandleImpression(const MessageView& view) {
  if (!AddImpression(view.Id, view.PlacementId)) return;
  namespace Vocabulary = Analytics::Vocabulary;
  Track(*_messages.GetById(view.Id),
        {view, Vocabulary::UIInteractionType::Load(), view.Id, Vocabulary::UIInteractionObjectCategory::Display()});
}

void InAppMessagingService::HandleAction(const MessageAction& action) {
  if (MessageRef message = _messages.GetById(action.Id)) Track(*message, action);
}

}  // namespace Kestrix::Messaging
