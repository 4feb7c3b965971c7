#include "sdk/messaging/InAppMessage.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"

namespace Kestrix::Messaging {

static std::string TextOf(const std::optional<Engine::DateTime>& date) {
  return date ? Engine::Any(*date).ToText() : "";
}

std::string InAppMessage::ToText() const {
  return Engine::Format(
      "Id: {0}, Name: {1}, Placements: {2}, TemplateId: {3}, TemplateProperties: {4}, Bundle: {5}, Rules: {6}, "
      "Priority: {7}, , Frequency: {8}, Version: {9}, StartDate: {10}, EndDate: {11}",
      Id, Name, Engine::Json::Write(Placements), TemplateId, Engine::Json::Write(TemplateProperties), Bundle, Rules,
      Priority, _frequency.ToText(), Version, TextOf(StartDate), TextOf(EndDate));
}

std::string Placement::ToText() const {
  return Engine::Format("Id: {0}, Name: {1}, Frequency: {2}", Id, Name, _frequency.ToText());
}

}  // namespace Kestrix::Messaging
