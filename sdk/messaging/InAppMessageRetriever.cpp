#include "sdk/messaging/InAppMessageRetriever.h"

#include "engine/core/Json.h"
#include "sdk/messaging/InAppMessageJson.h"

namespace Kestrix::Messaging {

void InAppMessageRetriever::FetchInAppMessages() {
  _lastFetchTimestamp = Engine::Time::Utc();
  _source(Engine::Bind(this, [this, request = ++_lastRequest, userId = _userId.Get()](const std::string& response) {
    _work.ScheduleBackgroundWork([=, this] { HandleResponse(request, userId, response); });
  }));
}

// Ignores an invalid response, and one that arrives after the response to a later request.
void InAppMessageRetriever::HandleResponse(int32_t request, const std::string& userId, const std::string& response) {
  Engine::Any document = Engine::Json::Parse(response);
  if (!document.Is<Engine::ValueMap>()) throw Engine::FormatError("The messaging service's response isn't a document.");
  if (request < _lastResponse) return;
  _lastResponse = request;
  _messageFiles.Store(userId, response);
  _placementFiles.Store(userId, response);
  Deliver({userId, true, InAppMessageDeserializer::GetInAppMessagesFromResponse(document),
           PlacementsDeserializer::GetPlacementsFromResponse(document)});
}

// Drops the content if another player has signed in meanwhile.
void InAppMessageRetriever::Deliver(const Content& content) {
  for (const auto& message : content.Messages) _messageFiles.RestoreStats(content.UserId, message->Id, *message);
  for (const auto& place : content.Placements) _placementFiles.RestoreStats(content.UserId, place->Id, *place);
  Engine::RunOnMainThread(Engine::Bind(this, [this, content] {
    if (content.UserId != _userId.Get()) return;
    _messages.AddToData(content.Messages);
    _placements.AddToData(content.Placements);
    if (content.IsNew) _receiver(content.Messages);
  }));
}

// ---- Storage

void InAppMessageRetriever::Restore() {
  ResetCaches();
  _work.ScheduleBackgroundWork([this, userId = _userId.Get()] { ReadStored(userId); });
}

void InAppMessageRetriever::ReadStored(const std::string& userId) {
  auto read = [](const std::string& document) { return Engine::Json::TryParse(document).value_or(Engine::Any()); };
  Deliver({userId, false, InAppMessageDeserializer::GetInAppMessagesFromResponse(read(_messageFiles.Restore(userId))),
           PlacementsDeserializer::GetPlacementsFromResponse(read(_placementFiles.Restore(userId)))});
}

void InAppMessageRetriever::Reset() {
  ResetCaches();
  _messageFiles.Reset();
  _placementFiles.Reset();
}

void InAppMessageRetriever::ResetCaches() {
  _messages.Reset();
  _placements.Reset();
}

}  // namespace Kestrix::Messaging
