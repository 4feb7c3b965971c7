#pragma once

#include "source/Features/StatBoosts/Table/StatBoostPart.h"

namespace Quib {

class BackButtonFacade;

// The table of all boosts in a tab: a column for each stat, a row for each group of characters. A mark shows what is
// open in the panel beside it.
class StatBoostViewModel : public StatBoostPart {
 public:
  PropertyBinding<std::vector<StatBoostItem>> BoostGroups, BoostCategories;
  PropertyBinding<bool> IsScrollable, HasGlobalBoosts;
  PropertyBinding<bool> SelectedElement, SelectedGroup, SelectedHeaderInfo, GlobalInfoSelected;
  PropertyBinding<Engine::Vector3> SelectedPosition, SelectedGroupPosition;  // in the table
  PropertyBinding<float> GroupWidthAppend;

  void HandleCreation() override;
  void OnHide() override;

  void OnHeaderInfoSelected();
  void OnGlobalBoostsHeaderInfoSelected();
  void UnselectCurrentSelection();
  void SelectItem(const Engine::SceneObject& cell);
  void SelectGroup(const Engine::SceneObject& row, float widthAppend);

 protected:
  void Draw() override;

 private:
  void HandleStateWillChange(const std::string& previous, const std::string& next, int32_t, const Engine::Any&);
  void HandleStateChanged(const std::string&, const std::string& next, int32_t, const Engine::Any&);

  Engine::Ref<Engine::SceneObject> _list;  // the parent of the marks
  Engine::Ref<BackButtonFacade> _backButton;
  DESCRIBED(StatBoostViewModel)
};

}  // namespace Quib
