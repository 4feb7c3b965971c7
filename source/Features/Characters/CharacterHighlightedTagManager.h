#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace Quib {

// A screen, or a battle, whose characters show whether an event favours them.
struct ICharacterTagger {
  virtual ~ICharacterTagger() = default;
  virtual const std::vector<std::string>& TaggedCharacterIds() const = 0;
};

// Which of an event's special tags each character of the screen that shows now has. It belongs to one tagger at a time.
class CharacterHighlightedTagManager : public Engine::Object {
 public:
  void SetHighlightedTags(const ICharacterTagger& tagger, const std::vector<std::string>& specialTags);
  void ClearHighlightedTags(const ICharacterTagger& tagger);  // unless another one's show
  std::string GetTag(const std::string& characterId) const;   // the first of the special tags that he has; "": none
  void SetLockState(bool isLocked) { _isLocked = isLocked; }  // nobody else takes it over
  Engine::Event<> OnTagsUpdated;

 private:
  std::map<std::string, std::string> _highlightedTags;  // by character
  const ICharacterTagger* _lastTagger = nullptr;        // only compared: it may be gone
  bool _isLocked = false;
};

}  // namespace Quib
