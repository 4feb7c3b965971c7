#include "sdk/messaging/InAppMessageJson.h"

#include "engine/core/Json.h"
#include "sdk/core/Utilities.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::Messaging {

// ---- Reading

static MessageRef ReadMessage(const Engine::Any& json) {
  auto message = std::make_shared<InAppMessage>();
  message->Id = JsonUtils::Get<std::string>(json, "id");
  message->Name = JsonUtils::Get<std::string>(json, "name");
  message->Placements = JsonUtils::Get<std::vector<std::string>>(json, "placements");
  message->Type = Engine::EnumValue<InAppMessageType>(JsonUtils::Get<std::string>(json, "type"))
                      .value_or(InAppMessageType::DEFAULT);
  message->TemplateId = JsonUtils::Get<std::string>(json, "templateId");
  message->TemplateProperties = JsonUtils::GetDictionaryProperties(json, "properties");
  message->Bundle = JsonUtils::Get<std::string>(json, "bundle", "");
  message->Rules = JsonUtils::Get<std::string>(json, "rules", "");
  message->Priority = JsonUtils::Get<int32_t>(json, "priority", 9999);
  message->Version = JsonUtils::Get<int32_t>(json, "version", 0);
  message->StartDate = JsonUtils::Find<Engine::DateTime>(json, "startDate");
  message->EndDate = JsonUtils::Find<Engine::DateTime>(json, "endDate");
  message->Frequency() = FrequencyCapping::Frequency::GetFrequencyFromJson(json);
  return message;
}

static PlacementRef ReadPlacement(const Engine::Any& json) {
  auto placement = std::make_shared<Placement>();
  placement->Id = JsonUtils::Get<std::string>(json, "id");
  placement->Name = JsonUtils::Get<std::string>(json, "name");
  placement->Frequency() = FrequencyCapping::Frequency::GetFrequencyFromJson(json);
  return placement;
}

std::vector<MessageRef> InAppMessageDeserializer::GetInAppMessagesFromResponse(const Engine::Any& document) {
  const Engine::Any list = document["messages"];
  std::vector<MessageRef> messages;
  for (size_t i = 0; i < list.Count(); ++i) {
    try {
      MessageRef message = ReadMessage(list[i]);
      if (std::ranges::count(SupportedTypes, message->Type)) messages.push_back(std::move(message));
    } catch (...) {
      auto reporter = ErrorReporter::ErrorReporterPackage::ErrorReporterApi;
      if (reporter) reporter->ReportException(std::current_exception());
    }
  }
  return messages;
}

std::vector<PlacementRef> PlacementsDeserializer::GetPlacementsFromResponse(const Engine::Any& document) {
  const Engine::Any list = document["placements"];
  std::vector<PlacementRef> placements;
  for (size_t i = 0; i < list.Count(); ++i) {
    try {
      placements.push_back(ReadPlacement(list[i]));
    } catch (const Engine::Error&) {}  // an invalid placement is skipped; its messages still have their own caps
  }
  return placements;
}

// ---- Writing

static void AddFrequency(Engine::ValueMap& json, const FrequencyCapping::Frequency& frequency) {
  Engine::ValueList options;
  for (const auto& option : frequency.FrequencyOptions) {
    options.push_back(Engine::ValueMap{
        {"impressions", option.Impressions}, {"unit", Engine::EnumName(option.Unit)}, {"period", option.Period}});
  }
  json["freqOperator"] = Engine::EnumName(frequency.Operator);
  json["freqOptions"] = options;
}

std::string InAppMessageJsonSerializer::JsonString(const InAppMessage& message) {
  Engine::ValueMap json{{"id", message.Id},
                        {"name", message.Name},
                        {"placements", message.Placements},
                        {"type", Engine::EnumName(message.Type)}};
  if (!message.TemplateId.empty()) json["templateId"] = message.TemplateId;
  Engine::ValueMap properties;
  for (const auto& [key, value] : message.TemplateProperties) {
    properties[key] = value.Is<std::string>() ? value : Engine::Any();
  }
  json["properties"] = properties;
  json["bundle"] = message.Bundle;
  if (!message.Rules.empty()) json["rules"] = message.Rules;
  json["priority"] = message.Priority;
  json["version"] = message.Version;
  if (message.StartDate) json["startDate"] = DateTimeExt::ToUnixTime(*message.StartDate);
  if (message.EndDate) json["endDate"] = DateTimeExt::ToUnixTime(*message.EndDate);
  AddFrequency(json, message.Frequency());
  return Engine::Json::Write(json);
}

std::string PlacementJsonSerializer::JsonString(const Placement& placement) {
  Engine::ValueMap json{{"id", placement.Id}, {"name", placement.Name}};
  AddFrequency(json, placement.Frequency());
  return Engine::Json::Write(json);
}

}  // namespace Kestrix::Messaging
