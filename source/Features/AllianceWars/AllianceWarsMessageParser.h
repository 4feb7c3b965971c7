#pragma once

#include "source/Features/AllianceWars/AllianceWarsMessage.h"
#include "source/Game/Realtime/AbstractPusherService.h"

namespace Quib {

// Parses the messages of one event of the alliance's channel.
class AllianceWarsMessageParser : public PusherMessageParser<AllianceWarsMessage> {
 public:
  const std::string PusherEventName;  // "client-…": from another member, otherwise from the server
  const EAllianceWarsPusherMessage Kind;

  AllianceWarsMessageParser(std::string eventName, EAllianceWarsPusherMessage kind)
      : PusherEventName(std::move(eventName)), Kind(kind) {}
  static const std::vector<AllianceWarsMessageParser>& All();
  static const AllianceWarsMessageParser& Of(EAllianceWarsPusherMessage kind);

  int32_t Version() const override { return 0; }
  AllianceWarsMessage ParseMessage(const std::string& data) const override;
  static Engine::ValueMap Write(const AllianceWarsMessage& message);  // without teams: only the server's count
};

}  // namespace Quib
