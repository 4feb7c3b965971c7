#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace Quib {

class LocalizationService;
struct ChatMessageData;

ENUM(ChatMessageType, OtherPlayerMessage = 0, LocalPlayerMessage = 1, SystemMessage = 2);

// A message that a player has written in a chat, or a notice about a player.
struct ChatMessage {
  std::string PlayerId, PlayerName;  // in a notice: the player it is about, and its first parameter
  std::string Message;               // in a notice: the key of its text
  int64_t Timestamp = 0;             // the server's, in milliseconds
  Quib::ChatMessageType ChatMessageType = Quib::ChatMessageType::OtherPlayerMessage;
  bool IsOnline = false;  // the author was in the chat when it arrived

  // ---- Only for notices
  std::string DeepLink, BackgroundColorString;
  std::vector<std::string> SystemMessageParameters;

  bool operator==(const ChatMessage&) const = default;
  ChatMessageData ToChatMessageData(LocalizationService& texts, bool isBalloon) const;
};

struct ChatMessageBody {
  std::string Message;
  bool IsValid = true;  // false: the text of a notice could not be made
};

// A message as a row of the chat or a balloon shows it.
struct ChatMessageData {
  Quib::ChatMessageType ChatMessageType = Quib::ChatMessageType::OtherPlayerMessage;
  std::string PlayerId, PlayerName, PlayerNameFormatted, DeepLink;
  int64_t Timestamp = 0;
  bool PlayerOnline = false;
  ChatMessageBody MessageBody;
  std::optional<Engine::Color> BackgroundColor;
};

}  // namespace Quib
