#include "sdk/messaging/InAppMessageApi.h"

namespace Kestrix::Messaging {

void InAppMessageApi::TriggerInAppMessage(const std::string& placementId) {
  while (MessageRef message = _provider.GetActiveByPlacement(placementId)) {
    if (Present(placementId, message)) return;
    _service.DeleteMessage(message->Id);
  }
  _onNothingToTrigger.Raise(placementId);
}

// Uses the message's id as the placement.
void InAppMessageApi::ForceTriggerInAppMessage(const std::string& messageId) {
  MessageRef message = _provider.GetByIdIfDidNotFailPreviously(messageId);
  if (message && Present(messageId, message)) return;
  if (message) _service.DeleteMessage(messageId);
  _onNothingToTrigger.Raise(messageId);
}

bool InAppMessageApi::Present(const std::string& placementId, const MessageRef& message) {
  // If a layout fails, the next message is tried one frame later. Otherwise a single frame might try them all.
  Engine::Callback<void()> showNext = Engine::Bind(this, [this, placementId] { TriggerInAppMessage(placementId); });
  switch (message->Type) {
    case InAppMessageType::RICH_MESSAGE:
      _richMessages.TriggerRichMessage(message, placementId, [showNext] { Engine::RunOnMainThread(showNext, true); });
      return true;
    case InAppMessageType::SYSTEM_DIALOG:
      _systemDialog.ShowSystemDialog(placementId, *message);
      return true;
    default:
      if (_onTriggered.Count() == 0) return false;
      _onTriggered.Raise(placementId, message);
      return true;
  }
}

bool InAppMessageApi::InAppMessageIsPrefetched(const std::string& id) const {
  MessageRef message = _provider.GetByIdIfDidNotFailPreviously(id);
  return message && _provider.IsMessagePrefetched(*message);
}
bool InAppMessageApi::InAppMessageIsActive(const std::string& id, const std::string& placementId) const {
  MessageRef message = _provider.GetById(id);
  return message && _provider.IsActive(message, placementId);
}

void InAppMessageApi::Reset() {
  _onTriggered.Clear();
  _retriever.SetSource({});
  _retriever.SetReceiver({});
  _retriever.Reset();
}

}  // namespace Kestrix::Messaging
