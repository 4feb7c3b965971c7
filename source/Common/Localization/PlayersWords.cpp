/*
 * Turns the words of players into something that a label with tags can show, by limiting their
 * length, replacing line breaks and escaping tags, in this order.
 */
#include "source/Common/Localization/PlayersWords.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/ui/Controls.h"

namespace Quib {

int32_t PlayersWords::MostLetters(EPlayersWords kind) {
  switch (kind) {
    case EPlayersWords::None:
      return 0;
    case EPlayersWords::PlayerName:
      return 16;
    case EPlayersWords::AllianceName:
      return 20;
    case EPlayersWords::AllianceNameWithTag:  // which the server gives: "[OWL] Owls"
      return 30;
    case EPlayersWords::AllianceMessage:
    case EPlayersWords::JoinRequest:
      return 120;
    case EPlayersWords::ChatMessage:
      return 200;
  }
  // For a value outside the enumeration, which the switch doesn't catch.
  return 0;
}

std::string PlayersWords::Show(EPlayersWords kind, const std::string& words) {
  // The game's own words skip all steps, so their tags and line breaks remain.
  if (kind == EPlayersWords::None) return words;
  std::string shown = Engine::TextInput::Limited(words, MostLetters(kind));
  std::ranges::replace_if(shown, [](char letter) { return letter == '\n' || letter == '\r'; }, ' ');
  // Has to be last: escaping may lengthen the words, and a cut after it would count the additions
  // or split them.
  return Engine::EscapeTags(shown);
}

}  // namespace Quib
