#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace Quib {

// A screen or a battle that marks the characters favoured by an event.
struct ICharacterTagger {
  virtual ~ICharacterTagger() = default;
  virtual const std::vector<std::string>& TaggedCharacterIds() const = 0;
};

// The special tags of an event that the characters on the current screen have. The tags belong to one tagger at a time.
class CharacterHighlightedTagManager : public Engine::Object {
 public:
  void SetHighlightedTags(const ICharacterTagger& tagger, const std::vector<std::string>& specialTags);
  void ClearHighlightedTags(const ICharacterTagger& tagger);  // does nothing if another tagger has set its own since
  std::string GetTag(const std::string& characterId) const;   // the character's first special tag; "": none
  void SetLockState(bool isLocked) { _isLocked = isLocked; }  // while locked, nobody can set tags
  Engine::Event<> OnTagsUpdated;

 private:
  std::map<std::string, std::string> _highlightedTags;  // by character id
  const ICharacterTagger* _lastTagger = nullptr;        // only compared, never used: the object may be gone
  bool _isLocked = false;
};

}  // namespace Quib
