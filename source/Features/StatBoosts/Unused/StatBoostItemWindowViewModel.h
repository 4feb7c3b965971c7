#pragma once

#include "source/Features/StatBoosts/Table/StatBoostPart.h"

namespace Quib {

// The names of a boost and its group, as the server calls them.
class StatBoostItemWindowViewModel : public StatBoostPart {
 public:
  PropertyBinding<std::string> Title, SubTitle;

 protected:
  void Draw() override;
  DESCRIBED(StatBoostItemWindowViewModel)
};

}  // namespace Quib
