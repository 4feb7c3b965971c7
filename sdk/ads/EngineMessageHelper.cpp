#include "sdk/ads/EngineMessageHelper.h"

namespace Kestrix::Ads {

// Removes and returns the part before the separator, or the whole text.
static std::string_view TakePiece(std::string_view& text, std::string_view separator) {
  std::string_view piece = text.substr(0, text.find(separator));
  text.remove_prefix(std::min(text.size(), piece.size() + separator.size()));
  return piece;
}

std::unordered_map<std::string, std::string> EngineMessageHelper::MessageStringToDictionary(std::string_view message) {
  std::unordered_map<std::string, std::string> values;
  while (!message.empty()) {
    std::string_view piece = TakePiece(message, "&,&");
    bool hasValue = piece.find("&:&") != std::string_view::npos;
    std::string_view key = TakePiece(piece, "&:&");
    if (hasValue && !key.empty()) values[std::string(key)] = TakePiece(piece, "&:&");
  }
  return values;
}

}  // namespace Kestrix::Ads
