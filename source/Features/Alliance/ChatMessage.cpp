#include "source/Features/Alliance/ChatMessage.h"

#include "engine/core/Text.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

using enum ChatMessageType;

// Returns `fallback` if the player's language has no text for the format.
static std::string FormatOf(LocalizationService& texts, const char* key, const char* fallback) {
  const std::string format = texts.Localize(key);
  return format.empty() || format == key ? fallback : format;
}

static std::string OwnerFormat(LocalizationService& texts, ChatMessageType type) {
  switch (type) {
    case SystemMessage:
      return FormatOf(texts, "default_system_msg_sender_format", "[{0}]");
    case LocalPlayerMessage:
      return FormatOf(texts, "default_chat_sender_format_player", "<color=red>[{0}]</color>");
    default:
      return FormatOf(texts, "default_chat_sender_format_allies", "<color=blue>[{0}]</color>");
  }
}

// A notice contains keys of texts, and names. A modified client can send anything, so unknown keys are treated as user
// text.
static std::string TextOf(LocalizationService& texts, const std::string& key) {
  return texts.HasLocalizedText(key) ? texts.Localize(key) : PlayerText::Show(EPlayerText::ChatMessage, key);
}

static std::string BodyOf(LocalizationService& texts, const ChatMessage& message, bool isBalloon) {
  if (message.ChatMessageType == SystemMessage) {
    std::vector<Engine::Any> values;
    for (const std::string& key : message.SystemMessageParameters) values.push_back(TextOf(texts, key));
    return StringUtils::TryFormatList(TextOf(texts, message.Message), values);
  }
  const std::string words = PlayerText::Show(EPlayerText::ChatMessage, message.Message);
  if (isBalloon) return StringUtils::TryFormat(FormatOf(texts, "default_balloon_msg_format", "{0}"), words);
  return StringUtils::TryFormat(FormatOf(texts, "default_chat_msg_format", "[{0}] {1}"),
                                PlayerText::Show(EPlayerText::PlayerName, message.PlayerName), words);
}

ChatMessageData ChatMessage::ToChatMessageData(LocalizationService& texts, bool isBalloon) const {
  ChatMessageData data{.ChatMessageType = ChatMessageType,
                       .PlayerId = PlayerId,
                       .PlayerName = PlayerName,
                       .DeepLink = DeepLink,
                       .Timestamp = Timestamp,
                       .PlayerOnline = IsOnline,
                       .BackgroundColor = Engine::ParseColor(BackgroundColorString)};
  if (!PlayerName.empty()) {
    data.PlayerNameFormatted = StringUtils::TryFormat(OwnerFormat(texts, ChatMessageType),
                                                      PlayerText::Show(EPlayerText::PlayerName, PlayerName));
  }
  try {
    data.MessageBody.Message = BodyOf(texts, *this, isBalloon);
  } catch (const Engine::Error&) { data.MessageBody.IsValid = false; }
  return data;
}

}  // namespace Quib
