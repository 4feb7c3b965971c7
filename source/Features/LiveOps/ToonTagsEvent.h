#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// An event that marks some characters for a while. Title and description are keys of texts.
struct ToonTagsEventInfo {
  std::string EventId, Title, Description;
  std::string AssetPath;      // of its picture
  int64_t RecurrenceEnd = 0;  // server time, in milliseconds
};

}  // namespace Quib
