#include "source/Features/Characters/CharacterHighlightedTagManager.h"

#include <algorithm>

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Common/Util/TextIn.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<CharacterHighlightedTagManager> _entry(46);

void CharacterHighlightedTagManager::SetHighlightedTags(const ICharacterTagger& tagger,
                                                        const std::vector<std::string>& specialTags) {
  if (_isLocked) return;
  _highlightedTags.clear();
  _lastTagger = &tagger;
  const auto provider = VadovDataProviderFactory::GetFactory();
  for (const std::string& id : tagger.TaggedCharacterIds()) {
    const auto data = provider ? provider->GetCharacterDataProvider()->GetCharacterData(id) : nullptr;
    if (!data) continue;
    const auto tag = std::ranges::find_if(specialTags, [&](const std::string& special) {
      return std::ranges::find(data->CombatTags, special) != data->CombatTags.end();
    });
    if (tag != specialTags.end()) _highlightedTags[id] = *tag;
  }
  OnTagsUpdated.Raise();
}

void CharacterHighlightedTagManager::ClearHighlightedTags(const ICharacterTagger& tagger) {
  if (_lastTagger && _lastTagger != &tagger) return;
  _isLocked = false;
  _highlightedTags.clear();
  _lastTagger = nullptr;
  OnTagsUpdated.Raise();
}

std::string CharacterHighlightedTagManager::GetTag(const std::string& characterId) const {
  return TextIn(_highlightedTags, characterId);
}

}  // namespace Quib
