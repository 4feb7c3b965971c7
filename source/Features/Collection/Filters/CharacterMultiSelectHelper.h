#pragma once

#include <unordered_map>

#include "engine/core/Routine.h"
#include "source/Features/Characters/GenericCharacterContext.h"

namespace Quib {

class CharacterDataInfo;
class CharacterFacade;
class CollectionFacade;
class TeamSelectionFacade;
struct TeamSelectionContext;

// The player's characters on a screen where several of them are put into slots: the chosen ones first, the others
// sorted and filtered. Each character keeps its context as long as the screen exists.
class CharacterMultiSelect : public Engine::Object {
 public:
  using Character = std::shared_ptr<GICharacterAttributeData>;
  using Context = std::shared_ptr<GenericCharacterContext>;

  std::vector<Character> CurrentSelectedCharacters;               // by slot, as the screen fills them
  uint32_t SelectedIndex = QuibConstants::UNSELECTED_SLOT_INDEX;  // the slot whose character is being exchanged

  size_t GetUnlockedCharactersCount() const { return _unlockedCharacters.size(); }
  const std::vector<Context>& GetCharacterContexts() const { return _currentContexts; }  // as the characters are listed
  void RefreshTeamSelectionStrategy();  // called when the screen is shown, since the facade then filters for it
  void AddOnApplyFilterListener(const Engine::Callback<void()>& action);
  void RemoveOnApplyFilterListener(const Engine::Callback<void()>& action);
  Engine::Operation<bool> ApplySorting();  // also applies the filters
  Engine::Operation<bool> ApplyFilters();
  void UnselectAll();

 protected:
  using ContextMaker = Context (*)();
  CharacterMultiSelect(uint32_t maxSelectedCharacters, ContextMaker makeContext);
  Context FindContext(int32_t hashId) const;

 private:
  void HandleUnlocked(const std::shared_ptr<CharacterDataInfo>&) { UpdateCharacterContexts(); }
  void UpdateCharacterContexts();
  void List();

  ContextMaker _makeContext;
  std::vector<Character> _unlockedCharacters;  // in the order of the sorting
  std::vector<Context> _currentContexts;
  std::unordered_map<int32_t, Context> _contextsByHashId;
  std::shared_ptr<TeamSelectionContext> _teamContext;
  Engine::Ref<CharacterFacade> _characterFacade;
  Engine::Ref<CollectionFacade> _collectionFacade;
  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
};

template <class T>
class CharacterMultiSelectHelper : public CharacterMultiSelect {
 public:
  explicit CharacterMultiSelectHelper(uint32_t maxSelectedCharacters)
      : CharacterMultiSelect(maxSelectedCharacters, []() -> Context { return std::make_shared<T>(); }) {}
  std::shared_ptr<T> GetCharacterContext(int32_t hashId) const {  // none: the player doesn't have the character
    return std::static_pointer_cast<T>(FindContext(hashId));
  }
};

}  // namespace Quib
