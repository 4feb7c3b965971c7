#pragma once

#include "source/Features/StatBoosts/Panels/BaseStatBoostDetailViewModel.h"

namespace Quib {

// Explains each stat of the tab. The same list can also show what all characters gain in each stat.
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
