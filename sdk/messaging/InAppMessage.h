#pragma once

#include <array>

#include "engine/core/Any.h"
#include "sdk/frequencycapping/Frequency.h"

namespace Kestrix::Messaging {

ENUM(InAppMessageType, DEFAULT, TRIGGERED, SYSTEM_DIALOG, LOCAL_NOTIFICATION, RICH_MESSAGE);
inline constexpr std::array SupportedTypes = {InAppMessageType::TRIGGERED, InAppMessageType::RICH_MESSAGE,
                                              InAppMessageType::SYSTEM_DIALOG};

// A message from the publisher to the player, with the places and times at which it is shown.
struct InAppMessage : FrequencyCapping::IFrequent {
  std::string Id, Name;
  std::vector<std::string> Placements;
  InAppMessageType Type = InAppMessageType::DEFAULT;
  std::string TemplateId;
  Engine::ValueMap TemplateProperties;  // texts and unmodified lists
  std::string Bundle, Rules;
  int32_t Priority = 0;  // the lowest value is shown first
  int32_t Version = 0;
  std::optional<Engine::DateTime> StartDate, EndDate;

  FrequencyCapping::Frequency& Frequency() override { return _frequency; }
  const FrequencyCapping::Frequency& Frequency() const { return _frequency; }
  bool operator==(const InAppMessage& other) const { return Id == other.Id; }
  std::string ToText() const;

 private:
  FrequencyCapping::Frequency _frequency;
};

// A place in the game where messages are shown, with its own caps.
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
