#pragma once

#include <cstdint>
#include <string>
#include <unordered_set>

namespace Quib {

// An event that marks some characters for a while. Title and description are keys of texts.
struct ToonTagsEventInfo {
  std::string EventId, Title, Description;
  std::string AssetPath;      // of its picture
  int64_t RecurrenceEnd = 0;  // server time, in milliseconds
};
struct ToonTagsEvent {
  ToonTagsEventInfo EventInfo;
  std::unordered_set<std::string> CharactersHashId;  // whom it marks: items of the catalogue
};

}  // namespace Quib
