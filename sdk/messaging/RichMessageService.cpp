#include "sdk/messaging/RichMessageService.h"

#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/canvas/CanvasNode.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "sdk/messaging/InAppMessageProvider.h"
#include "sdk/messaging/InAppMessagingService.h"

namespace Kestrix::Messaging {

using Canvas::CanvasPackage;
using ErrorReporter::ErrorReporterPackage;

void RichMessageService::TriggerRichMessage(const MessageRef& message, const std::string& placementId,
                                            Engine::Callback<void()> failureCallback) {
  auto [places, isNew] = _pendingPlacements.try_emplace(message->Id);
  places->second[placementId] = std::move(failureCallback);
  if (!isNew) return;
  Failure fail =
      Engine::Bind(this, [this, id = message->Id](const std::string& error) { HandleInvalidMessage(id, error); });
  std::string schema;
  try {
    schema = SchemaOf(*message, placementId);
  } catch (const std::exception& error) { return fail(error.what()); }
  auto parser = CanvasPackage::SchemaParserApi;
  if (!parser) return fail("Failed to parse Rich Message.");
  parser->ParseSchema(
      message->Id, schema,
      Engine::Bind(this, [=, this](Canvas::SchemaRef parsed) { Render(message, placementId, parsed, fail); }),
      [fail] { fail("Failed to parse Rich Message."); });
}

std::string RichMessageService::SchemaOf(const InAppMessage& message, const std::string& placementId) const {
  auto found = message.TemplateProperties.find("render_code");
  auto code = found == message.TemplateProperties.end() ? nullptr : found->second.As<std::string>();
  if (!code || code->empty()) throw Engine::ArgumentError("Rich Message without valid render code.");
  return SubstituteTagsInSchema(message, placementId, *code);
}

// Loading the message's files takes time. If another player has signed in by then, the message is no longer in the
// cache and isn't shown.
void RichMessageService::Render(const MessageRef& message, const std::string& placementId,
                                const Canvas::SchemaRef& schema, const Failure& fail) {
  const Engine::Callback<void()> failed = [fail] { fail("Failed to render Rich Message."); };
  auto draw = [=, this] {
    if (!KestrixServiceFactory::GetService<InAppMessageCache>().GetById(message->Id)) return GiveUp(message->Id);
    CanvasPackage::SchemaRenderApi->Render(
        schema,
        Engine::Bind(this, [=, this] { HandleMessageRenderedSuccessfully(*message, schema->FlowName, placementId); }),
        failed);
  };
  CanvasPackage::SchemaRenderApi->PrefetchSchemaResources(schema, Engine::Bind(this, draw), failed);
}

void RichMessageService::HandleMessageRenderedSuccessfully(const InAppMessage& message, const std::string& flowName,
                                                           const std::string& placementId) {
  _pendingPlacements.erase(message.Id);
  auto funnel = Analytics::AnalyticsPackage::FunnelTrackingApi;
  if (funnel && !flowName.empty()) {
    funnel->StartFunnel(flowName);
    funnel->SetScreenId(message.Id);
    funnel->SetScreenName(message.Name);
    funnel->SetScreenCategory(placementId);
    funnel->SetScreenSubcategory("RICH MESSAGE");
    funnel->SetPreviousScreenCategory(placementId);
  }
  KestrixServiceFactory::GetService<InAppMessagingService>().AddImpression(message.Id, placementId);
}

void RichMessageService::HandleInvalidMessage(const std::string& messageId, const std::string& error) {
  if (auto reporter = ErrorReporterPackage::ErrorReporterApi) {
    reporter->ReportError(
        "",
        "[MESSAGING SDK] RichMessageService: Failed to trigger Rich Message " + messageId + " with error:\n" + error,
        "error");
  }
  KestrixServiceFactory::GetService<FailureInAppInAppMessagesRegistry>().RegisterFailingMessage(messageId);
  KestrixServiceFactory::GetService<InAppMessagingService>().DeleteMessage(messageId);
  GiveUp(messageId);
}
void RichMessageService::GiveUp(const std::string& messageId) {
  const auto places = _pendingPlacements.extract(messageId);
  for (const auto& [placementId, failureCallback] : places.mapped()) failureCallback();
}

// ---- Tags: "{{player_name}}"

std::string RichMessageService::SubstituteTagsInSchema(const InAppMessage& message, const std::string& placementId,
                                                       const std::string& schema) const {
  static constexpr const char* keyLetters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-";
  std::string text;
  size_t done = 0;
  for (size_t tag = schema.find("{{"); tag != std::string::npos; tag = schema.find("{{", tag)) {
    size_t key = tag + 2, end = std::min(schema.find_first_not_of(keyLetters, key), schema.size());
    if (end == key || schema.compare(end, 2, "}}") != 0) {
      ++tag;
      continue;
    }
    text += schema.substr(done, tag - done) + SubstituteOf(schema.substr(key, end - key), message, placementId);
    tag = done = end + 2;
  }
  return text + schema.substr(done);
}

std::string RichMessageService::SubstituteOf(const std::string& key, const InAppMessage& message,
                                             const std::string& placementId) const {
  std::optional<std::string> text;
  if (_resourceProvider) text = _resourceProvider->GetStringResourceForKey(key);
  if (text && !text->empty()) return *text;
  if (auto reporter = ErrorReporterPackage::ErrorReporterApi) {
    reporter->ReportException(std::make_exception_ptr(Engine::KeyNotFoundError("Can't find substitute tag for " + key +
                                                                               " key in Rich Message " + message.Id +
                                                                               ", triggered in " + placementId + ".")));
  }
  return "not_found";
}

}  // namespace Kestrix::Messaging
