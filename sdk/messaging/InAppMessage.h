#pragma once

#include <array>

#include "engine/core/Any.h"
#include "sdk/frequencycapping/Frequency.h"

namespace Kestrix::Messaging {

ENUM(InAppMessageType, DEFAULT, TRIGGERED, SYSTEM_DIALOG, LOCAL_NOTIFICATION, RICH_MESSAGE);
inline constexpr std::array SupportedTypes = {InAppMessageType::TRIGGERED, InAppMessageType::RICH_MESSAGE,
                                              InAppMessageType::SYSTEM_DIALOG};

// What the publisher wants to tell the player, where and when.
struct InAppMessage : FrequencyCapping::IFrequent {
  std::string Id, Name;
  std::vector<std::string> Placements;
  InAppMessageType Type = InAppMessageType::DEFAULT;
  std::string TemplateId;
  Engine::ValueMap TemplateProperties;  // texts, and lists as they came
  std::string Bundle, Rules;
  int32_t Priority = 0;  // smaller ones are chosen first
  int32_t Version = 0;
  std::optional<Engine::DateTime> StartDate, EndDate;

  FrequencyCapping::Frequency& Frequency() override { return _frequency; }
  const FrequencyCapping::Frequency& Frequency() const { return _frequency; }
  bool operator==(const InAppMessage& other) const { return Id == other.Id; }
  std::string ToText() const;

 private:
  FrequencyCapping::Frequency _frequency;
};

// A place in the game where messages may show, with caps of its own.
struct Placement : FrequencyCapping::IFrequent {
  std::string Id, Name;

  FrequencyCapping::Frequency& Frequency() override { return _frequency; }
  const FrequencyCapping::Frequency& Frequency() const { return _frequency; }
  bool operator==(const Placement& other) const { return Id == other.Id; }
  std::string ToText() const;

 private:
  FrequencyCapping::Frequency _frequency;
};

using MessageRef = std::shared_ptr<InAppMessage>;
using PlacementRef = std::shared_ptr<Placement>;

}  // namespace Kestrix::Messaging
