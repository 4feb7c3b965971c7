#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Collection/Filters/CharacterMultiSelectHelper.h"
#include "source/Features/Missions/Characters/MissionsCharacterContext.h"

namespace Quib {

class IdleMission;
class MissionsFacade;
struct CharacterListSortOption;

// The popup in which the player chooses the characters for the mission: each tap fills the selected place, then selects
// the first empty one. When all places are filled, the characters are sent.
class MissionsCharacterSelectionViewModel : public InitializableViewModel {
 public:
  using Context = std::shared_ptr<MissionsCharacterContext>;

  PropertyBinding<RecyclerContext> CharacterRecyclerContexts;
  PropertyBinding<std::string> Title;
  PropertyBinding<bool> CanRemoveAll;

  static void OpenAtEmptySlot();

  void HandleCreation() override;
  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // the index of the place that the player has tapped, a uint32_t
  void OnShow() override;
  void OnHide() override;
  void RemoveAllButtonClicked();
  void ClosePopup();
  void Choose(const MissionsCharacterContext& context);

  // ---- The places, as the player has filled them so far

  void SelectSlot(uint32_t index);  // the next character that is tapped gets this place
  uint32_t SelectedIndex() const { return _characters ? _characters->SelectedIndex : 0; }
  std::shared_ptr<GICharacterAttributeData> GetCharacterAtIndex(uint32_t index) const;
  Engine::Event<> OnSelectionChanged;

 private:
  void ListSorted();
  void ListFiltered();
  void List(bool);
  void HandleOrder(const CharacterListSortOption&) { ListSorted(); }
  void Restore();
  void UpdateSelection();
  size_t CountSelected() const;
  void FinishAssignment();

  Engine::Ref<MissionsFacade> _missionsFacade;
  std::shared_ptr<IdleMission> _idleMission;  // null: there is none yet
  Engine::Owned<CharacterMultiSelectHelper<MissionsCharacterContext>> _characters;
  DESCRIBED(MissionsCharacterSelectionViewModel)
};

}  // namespace Quib
