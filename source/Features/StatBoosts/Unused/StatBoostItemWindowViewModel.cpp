#include "source/Features/StatBoosts/Unused/StatBoostItemWindowViewModel.h"

namespace Quib {

DESCRIBE(StatBoostItemWindowViewModel, StatBoostPart, Title, SubTitle);

void StatBoostItemWindowViewModel::Draw() {
  Title = _item.CategoryId;
  SubTitle = _item.GroupId;
}

}  // namespace Quib
