#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_set>

#include "engine/core/Any.h"

namespace Quib {

// An event that marks some characters for a while, in the player's language.
struct ToonTagsEventInfo {
  std::string EventId, Title, Description;
  std::string AssetPath;      // of its picture
  int64_t RecurrenceEnd = 0;  // server time, in milliseconds
};
struct ToonTagsEvent {
  ToonTagsEventInfo EventInfo;
  std::unordered_set<std::string> CharactersHashId;  // the characters' ids in the catalogue
  bool ContainsCharacter(const std::string& characterId) const { return CharactersHashId.contains(characterId); }
};

// The running events, as the server has sent them.
struct ToonTagsEventsData {
  Engine::OrderedMap<std::string, std::shared_ptr<ToonTagsEvent>> ToonTagsEvents;  // by event, as the server lists them
  int64_t DateOfFirstEventToEndInSeconds = INT64_MAX;  // in milliseconds despite its name; server time
};

}  // namespace Quib
