#pragma once

#include <unordered_set>

#include "engine/core/Routine.h"
#include "sdk/messaging/InAppMessagingPackage.h"

namespace Kestrix::Messaging {

// Creates a message for a tool: InAppMessageBuilder().AddTestInAppMessage("hello", 1, "home").AddRules("…").Build().
class InAppMessageBuilder {
 public:
  // Starts a new message that the game itself shows.
  InAppMessageBuilder& AddTestInAppMessage(const std::string& id, int32_t priority, const std::string& placement);

  InAppMessageBuilder& AddId(std::string id) { return Set(&InAppMessage::Id, std::move(id)); }
  InAppMessageBuilder& AddName(std::string name) { return Set(&InAppMessage::Name, std::move(name)); }
  InAppMessageBuilder& AddPlacements(std::vector<std::string> ids) {
    return Set(&InAppMessage::Placements, std::move(ids));
  }
  InAppMessageBuilder& AddType(InAppMessageType type) { return Set(&InAppMessage::Type, type); }
  InAppMessageBuilder& AddTemplateId(std::string id) { return Set(&InAppMessage::TemplateId, std::move(id)); }
  InAppMessageBuilder& AddTemplateProperties(Engine::ValueMap properties) {
    return Set(&InAppMessage::TemplateProperties, std::move(properties));
  }
  InAppMessageBuilder& AddBundle(std::string bundle) { return Set(&InAppMessage::Bundle, std::move(bundle)); }
  InAppMessageBuilder& AddRules(std::string rules) { return Set(&InAppMessage::Rules, std::move(rules)); }
  InAppMessageBuilder& AddPriority(int32_t priority) { return Set(&InAppMessage::Priority, priority); }
  InAppMessageBuilder& AddVersion(int32_t version) { return Set(&InAppMessage::Version, version); }
  InAppMessageBuilder& AddStartDate(std::optional<Engine::DateTime> date) {
    return Set(&InAppMessage::StartDate, date);
  }
  InAppMessageBuilder& AddEndDate(std::optional<Engine::DateTime> date) { return Set(&InAppMessage::EndDate, date); }
  InAppMessageBuilder& AddFrequency(FrequencyCapping::Frequency frequency) {
    _message->Frequency() = std::move(frequency);
    return *this;
  }
  MessageRef Build() const { return _message; }

 private:
  template <class T>
  InAppMessageBuilder& Set(T InAppMessage::* field, T value) {
    (*_message).*field = std::move(value);
    return *this;
  }
  MessageRef _message = std::make_shared<InAppMessage>();
};

class PlacementBuilder {
 public:
  PlacementBuilder& AddId(const std::string& id) { return _placement->Id = id, *this; }
  PlacementBuilder& AddName(const std::string& name) { return _placement->Name = name, *this; }
  PlacementBuilder& AddFrequency(FrequencyCapping::Frequency frequency) {
    return _placement->Frequency() = std::move(frequency), *this;
  }
  PlacementRef Build() const { return _placement; }

 private:
  PlacementRef _placement = std::make_shared<Placement>();
};

// Replaces the messaging service:
//   api.OnInAppMessagesRawServerFetched(
//       [&](auto answer) { Engine::Routines::Start(loader.LoadInAppMessages(answer)); });
class InAppMessageLoader : public Engine::Object {
 public:
  void AddInAppMessage(MessageRef message, bool isPrefetched);
  void AddPlacement(PlacementRef placement) { _placements.push_back(std::move(placement)); }
  Engine::Routine LoadInAppMessages(IInAppMessageApi::ResponseCallback callback);
  int32_t DelayInSeconds = 0;

 private:
  std::string Document() const;

  std::vector<MessageRef> _inAppMessages;
  std::vector<PlacementRef> _placements;
  std::shared_ptr<std::unordered_set<std::string>> _prefetchedInAppMessagesIds =
      std::make_shared<std::unordered_set<std::string>>();
};

}  // namespace Kestrix::Messaging
