/*
 * Describes the types that PooledList.h declares, each with its base; Items is named too, as the
 * scenes bind the lists to it.
 */
#include "tests/source/Common/Bindings/Lists/PooledList.h"

namespace PooledListTestWorld {

DESCRIBE(ItemViewModel, Quib::ViewModel);
DESCRIBE(ItemsBinding, Quib::PooledScrollableBindingBase);
DESCRIBE(CenteredBinding, Quib::IndexCenteredPooledScrollableBindingBase);
DESCRIBE(StayingBinding, Quib::PooledScrollableBindingBase);
DESCRIBE(ItemsViewModel, Quib::ViewModel, Items);
DESCRIBE(PairViewModel, Quib::RowContainerViewModelBase);

}  // namespace PooledListTestWorld
