#pragma once

#include "source/Features/StatBoosts/Panels/BaseStatBoostDetailViewModel.h"

namespace Quib {

// What each stat of the tab does. The same list tells what all characters have of them.
class StatBoostAttributesViewModel : public BaseStatBoostDetailViewModel {
 public:
  PropertyBinding<std::vector<StatBoostItem>> VisibleCategories;
  PropertyBinding<std::string> AttributesTitleLocKey;
  PropertyBinding<EStatBoostTabType> StatBoostTabType;

 protected:
  void Draw() override;
  DESCRIBED(StatBoostAttributesViewModel)
};

class StatBoostAttributeViewModel : public StatBoostPart {
 public:
  PropertyBinding<std::string> Icon;  // a tag
  PropertyBinding<std::string> Description;

 protected:
  void Draw() override;
  DESCRIBED(StatBoostAttributeViewModel)
};

class GlobalBoostsAttributeViewModel : public StatBoostPart {
 public:
  PropertyBinding<std::string> Icon;  // a tag
  PropertyBinding<std::string> Title, BoostValue;

 protected:
  void Draw() override;
  DESCRIBED(GlobalBoostsAttributeViewModel)
};

}  // namespace Quib
