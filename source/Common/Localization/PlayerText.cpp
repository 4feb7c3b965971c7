/*
 * Prepares what players wrote for display in a label: Show cuts it to the limit from MaxLetters,
 * puts it on one line and escapes its tags.
 */
#include "source/Common/Localization/PlayerText.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/ui/Controls.h"

namespace Quib {

int32_t PlayerText::MaxLetters(EPlayerText kind) {
  switch (kind) {
    case EPlayerText::None:
      return 0;
    case EPlayerText::PlayerName:
      return 16;
    case EPlayerText::AllianceName:
      return 20;
    case EPlayerText::AllianceNameWithTag:  // which the server gives: "[OWL] Owls"
      return 30;
    case EPlayerText::AllianceMessage:
    case EPlayerText::JoinRequest:
      return 120;
    case EPlayerText::ChatMessage:
      return 200;
  }
  // Reached only by a number that is none of the kinds above.
  return 0;
}

std::string PlayerText::Show(EPlayerText kind, const std::string& words) {
  if (kind == EPlayerText::None) return words;
  // Cut before escaping, so that the limit counts the player's own letters and no escape is cut in
  // half.
  std::string shown = Engine::TextInput::Limited(words, MaxLetters(kind));
  // Each character becomes one space, so "a\r\nb" has two between its letters.
  std::ranges::replace_if(shown, [](char letter) { return letter == '\n' || letter == '\r'; }, ' ');
  return Engine::EscapeTags(shown);
}

}  // namespace Quib
